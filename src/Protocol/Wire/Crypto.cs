/*
 * Encrypts and checks signatures with an RSA public key, and encrypts and decrypts with AES in CBC
 * mode. Text overloads turn their data into UTF-8 and call the byte overloads. Keys are built anew
 * for each call and disposed at its end, so calls share no state.
 */
using System.Security.Cryptography;
using System.Text;

namespace Hollowmere.Protocol;

/// <summary>The ciphers that the server speaks. A public key is an X.509 SubjectPublicKeyInfo in Base64.</summary>
public static class Crypto
{
    /// <summary>
    /// The server's keys spell their lengths in the long form, which begins at 128 bytes: this modulus and its sign byte. A shorter key is
    /// not one of them.
    /// </summary>
    const int FewestKeyBits = 1016;

    public static string PublicKeyEncrypt(string publicKey, string data) => PublicKeyEncrypt(publicKey, Encoding.UTF8.GetBytes(data));

    public static string PublicKeyEncrypt(string publicKey, byte[] data)
    {
        using var key = Decode(publicKey);
        // This padding takes at least 11 bytes of the modulus: a 1024-bit key holds at most 117
        // bytes of data, and more throws.
        return Convert.ToBase64String(key.Encrypt(data, RSAEncryptionPadding.Pkcs1));
    }

    public static bool PublicKeyVerify(string publicKey, string data, string sig) =>
        PublicKeyVerify(publicKey, Encoding.UTF8.GetBytes(data), sig);

    public static bool PublicKeyVerify(string publicKey, byte[] data, string sig)
    {
        using var key = Decode(publicKey);
        // A signature that does not match gives false, but one that is not Base64 throws.
        return key.VerifyData(data, Convert.FromBase64String(sig), HashAlgorithmName.SHA1, RSASignaturePadding.Pkcs1);
    }

    /// <summary>
    /// The caller owns the key and must dispose it. Null means that the bytes did not parse or that
    /// the key was too short; both cases dispose the key here.
    /// </summary>
    public static RSA? DecodeX509PublicKey(byte[] x509key)
    {
        var key = RSA.Create();
        try
        {
            key.ImportSubjectPublicKeyInfo(x509key, out _);
            if (key.KeySize >= FewestKeyBits) return key;
        }
        catch (CryptographicException) { }
        key.Dispose();
        return null;
    }

    public static bool CompareBytearrays(byte[] a, byte[] b) => a.AsSpan().SequenceEqual(b);

    public static byte[] AESEncrypt(byte[] plainText, byte[] Key, byte[] IV)
    {
        using var cipher = Cipher(plainText, nameof(plainText), Key, IV);
        // The default padding always adds bytes, so 16 bytes of input become 32.
        return cipher.EncryptCbc(plainText, IV);
    }

    public static string AESDecrypt(byte[] cipherText, byte[] Key, byte[] IV)
    {
        using var cipher = Cipher(cipherText, nameof(cipherText), Key, IV);
        return Encoding.UTF8.GetString(cipher.DecryptCbc(cipherText, IV));
    }

    static RSA Decode(string publicKey) => DecodeX509PublicKey(Convert.FromBase64String(publicKey))
        ?? throw new CryptographicException("The server profile's PublicKey is not an RSA public key.");

    /// <summary>
    /// Refuses empty arrays as well as null ones, under the caller's own name for the data. The
    /// caller disposes the result.
    /// </summary>
    static Aes Cipher(byte[] data, string dataName, byte[] key, byte[] iv)
    {
        foreach (var (bytes, name) in new[] { (data, dataName), (key, "Key"), (iv, "IV") })
            if (bytes is not { Length: > 0 }) throw new ArgumentNullException(name);
        var cipher = Aes.Create();
        cipher.Key = key;
        return cipher;
    }
}
