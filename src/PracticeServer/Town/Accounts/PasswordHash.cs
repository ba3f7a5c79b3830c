using System.Security.Cryptography;

namespace Hollowmere.PracticeServer;

public sealed record PasswordHash(byte[] Salt, int Rounds, byte[] Hash)
{
    public static PasswordHash Of(string password, int rounds)
    {
        var salt = RandomNumberGenerator.GetBytes(16);
        return new(salt, rounds, Derive(password, salt, rounds));
    }

    public bool Matches(string password) => CryptographicOperations.FixedTimeEquals(Hash, Derive(password, Salt, Rounds));

    static byte[] Derive(string password, byte[] salt, int rounds) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, rounds, HashAlgorithmName.SHA512, 32);
}
