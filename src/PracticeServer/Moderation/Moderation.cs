using System.Text;
using Says = Hollowmere.Protocol.Server.ModeratorMessage;

namespace Hollowmere.PracticeServer;

/// <summary>
/// Obeys the moderators. In a town that only this machine can reach everybody is one; elsewhere only those whom the options name.
/// </summary>
sealed partial class Moderation
{
    readonly TownBase town;
    readonly ModeratedThemes themes;
    readonly HashSet<Account> monitors = [];
    Routine? closing;

    public Moderation(TownBase town, ModeratedThemes themes)
    {
        this.town = town;
        this.themes = themes;
        town.On<Client.SystemCommandMessage>((visitor, command) => Reply(visitor, Obey(visitor.Account, command)));
        town.On<Client.ChatMessage>((visitor, line) =>
            Tell(monitors.Except([visitor.Account]), Says.Notice, $"{visitor.Name}: {Checked.Speech(line.Message)}"));
        town.OnLeft.Listen(visitor => monitors.Remove(visitor.Account));
    }

    ModeratorMessageInfo Obey(Account from, Client.SystemCommandMessage command)
    {
        if (!town.Options.IsModerator(from)) return new() { MessageId = Says.NotAllowed };
        var typed = new CommandArguments(town.Accounts, from, Checked.Speech(Encoding.UTF8.GetString(command.Arguments)));
        try
        {
            var obey = Commands.GetValueOrDefault(command.Command) ?? GiftBy(command.Command);
            CommandArguments.Require(obey is not null, "There is nothing here for that command to do.");
            obey!(typed);
            town.Logger.Log($"{from.Name} has given command {command.Command}.");
            return typed.Answer ?? new() { MessageId = Says.Outcome, IsSuccess = true };
        }
        catch (FormatException failure)
        {
            town.Logger.Log($"Command {command.Command} of {from.Name} has failed: {failure.Message}");
            return new() { MessageId = Says.Outcome };
        }
    }

    void Improvise(CommandArguments typed)
    {
        var word = typed.Text.Split(' ')[0];
        var isKnown = OwnCommands.TryGetValue(word.ToLowerInvariant(), out var command);
        CommandArguments.Require(isKnown, $"Try {string.Join(", ", OwnCommands.Keys)}.");
        command!(new(town.Accounts, typed.From, typed.Text[word.Length..].Trim()));
    }

    static void Reply(Visitor visitor, ModeratorMessageInfo answer) => visitor.Send(new Server.ModeratorMessage { MessageInfo = answer });

    static void Tell(IEnumerable<Account> listeners, int id, string text)
    {
        foreach (var listener in listeners) listener.Send(new Server.ModeratorMessage { MessageInfo = { MessageId = id, Message = text } });
    }

    static ModeratorMessageInfo Switch(int id, bool isOn) => new() { MessageId = id, IsOn = isOn };

    static Visitor Present(Account account) => account.Visitor ?? throw new FormatException($"{account.Name} is not in town.");

    IEnumerable<Account> CompanyOf(Account player) => themes.Matches.Of(player) is { } match
        ? town.Accounts.All.Where(other => themes.Matches.Of(other) == match)
        : themes.Lobbies.CompanyOf(player);

    string WhoSitsAt(Account asker, int number) => themes.Matches.Of(asker)?.Village.At(number - 1) is { } seat
        ? $"{number}: {seat.AccountName}" : throw new FormatException($"Nobody sits at {number}.");

    void SendBotAway(CommandArguments typed, bool isOnPurpose) =>
        CommandArguments.Require(themes.Matches.Of(typed.From)?.SendBotAway(typed.Number - 1, isOnPurpose) == true, "No bot sits there.");

    ModeratorMessageInfo Summary(Account account) => new()
    {
        MessageId = Says.Summary, Username = account.Name, AccountId = account.Id, TownPoints = account.TownPoints,
        ELO = account.Ranks.Values.Select(rank => rank.SeasonRating).DefaultIfEmpty().Max(), Suspensions = account.Suspensions,
        UserLevel = town.Options.IsModerator(account) ? 1 : 0,
    };

    /// <returns>Whether the moderator reads all chats from now on.</returns>
    bool ToggleMonitor(Account moderator)
    {
        if (monitors.Remove(moderator)) return false;
        monitors.Add(moderator);
        return true;
    }

    void SetBan(CommandArguments typed, bool isBanned)
    {
        var account = typed.Named;
        account.IsBanned = isBanned;
        // Whoever is let in again is not to be kept out by an older suspension.
        account.SuspendedUntil = default;
        typed.Answer = new() { MessageId = isBanned ? Says.Banned : Says.Unbanned, Username = account.Name };
        if (isBanned) town.Backstage.ThrowOut(account, Backstage.SentOut);
    }

    /// <summary>Sends everybody out, as a server does that restarts. They can come back at once.</summary>
    void CloseIn(int seconds)
    {
        closing?.Stop();
        Proclaim("town.closing", $"{seconds}");
        closing = town.Clock.After(seconds, () =>
        {
            foreach (var visitor in town.Visitors.ToList()) town.Backstage.ThrowOut(visitor.Account, Backstage.Closing);
        }, town.Lifetime);
    }

    void StayOpen()
    {
        CommandArguments.Require(closing is { IsRunning: true }, "The town is not closing.");
        closing!.Stop();
        Proclaim("town.staying");
    }

    void Proclaim(string topic, string what = "")
    {
        foreach (var account in town.Visitors.Select(visitor => visitor.Account))
            Tell([account], Says.Notice, BotLines.For(account)[topic][0].Replace("{what}", what));
    }

    Action<CommandArguments> Gift(ItemKind kind) => typed =>
    {
        var isSold = town.Catalogues.Shop.Wares.Any(ware => ware.Kind == kind && ware.id == typed.Number);
        CommandArguments.Require(isSold, $"The shop has no {kind.Type} {typed.Number}.");
        typed.Whom.Give(kind.Type, typed.Number);
        InventoryAndSettings.SendBelongings(typed.Whom);
    };

    void Offer(CommandArguments typed)
    {
        var (designs, products) = (town.Catalogues.Promotions, town.Catalogues.Shop.Promotions);
        CommandArguments.Require(designs.Count > 0 && products.Count > 0, "The catalogues have no offer.");
        themes.Promotions.Present(typed.Whom, designs.Contains(typed.NumberOr(-1)) ? typed.Number : designs[0], products[0]);
    }

    /// <summary>The moderator wishes for a role, by its number or its name, the next time that roles are dealt.</summary>
    void Wish(CommandArguments typed)
    {
        var role = int.TryParse(typed.Text, out var id) ? id : RoleWish.Named(typed.Text, town.Rules)?.Id ?? -1;
        CommandArguments.Require(Abilities.Knows(role), $"'{typed.Text}' is no role.");
        if (themes.Matches.Of(typed.From) is { Village.Phase: not Phase.PickNames })
            typed.Answer = new() { MessageId = Says.Notice, Message = BotLines.For(typed.From)["wish.late"][0] };
        else typed.From.WishedRole = role;
    }
}
