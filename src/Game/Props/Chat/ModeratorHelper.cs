namespace Hollowmere.Game;

/// <summary>Puts the server's numbered answers to a moderator's commands into words.</summary>
public static class ModeratorHelper
{
    public static string GetModeratorMessage(ModeratorMessageInfo modMessage)
    {
        var text = l10n($"MOD_{modMessage.MessageId}");
        return modMessage.MessageId switch
        {
            5 or 8 or 9 or 36 => text.Replace("{}", modMessage.Message),
            6 or 7 => text.Replace("{}", modMessage.Username),
            10 => text
                .Replace("{sUsername}", modMessage.Username)
                .Replace("{nAccountID}", $"{modMessage.AccountId}")
                .Replace("{nPaidCurrency}", $"{modMessage.TownPoints}")
                .Replace("{nELO}", $"{modMessage.ELO}")
                .Replace("{nSuspensions}", $"{modMessage.Suspensions}")
                .Replace("{nUserLevel}", $"{modMessage.UserLevel}")
                .Replace("{nSteamID}", $"{modMessage.SteamId}"),
            13 => text.Replace("{}", modMessage.IsDeveloperModeOnly ? "Dev Only" : "Normal"),
            24 => text.Replace("{}", l10n(modMessage.IsSuccess ? "Success" : "Failure")),
            28 or 29 or 30 => text.Replace("{}", $"{modMessage.IsOn}"),
            _ => text,
        };
    }
}
