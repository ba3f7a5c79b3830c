/*
 * Shows two chats side by side, one on paper and one on a night sheet, to compare line styles,
 * scrolling and large letters. Show puts both controllers on the stage, and the scenes then add
 * messages to them directly. No server answers here, so Styles echoes typed text itself.
 */
namespace Hollowmere.Gallery;

public static class ChatStates
{
    static readonly string[] Names =
        ["Anselm", "Wilma", "Oda", "Falk", "Maren", "Korbin", "Jost", "Greta", "Bram", "Lene", "Nils", "Tobias"];

    public static void Styles(Rehearsal r)
    {
        // Seat 4 is Maren, who speaks below; the tag is set before her line is added.
        r.Open().Services.GameService.ActiveGameState.GetOrCreatePlayerAt(4).Tags.Set(PlayerTag.VIP);
        ChatController[] chats = [new(), new() { HasInput = false }];
        Show(r, chats[0], chats[1]);
        foreach (var chat in chats)
        {
            chat.AddMessage("Day 2", ChatStyle.Vital);
            chat.AddUserMessage(4, "Maren", "I watched the mill all night, and nobody came but the miller's cat, who had nothing to say.");
            chat.AddUserMessage(11, "Tobias", "<size=400%>Then who left mud on my stairs?");
            chat.AddMessage(ChatMessage.Typed("Oda", "5 where were you?", position: 2) with { IsMention = true });
            chat.AddMessage($"{StringUtils.GetPlayerSpriteTag(8)} Bram accused {StringUtils.GetPlayerSpriteTag(5)} Korbin.", "system");
            foreach (var style in (string[])["info", "feedback", "notice", "error", "system", "server", "moderator"])
                chat.AddMessage($"This is how a line of {style} looks.", style);
            foreach (var style in (string[])["user", "jailor", "vampire", "medium", "dead_chat"])
                chat.AddUserMessage("Wilma", $"And this is {style}.", style);
        }
        chats[0].OnChatInput.Listen(text => chats[0].AddUserMessage(0, "Anselm", text));
        r.Type("chatInput", "Good morning!").Press(Key.Enter).Type("I am the");
    }

    public static void ScrolledUpInLargeLetters(Rehearsal r)
    {
        ChatController chat = new(), log = new() { HasInput = false, Highlight = line => line.Position == 4 };
        Show(r, chat, log).Services.UserService.Preferences.FontSize.Set(2);
        Chatter(chat, 60);
        Chatter(log, 60);
        r.Type("chatInput", "").Press(Key.PageUp);
        // These three lines arrive after PageUp, so they meet a chat that is already scrolled up.
        Chatter(chat, 3);
    }

    public static void Chatter(ChatController chat, int lines)
    {
        // Seats go round the twelve names, and each speaker names the one mirrored from the end:
        // seat 0 names Tobias, seat 11 names Anselm. With an even number of names nobody names
        // himself. The count in the text goes on from the messages the chat already holds.
        for (var seat = 0; lines-- > 0; seat = (seat + 1) % Names.Length)
            chat.AddUserMessage(seat, Names[seat], $"I saw {Names[^(seat + 1)]} at the mill, {chat.Messages.Count + 1} times.");
    }

    static Rehearsal Show(Rehearsal r, ChatController onPaper, ChatController atNight)
    {
        r.Show(new Avalonia.Controls.Primitives.UniformGrid
        {
            Columns = 2, ColumnSpacing = 34, Margin = new(34),
            Children = { new Sheet { Child = onPaper }, new Sheet { Classes = { "night" }, Child = atNight } },
        });
        return r;
    }
}
