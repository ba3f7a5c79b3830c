using System.Security.Cryptography;

namespace Hollowmere.Core.Tests;

/// <summary>One server key for the whole run, because making one takes longer than most tests.</summary>
public static class TestKey
{
    public static RSA Private { get; } = RSA.Create(2048);

    public static string Public { get; } = Convert.ToBase64String(Private.ExportSubjectPublicKeyInfo());
}
