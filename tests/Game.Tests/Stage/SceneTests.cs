/*
 * Tests scenes, dialogs and the first size of the window, for the most part in a Rehearsal that
 * the test makes and disposes itself. Show puts a scene on the stage, Settle lets what was begun
 * come to rest, and clicks and keys follow as a player would send them. The theatre's host
 * replaces scenes through Load and adds to them through LoadAdditive.
 */
using System.Runtime.CompilerServices;
using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game.Tests;

public class SceneTests
{
    [AvaloniaFact]
    public void Scenes_come_in_the_order_requested_and_the_old_one_stops_listening()
    {
        using var r = new Rehearsal();
        var (old, host) = (r.Show(new Toolkit()), r.Window.Theatre.Scenes);
        Control cover = new Panel { ZIndex = 1 }, match = new Panel();

        host.Load(() => cover, () => { });
        host.LoadAdditive(() => match, () => { });
        r.Settle();

        Assert.Equal([cover, match], host.Scenes);
        // Match came later, but the higher ZIndex of cover decides what is in front.
        Assert.Same(cover, host.Front);
        Assert.True(old.Lifetime.IsCancellationRequested);
    }

    [AvaloniaFact]
    public void A_piece_that_fails_as_it_goes_does_not_keep_the_next_scene_from_coming()
    {
        using var r = new Rehearsal();
        var (old, next, host) = (r.Show(new Toolkit()), new Panel(), r.Window.Theatre.Scenes);
        // Cancelling a token runs what is registered on it, so this throws while the old scene is
        // taken away. The exception has to end up in the errors and not stop the load.
        old.Lifetime.Register(() => throw new InvalidOperationException("cannot be saved"));

        host.Load(() => next, () => { });
        r.Settle();

        Assert.Equal([next], host.Scenes);
        Assert.Contains(r.Errors, error => error.Text.Contains("cannot be saved"));
    }

    /// <summary>Once a Render has let an exception out, the toolkit draws nothing ever again, and the match goes on unseen.</summary>
    [AvaloniaFact]
    public void A_control_that_fails_to_draw_itself_leaves_only_its_own_place_empty()
    {
        using var r = new Rehearsal();
        // Takes the types that declare Render themselves, since one that inherits it would only
        // repeat its parent's check.
        var drawn = new[] { typeof(Theatre), typeof(UIController) }.SelectMany(room => room.Assembly.GetTypes()).Where(kind =>
            !kind.IsAbstract && kind.GetMethod(nameof(Visual.Render), [typeof(DrawingContext)])?.DeclaringType == kind).ToList();

        // An object made without its constructor has empty fields, and there is no context to draw
        // on, so drawing is bound to go wrong in places. An exception that got out would end the
        // test here.
        foreach (var kind in drawn) ((Visual)RuntimeHelpers.GetUninitializedObject(kind)).Render(null!);

        // Without this floor, a search that found no types would pass unnoticed.
        Assert.True(drawn.Count > 10);
        Assert.NotEmpty(r.Errors);
    }

    [AvaloniaTheory, InlineData(true), InlineData(false)]
    public void Nobody_remembers_a_scene_for_the_finger_or_the_pointer_that_was_on_it(bool isFinger)
    {
        using var r = new Rehearsal();
        r.UntilForgotten(PlayAndLeave());

        // A method of its own that is not inlined, so that no local of the test keeps the scene
        // alive while the weak reference is watched.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference PlayAndLeave()
        {
            var story = new Panel { Height = 900, Background = Brushes.White, [ToolTip.TipProperty] = "A long one" };
            var list = r.Show(new ScrollViewer { Content = story });
            r.Settle();
            _ = isFinger ? r.Swipe(list, down: -100) : r.Click(story);
            r.Settle().Show(new Panel());
            return new(list);
        }
    }

    /// <summary>
    /// The height is the screen's less 80 but at most 720, and the width follows at 16:9: 672 - 80
    /// = 592 gives 1052. On the narrow screen the width decides, and 800 x 9 / 16 = 450.
    /// </summary>
    [Theory]
    [InlineData(1920, 1040, 1280, 720)]
    [InlineData(1280, 672, 1052, 592)]
    [InlineData(1366, 728, 1152, 648)]
    [InlineData(800, 1240, 800, 450)]
    public void The_first_window_fits_the_screen_with_its_title_bar(double screenWidth, double screenHeight, double width, double height)
    {
        var size = GameWindow.FirstSize(new(screenWidth, screenHeight));
        Assert.Equal((width, height), (Math.Round(size.Width), Math.Round(size.Height)));
    }

    [AvaloniaFact]
    public void A_dialog_keeps_pointer_and_keyboard_and_hands_the_keyboard_back()
    {
        using var r = new Rehearsal();
        var screen = r.Show(new Toolkit());
        r.Type("Account", "Mar");
        List<int> pressed = [];
        screen.ShowDialog("", "Leave?", Preset.YES_NO).AutoClose().OnButtonActivated.Listen(pressed.Add);

        // The click and the x must not reach the screen behind. Three tabs go round inside the
        // dialog and end on NO. After Enter the keyboard is back in the field with its caret after
        // Mar, so that en makes Maren.
        r.Settle().Click("Music").Type("x").Press(Key.Tab).Press(Key.Tab).Press(Key.Tab).Press(Key.Enter).Type("en");

        Assert.Equal([DialogDetails.Button.NO], pressed);
        Assert.True(r.Find<ToggleSwitch>("Music").IsChecked);
        Assert.Equal("Maren", r.Find<TextBox>("Account").Text);
    }

    [AvaloniaFact]
    public void Tab_does_not_leave_a_dialog_without_buttons()
    {
        using var r = new Rehearsal();
        r.Show(new Toolkit()).ShowDialog("", "Wait", Preset.NO_BUTTONS);

        r.Settle().Press(Key.Tab).Press(Key.Tab);

        // With no button to go to, the keyboard rests on the window and not on a control behind
        // the dialog.
        Assert.Same(r.Window, r.Keyboard);
    }

    [AvaloniaFact]
    public void Escape_cancels_the_front_dialog_only()
    {
        using var r = new Rehearsal();
        var screen = r.Show(new Toolkit());
        var first = screen.ShowDialog("", "First", Preset.OK).AutoClose();
        screen.ShowDialog("", "Second", Preset.OK).AutoClose();

        r.Settle().Press(Key.Escape);

        Assert.Equal([first], r.All<DialogController>());
    }

    [AvaloniaFact]
    public void A_button_clicks_once_for_each_press()
    {
        using var r = new Rehearsal();
        r.Show(new Toolkit());

        r.Click("Enter").Click("Enter").Settle();

        Assert.Equal(2, r.Sound.Played.Count(sound => sound == "Sound/Common/ClickSound"));
    }
}
