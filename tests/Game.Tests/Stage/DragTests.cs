/*
 * Swipes and taps on scrolling controls and checks both where they come to rest and what they set
 * off. Presses, selections and followed links are noted in done, so a swipe must leave it empty
 * and a tap must add just what was tapped. A list glides on after the finger lifts: Settle lets
 * time pass for that, and leaving it out catches the list in motion.
 */
namespace Hollowmere.Game.Tests;

/// <summary>A finger on whatever scrolls.</summary>
public sealed class DragTests : RehearsedTests
{
    readonly List<string> done = [];

    static ScrollViewer Scroller(Control content) => new() { Height = 300, Content = content };

    [AvaloniaFact]
    public void A_finger_scrolls_every_list_text_and_chat_and_presses_nothing()
    {
        // Three rows of 200 in a viewer of 300 leave 300 to scroll.
        var buttons = new StackPanel { Children = { Row(), Row(), Row() } };
        var list = new ListBox { Height = 300, ItemsSource = Enumerable.Range(0, 40) };
        list.SelectionChanged += (_, _) => done.Add("selects");
        var text = new RichText { Text = string.Concat(Enumerable.Repeat("<link=here>A long story.</link> ", 900)) };
        text.OnLinkClicked.Listen(_ => done.Add("follows"));
        var paper = new TextBox { AcceptsReturn = true, Height = 300, Text = string.Join('\n', Enumerable.Range(0, 90)) };
        foreach (var control in (Control[])[Scroller(buttons), list, Scroller(text), paper])
        {
            r.Show(new Panel { Children = { control } });
            var viewer = r.Find<ScrollViewer>();
            viewer.Offset = default;
            r.Settle().Swipe(control, down: -100);
            // Read before any Settle, so this is about the finger's own 100. The next line expects
            // at least 150, which only the glide can add.
            Assert.InRange(viewer.Offset.Y, 90, 140);
            Assert.InRange(r.Settle().Settle().Settle().Find<ScrollViewer>().Offset.Y, 150, 400);
            // The glide must have ended and left nothing running on the clock.
            Assert.False(r.Clock.IsBusy);
            // The finger's 145 falls short of the offset of 150 or more. The glide covers the rest
            // and must stop at exactly 0.
            Assert.Equal(0, r.Swipe(control, down: 145).Settle().Settle().Find<ScrollViewer>().Offset.Y);
        }
        Assert.Empty(done);
    }

    [AvaloniaFact]
    public void A_chat_follows_the_finger_too()
    {
        var chat = r.Show(new ChatController { Height = 300 });
        ChatStates.Chatter(chat, 100);
        r.Settle().Swipe(chat.Lines, down: 120);
        Assert.False(chat.Lines.IsAtEnd);
        Assert.True(r.Swipe(chat.Lines, down: -140).Settle().Settle().Find<RichLines>().IsAtEnd);
    }

    [AvaloniaFact]
    public void A_tap_presses_and_only_stops_what_still_glides()
    {
        // Eight rows make 1600, so the glide is not cut short by the end of the list.
        var rows = new StackPanel { Children = { Row(), Row(), Row(), Row(), Row(), Row(), Row(), Row() } };
        var view = r.Show(new Panel { Children = { Scroller(rows) } });
        var middle = r.Settle().PointAt(view);
        // No Settle before the tap: it meets a gliding list, so it stops the list and presses
        // nothing. The equal offsets below prove the stop.
        r.Swipe(view, down: -120).Tap(middle);
        var stopped = r.Find<ScrollViewer>().Offset;
        Assert.Equal(stopped, r.Settle().Find<ScrollViewer>().Offset);
        Assert.Empty(done);
        // The same point on a list at rest does press the row.
        r.Tap(middle);
        var link = r.Show(new RichText { Text = "<link=here>Here</link>", Width = 40, Height = 20 });
        link.OnLinkClicked.Listen(_ => done.Add("follows"));
        r.Tap(r.PointAt(link));
        Assert.Equal(["presses", "follows"], done);
    }

    [AvaloniaFact]
    public void A_tap_counts_while_another_list_glides()
    {
        var (left, right) = (Scroller(new StackPanel { Children = { Row(), Row(), Row(), Row(), Row() } }),
            Scroller(new StackPanel { Children = { Row(), Row() } }));
        r.Show(new StackPanel { Children = { left, right } });
        // The left list is still gliding when the right one is tapped, and that must not cost the
        // tap its press.
        r.Settle().Swipe(left, down: -120).Tap(r.PointAt(right));
        Assert.Equal(["presses"], done);
    }

    Button Row()
    {
        var row = new Button { Height = 200 };
        row.Click += (_, _) => done.Add("presses");
        return row;
    }
}
