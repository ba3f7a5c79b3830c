/*
 * Tests which clicks get past the press rule, with a Room as the scene. Hold fills the room with
 * one control and Ask lays a question over it, so that a second click has something to hit by
 * mistake. The rehearsal r comes from the base class; it shows the room, moves time on and clicks.
 */
using Avalonia.Controls.Primitives;
using Avalonia.Markup.Xaml.MarkupExtensions;

namespace Hollowmere.Game.Tests;

/// <summary>The rule by itself: whether the second click on a spot gets past it.</summary>
public sealed class PressTests : RehearsedTests
{
    /// <summary>
    /// Taken is how many of a double click's two presses arrive: 1 where the second is refused, 2
    /// where it is let through. The list gets a tall item so that the click lands on one.
    /// </summary>
    static readonly (string Pressed, Action<Room> Furnish, int Taken)[] Cases =
    [
        ("a button", room => room.Hold(new Button()), 1),
        ("a button that stays down", room => room.Hold(new ToggleButton()), 1),
        ("a question that leads to another", room => room.Ask(() => room.Ask(() => { })), 1),
        ("a question over a button", room => room.Hold(new Button()).Ask(() => { }), 1),
        ("an arrow that turns pages", room => room.Hold(new Button { Classes = { PressRule.Quick } }), 2),
        ("a tick", room => room.Hold(new CheckBox()), 2),
        ("a switch", room => room.Hold(new ToggleSwitch()), 2),
        ("a list", room => room.Hold(new ListBox { Items = { new ListBoxItem { Height = 720 } } }), 2),
        ("a field, where it marks a word", room => room.Hold(new TextBox()), 2),
    ];

    [AvaloniaFact]
    public void Only_what_is_pressed_quickly_in_a_row_takes_a_second_click()
    {
        foreach (var (pressed, furnish, taken) in Cases)
        {
            // The presses are counted above the room on their way down, so one that is marked as
            // handled before it gets there is left out.
            var (room, count) = (r.Show(new Room()), 0);
            furnish(room);
            ((Control)room.Parent!).AddHandler(InputElement.PointerPressedEvent, (_, _) => count++, RoutingStrategies.Tunnel);
            r.Settle().DoubleClick(r.All<DialogController>().Any() ? r.Find<Button>("Button1") : (Control)room.Content!);
            // The name stands on both sides so that a failure tells which case it was.
            Assert.Equal((pressed, taken), (pressed, count));
        }
    }

    [AvaloniaFact]
    public void A_refused_press_is_no_tap_either()
    {
        var (room, ground, taps) = (r.Show(new Room()), new Panel { Background = Brushes.Transparent }, 0);
        ground.Tapped += (_, _) => taps++;
        r.Settle();
        room.Hold(ground).Ask(() => { });
        // The first click answers the question and takes it away, so the second falls on the
        // ground behind it.
        r.Settle().DoubleClick(r.Find<Button>("Button1"));
        Assert.Equal(0, taps);
        r.Click(ground);
        Assert.Equal(1, taps);
    }

    [AvaloniaFact]
    public void What_comes_by_itself_takes_no_press_until_it_can_be_seen()
    {
        var (room, button, presses) = (r.Show(new Room()), new Button { IsVisible = false }, 0);
        button.Click += (_, _) => presses++;
        room.Hold(button);
        r.Settle();
        button.IsVisible = true;
        // The place is asked for once the button is laid out, which a hidden control is not. A
        // tenth of a second after it appeared is too soon for a press; 0.6 more is enough.
        var spot = r.Pass(0.1).PointAt(button);
        r.ClickAt(spot).Pass(0.6);
        Assert.Equal(0, presses);
        r.ClickAt(spot);
        Assert.Equal(1, presses);
    }

    [AvaloniaFact]
    public void A_row_that_is_about_another_now_refuses_the_press_that_was_meant_for_the_first()
    {
        var (room, row, presses) = (r.Show(new Room()), new Button(), 0);
        row.Click += (_, _) => presses++;
        row.StandsFor("Maren");
        room.Hold(row);
        var spot = r.Settle().PointAt(row);
        // The same name again is no change, so the next click counts. After a new name, a click
        // that comes a tenth of a second later is refused, and the one after Settle counts again.
        row.StandsFor("Maren");
        r.ClickAt(spot).Settle();
        row.StandsFor("Domino");
        r.Pass(0.1).ClickAt(spot).Settle();
        Assert.Equal(1, presses);
        r.ClickAt(spot);
        Assert.Equal(2, presses);
    }

    [AvaloniaFact]
    public void What_leaves_the_stage_under_the_pointer_comes_back_unlit()
    {
        var (room, wings, button) = (r.Show(new Room()), new Wings(), new Button());
        // Its words leave it when it leaves the stage, and with them what the pointer was over.
        button[!ContentControl.ContentProperty] = new DynamicResourceExtension("GUI_PLAY_BUTTON");
        wings.View = button;
        room.Hold(wings);
        r.Settle().ClickAt(new(640, 360));
        Assert.True(button.IsPointerOver);
        wings.View = new Panel { Background = Brushes.Transparent };
        // The pointer moves while the button is off the stage, so the button hears nothing of it
        // and would come back lit if its old state were kept.
        r.Settle().ClickAt(new(2, 2));
        wings.View = button;
        Assert.False(r.Settle().Find<Button>().IsPointerOver);
    }

    /// <summary>A scene that is filled by what is to be pressed, so that this lies behind each question too.</summary>
    sealed class Room : UIController
    {
        public Room Hold(Control control)
        {
            (control.HorizontalAlignment, control.VerticalAlignment) = (HorizontalAlignment.Stretch, VerticalAlignment.Stretch);
            Content = control;
            return this;
        }

        public Room Ask(Action onYes)
        {
            // Three arguments lead to another Ask than this one, so it does not call itself.
            this.Ask("", "Shall we?", onYes);
            return this;
        }
    }
}
