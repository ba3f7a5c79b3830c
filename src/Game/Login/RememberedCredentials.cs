using System.Security.Cryptography;
using System.Text;

namespace Hollowmere.Game;

/// <summary>
/// The name and password behind "Remember me", encrypted with a key of this installation. The key lies scrambled beside them,
/// so this keeps them from a passing glance; what keeps them from other users is that only its owner can read the settings file.
/// </summary>
public sealed class RememberedCredentials
{
    const string UsernameKey = "Login.Username", PasswordKey = "Login.Password", IsCryptKey = "Login.IsCrypt";
    const string RememberMeKey = "Login.RememberMe", CipherKey = "Login.C", IvKey = "Login.I", ScramblerKey = "SIMPLE_CRYP_KEY";

    readonly StoredSettings settings;
    readonly ServiceLogger logger;
    readonly string key, iv;
    readonly int scrambler;

    public RememberedCredentials(StoredSettings settings, ServiceLogger logger)
    {
        (this.settings, this.logger) = (settings, logger);
        // The number stays below those of the surrogates, which a text file cannot hold singly.
        scrambler = settings.GetInt(ScramblerKey, otherwise: RandomNumberGenerator.GetInt32(0x100, 0xD000));
        (key, iv) = (StoredOrNew(CipherKey, length: 32), StoredOrNew(IvKey, length: 16));
        StoreKey();
    }

    public bool IsWanted => settings.GetInt(RememberMeKey) != 0;

    /// <summary>Older versions stored both in the clear. What cannot be decrypted comes back empty.</summary>
    public (string Username, string Password) Read()
    {
        if (settings.GetInt(IsCryptKey) == 0) return (settings.GetString(UsernameKey), settings.GetString(PasswordKey));
        var username = "";
        try
        {
            username = Decrypt(settings.GetString(UsernameKey));
            return (username, Decrypt(settings.GetString(PasswordKey)));
        }
        catch (Exception failure) when (failure is FormatException or CryptographicException or ArgumentException)
        {
            logger.Log($"Error retrieving username or password: {failure.Message}");
            return (username, "");
        }
    }

    public void Write(string username, string password)
    {
        // What has been erased is written anew in any case, whatever another window has made of the file.
        Erase();
        StoreKey();
        settings.SetString(UsernameKey, Encrypt(username));
        settings.SetString(PasswordKey, Encrypt(password));
        settings.SetInt(IsCryptKey, 1);
        settings.SetInt(RememberMeKey, 1);
        settings.Save();
    }

    public void Forget()
    {
        Erase();
        settings.SetInt(RememberMeKey, 0);
        settings.Save();
    }

    /// <summary>
    /// To be called when an account has a new name: if the gate remembers the old one, it remembers the new one from now on.
    /// </summary>
    public static void Rename(StoredSettings settings, ServiceLogger logger, string oldName, string newName)
    {
        // This is asked before anything is read, because reading stores a key, and a player who is to be forgotten leaves none.
        if (settings.GetInt(RememberMeKey) == 0) return;
        var remembered = new RememberedCredentials(settings, logger);
        var (name, password) = remembered.Read();
        if (UserName.Same(name, oldName)) remembered.Write(newName, password);
    }

    void Erase()
    {
        string[] all = [UsernameKey, PasswordKey, IsCryptKey, CipherKey, IvKey, ScramblerKey, RememberMeKey];
        Array.ForEach(all, settings.DeleteKey);
    }

    string StoredOrNew(string name, int length)
    {
        var stored = Scramble(settings.GetString(name));
        return stored.Length == length ? stored : Guid.NewGuid().ToString("N")[..length];
    }

    void StoreKey()
    {
        settings.SetInt(ScramblerKey, scrambler);
        settings.SetString(CipherKey, Scramble(key));
        settings.SetString(IvKey, Scramble(iv));
    }

    string Scramble(string text) => StringUtils.SimpleEncryptDecrypt(text, scrambler);

    string Encrypt(string text) => Convert.ToBase64String(Crypto.AESEncrypt(Encoding.UTF8.GetBytes(text), Bytes(key), Bytes(iv)));

    string Decrypt(string text) => text == "" ? "" : Crypto.AESDecrypt(Convert.FromBase64String(text), Bytes(key), Bytes(iv));

    static byte[] Bytes(string text) => Encoding.ASCII.GetBytes(text);
}
