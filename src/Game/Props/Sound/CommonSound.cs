namespace Hollowmere.Game;

/// <summary>The sounds that mean the same on every screen.</summary>
public static class CommonSound
{
    public const string Error = "Sound/Common/Error";
    public const string Chat = "Sound/Common/ChatboxSound";
    public const string Fanfare = "Sound/Cauldron/CauldronFanfare";
}
