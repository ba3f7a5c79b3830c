using System.Text.RegularExpressions;
using Hollowmere.Protocol.Server;
using static Hollowmere.Protocol.RoleIds;
using static Hollowmere.Gallery.MatchStates;

namespace Hollowmere.Game.Tests;

/// <summary>A rehearsal that writes down what the HUD sends, as "NightTarget 4, NightTargetSecond 6".</summary>
public abstract class HudRig : RehearsedTests
{
    protected const int Me = MatchScript.MySeat;

    readonly List<string> sent = [];

    protected HudRig(ScreenLayout layout = ScreenLayout.Desktop)
    {
        r = new(layout: layout);
        r.LogIn().Services.NetworkService.OnMessageSent.Listen(message =>
        {
            var values = message.GetType().GetFields().Where(field => !field.IsStatic).Select(field => $" {field.GetValue(message)}");
            if (message is not Client.PingMessage) sent.Add(message.GetType().Name[..^"Message".Length] + string.Concat(values));
        });
    }

    protected GameState Match => r.Services.GameService.ActiveGameState;

    protected string LastLine => Regex.Replace(Markup.ToPlainText(r.Find<MatchChat>().Box.Messages[^1].Text), @"\s+", " ");

    /// <summary>The first line of the own card.</summary>
    protected string Advice => r.Settle().Find<HotLink>("AdviceLabel").PlainText.Split('\n')[0].Replace("\u202F", "");

    /// <summary>All that was sent since the last time of asking.</summary>
    protected string Sent()
    {
        var all = string.Join(", ", sent);
        sent.Clear();
        return all;
    }

    /// <summary>
    /// Clicks in turn: a seat's ability ("4"), another of its buttons ("4:Vote"), a menu's choice ("#0") or seat ("@4"), or any button.
    /// </summary>
    protected void Click(string clicks)
    {
        foreach (var click in clicks.Split(' ')) Press(Named(click));
    }

    protected Control Named(string click)
    {
        var parts = click.Split(':');
        return click[0] == '#' ? (Control)r.Find<ListBox>("Choices").Items[int.Parse(click[1..])]!
            : click[0] == '@' ? r.All<ListBoxItem>().Single(item => item.Tag == Match.Players[int.Parse(click[1..])])
            : !char.IsDigit(click[0]) ? r.Find<Button>(click.EndsWith("Action") ? click : click + "Button")
            : r.Row(int.Parse(parts[0])).FindControl<Button>((parts.ElementAtOrDefault(1) ?? "Ability") + "Button")!;
    }

    void Press(Control control)
    {
        Assert.True(control.IsEffectivelyVisible, $"{control.Name} is not offered.");
        // A menu may still be sliding in or out.
        r.Pass(0.3, 0.15).Click(control).Pass(0.3, 0.15);
    }

    protected void SecondNight(int role)
    {
        r.SeatWithoutTown(role);
        Become(role);
    }

    /// <summary>A night on which nearly every role has something to do: a grave, a prisoner, a full moon, a trap, two potions.</summary>
    protected void Become(int role)
    {
        r.Hear(
        [
            new RoleAndPositionMessage { Position = Me, RoleId = role, TargetPosition = role == GuardianAngel ? 5 : null }, Uses(2),
            new StartNightTransitionMessage(), new StartDayTransitionMessage(), new StartDayMessage(),
            .. Match.Players[0].IsAlive ? [Death(0, Lookout)] : Array.Empty<BaseMessage>(), new StartDiscussionMessage(),
            new StartNightTransitionMessage(), new FullMoonNightMessage(), new VampiresCanConvertMessage { CanConvert = true },
            new TrapperTrapReadyMessage { Status = TrapStatus.Ready }, new PotionMasterPotionsMessage { NightsUntilHealAvailable = 2 },
            .. role == Jailor ? [new JailedTargetMessage { Position = 5, HasExecutionsRemaining = true }] : Array.Empty<BaseMessage>(),
            new StartNightMessage(),
        ]);
        Sent();
    }

    protected int[] SeatsOffering(string button) =>
        [.. r.All<TargetMenuItemController>().Where(row => row.FindControl<Button>(button + "Button")!.IsVisible)
            .Select(row => row.Target.Player.Position)];

    protected string RowText(int seat) => r.Row(seat).FindControl<RichText>("PlayerNameLabel")!.PlainText;
}
