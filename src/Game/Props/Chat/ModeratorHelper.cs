using Says = Hollowmere.Protocol.Server.ModeratorMessage;

namespace Hollowmere.Game;

/// <summary>Puts the server's numbered answers to a moderator's commands into words.</summary>
public static class ModeratorHelper
{
    public static string GetModeratorMessage(ModeratorMessageInfo modMessage)
    {
        var text = l10n($"MOD_{modMessage.MessageId}");
        return modMessage.MessageId switch
        {
            Says.ToAll or Says.ToGame or Says.Whisper or Says.Notice => text.Replace("{}", modMessage.Message),
            Says.Banned or Says.Unbanned => text.Replace("{}", modMessage.Username),
            Says.Summary => text
                .Replace("{sUsername}", modMessage.Username)
                .Replace("{nAccountID}", $"{modMessage.AccountId}")
                .Replace("{nPaidCurrency}", $"{modMessage.TownPoints}")
                .Replace("{nELO}", $"{modMessage.ELO}")
                .Replace("{nSuspensions}", $"{modMessage.Suspensions}")
                .Replace("{nUserLevel}", $"{modMessage.UserLevel}")
                .Replace("{nSteamID}", $"{modMessage.SteamId}"),
            Says.LoginMode => text.Replace("{}", modMessage.IsDeveloperModeOnly ? "Dev Only" : "Normal"),
            Says.Outcome => text.Replace("{}", l10n(modMessage.IsSuccess ? "Success" : "Failure")),
            Says.TestPurchases or Says.Monitoring or Says.Doubling => text.Replace("{}", $"{modMessage.IsOn}"),
            _ => text,
        };
    }
}
