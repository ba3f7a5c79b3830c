/*
 * Compares frame times of a chat of 5,000 lines with those of one of 50, to check that the cost
 * does not follow the length. Both chats sit on one stage and share one bitmap; Scroll and Add
 * each change a chat, then call Frame. Lines laid out are counted last, so that the counting
 * wrapper stays out of the timed frames.
 */
using Avalonia.Media.Imaging;

namespace Hollowmere.Bench;

/// <summary>A long evening's chat against a short one: frames from the scrolling to the pixels.</summary>
sealed class ChatBenchmark : Benchmark
{
    static readonly PixelSize Size = new(400, 300);

    public override IEnumerable<Figure> Run()
    {
        using var r = new Rehearsal();
        using var target = new RenderTargetBitmap(Size);
        var stage = r.Show(new StackPanel());
        ChatController brief = Chat(50), endless = Chat(5000);

        yield return Ratio("Scrolling a chat of 5,000 lines against one of 50", () => Scroll(endless), () => Scroll(brief), atMost: 1.2);
        // 30 rounds of warming and 30 that count make 60, so the short chat ends at 110 lines and
        // the long one at 5,060.
        yield return Ratio("Adding a line to 5,000 against adding it to 50", () => Add(endless), () => Add(brief), atMost: 1.2, rounds: 30);

        var (laidOut, lineAt) = (0, endless.Lines.LineAt);
        endless.Lines.LineAt = index =>
        {
            laidOut++;
            return lineAt(index);
        };
        Add(endless);
        yield return new("Lines laid out when one is added to 5,000", laidOut, AtMost: 1);

        ChatController Chat(int lines)
        {
            var chat = new ChatController { Width = Size.Width, Height = Size.Height };
            stage.Children.Add(chat);
            ChatStates.Chatter(chat, lines);
            Frame(chat);
            return chat;
        }

        void Scroll(ChatController chat)
        {
            // With 50 lines, a position below 15 sends the chat back to the bottom; otherwise it
            // moves by -20.
            if (chat.Lines.Position < chat.Lines.Count - 35) chat.ScrollToBottom();
            else chat.Lines.ScrollBy(-20);
            Frame(chat);
        }

        void Add(ChatController chat)
        {
            chat.ScrollToBottom();
            ChatStates.Chatter(chat, 1);
            Frame(chat);
        }

        void Frame(ChatController chat)
        {
            r.Window.UpdateLayout();
            target.Render(chat);
        }
    }
}
