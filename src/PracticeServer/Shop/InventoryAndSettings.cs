namespace Hollowmere.PracticeServer;

/// <summary>What an account owns, wears and prefers.</summary>
public sealed class InventoryAndSettings
{
    // Enough to choose from at once, and enough left over to make the shop worth a visit.
    static readonly (ItemType Kind, int[] Ids, int Count)[] WelcomeGifts =
    [
        (ItemType.Character, [0, 1, 2, 3, 4, 5], 1), (ItemType.House, [0, 1], 1), (ItemType.Background, [0, 1], 1),
        (ItemType.Pet, [0, 1], 1), (ItemType.LobbyIcon, [0, 1, 2, 3], 1), (ItemType.DeathAnimation, [0, 1], 1), (ItemType.Taunt, [0, 1], 5),
        (ItemType.Scroll, [RoleIds.Doctor, RoleIds.Sheriff, RoleIds.Jester], 3), (ItemType.AccountItem, [Account.VethraItem], 1),
    ];

    internal InventoryAndSettings(TownBase town)
    {
        town.Accounts.OnOpened.Listen(Furnish);
        town.OnLoggingIn.Listen(visitor =>
        {
            SendBelongings(visitor.Account);
            visitor.Send(new Server.PurchasedThemesMessage { themes = [.. town.Catalogues.Themes.DefaultIfEmpty()] });
            visitor.Send(new Server.SelectionSettingsMessage { Selections = visitor.Account.Selections });
        });
        // After the home page, because settings that arrive before it would reset those that only the device keeps.
        town.OnArrived.Listen(visitor => visitor.Send(new Server.SettingsInformationMessage { Settings = visitor.Account.Settings }));
        town.On<Client.AccountSettingMessage>((visitor, setting) => Adjust(visitor.Account.Settings, setting.SettingType, setting.Value));
        town.On<Client.SendCustomizationSettingsMessage>((visitor, wish) => Dress(visitor.Account, wish.Selections));
    }

    /// <summary>Takes the expansion away, so that it can be bought from the next login on.</summary>
    internal static void TakeVethra(Account account) =>
        account.Belongings.GetValueOrDefault(ItemType.AccountItem)?.Remove(Account.VethraItem);

    static void Furnish(Account account)
    {
        (account.TownPoints, account.MeritPoints) = (2000, 500);
        account.Selections = new() { character = 0, house = 0, background = 0, pet = 0, lobbyIcon = 0, deathAnimation = 0, uiTheme = 0 };
        foreach (var (kind, ids, count) in WelcomeGifts)
            foreach (var id in ids) account.Give(kind, id, count);
    }

    internal static void SendBelongings(Account account)
    {
        // An empty list has no form on the wire.
        foreach (var kind in ItemKind.All)
            if (account.Belongings.GetValueOrDefault(kind.Type) is { Count: > 0 } owned) account.Send(kind.Owned!.Write(owned));
    }

    /// <summary>Puts on what the account owns of the wish. Everything else stays as it was.</summary>
    static void Dress(Account account, UserSelections wish)
    {
        var worn = account.Selections;
        foreach (var kind in ItemKind.All)
            if (kind.Choice is { } choice && MayTake(kind.Type, choice(wish))) choice(worn) = choice(wish);
        // The last scroll of its kind stays in the pocket when it has been spent, and can still change places there.
        var pocket = worn.scrolls;
        worn.scrolls = [.. wish.scrolls.Zip(pocket, (id, before) => MayTake(ItemType.Scroll, id) || pocket.Contains(id) ? id : before)];
        worn.uiTheme = Math.Max(wish.uiTheme, 0);
        worn.inGameName = Checked.NameInMatch(wish.inGameName);

        bool MayTake(ItemType kind, int id) => id is >= UserSelections.RANDOM_SELECTION and < 0 || account.Owns(kind, id);
    }

    static void Adjust(AccountSettings settings, AccountSettings.Type type, int value)
    {
        switch (type)
        {
            case AccountSettings.Type.ChatFilterEnabled: settings.ChatFilterEnabled = value != 0; break;
            case AccountSettings.Type.SoundEffectsMuted: settings.SoundEffectsMuted = value != 0; break;
            case AccountSettings.Type.MusicMuted: settings.MusicMuted = value != 0; break;
            case AccountSettings.Type.ClassicSkinsOnlyEnabled: settings.ClassicSkinsOnlyEnabled = value != 0; break;
            // These two travel as "show", not as "hide".
            case AccountSettings.Type.HideCustomizationsEnabled: settings.HideCustomizationsEnabled = value == 0; break;
            case AccountSettings.Type.HidePetsEnabled: settings.HidePetsEnabled = value == 0; break;
            case AccountSettings.Type.SoundEffectsVolume: settings.SoundEffectsVolume = Math.Min(value, 100) / 100f; break;
            case AccountSettings.Type.MusicVolume: settings.MusicVolume = Math.Min(value, 100) / 100f; break;
            case AccountSettings.Type.QueueLanguage: settings.QueueLanguage = value; break;
            case AccountSettings.Type.UILanguage: settings.UILanguage = value; break;
            case AccountSettings.Type.TutorialBehavior: settings.TutorialBehavior = value; break;
        }
    }
}
