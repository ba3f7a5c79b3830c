namespace Hollowmere.PracticeServer;

/// <summary>Announcements, dialogs and captchas for the visitors.</summary>
public sealed class NoticesAndCaptchas
{
    public enum Tone { Information = 1, Error = 2, Warning = 3 }

    /// <summary>How long a newcomer's client may take from the gate to its home page.</summary>
    const double SecondsUntilHome = 1;

    readonly TownBase town;
    readonly HashSet<Account> consoled = [];
    readonly Dictionary<Visitor, (string Answer, int TriesLeft)> riddles = [];

    internal NoticesAndCaptchas(TownBase town)
    {
        this.town = town;
        town.On<Client.CaptchaAnswerMessage>(Judge);
        town.OnLeft.Listen(visitor => riddles.Remove(visitor));
        town.Accounts.OnFallenBehind.Listen(() => town.Visitors.ToList().ForEach(WarnOfForgetting));
        town.OnArrived.Listen(visitor => town.Clock.After(SecondsUntilHome, () => WarnOfForgetting(visitor), town.Lifetime));
    }

    /// <summary>A line in everybody's chat.</summary>
    public void Announce(string text) => town.TellAll(new Server.SystemMessage { Message = text });

    /// <summary>A dialog on one visitor's screen.</summary>
    public void Notify(Visitor visitor, string text, Tone tone = Tone.Information) => visitor.Send(new Server.GeneralNotificationMessage
    {
        PopupType = (int)tone, MessageCode = Server.GeneralNotificationMessage.InOwnWords, DirectMessage = text,
    });

    /// <summary>
    /// Tells a visitor that accounts could not be read, or cannot be written now. The former they are told only once, because nothing can
    /// be done about it.
    /// </summary>
    void WarnOfForgetting(Visitor visitor)
    {
        var trouble = town.Accounts.Trouble;
        if (trouble == AccountTrouble.None || (trouble == AccountTrouble.BegunAnew && !consoled.Add(visitor.Account))) return;
        visitor.Send(new Server.GeneralNotificationMessage { PopupType = (int)Tone.Warning, MessageCode = (int)trouble });
    }

    /// <summary>Asks for a sum. Too many wrong answers end the visit.</summary>
    public void AskCaptcha(Visitor visitor)
    {
        var (first, second) = (town.Random.Next(1, 10), town.Random.Next(1, 10));
        riddles[visitor] = ($"{first + second}", Server.CaptchaQuestion.Tries);
        visitor.Send(new Server.CaptchaQuestion { Question = $"{first} + {second} = ?" });
    }

    void Judge(Visitor visitor, Client.CaptchaAnswerMessage message)
    {
        if (!riddles.Remove(visitor, out var riddle)) return;
        var isRight = message.Answer == riddle.Answer;
        visitor.Send(new Server.CaptchaResult { Status = isRight });
        if (isRight) return;
        if (--riddle.TriesLeft > 0) riddles[visitor] = riddle;
        else town.Backstage.ThrowOut(visitor.Account);
    }
}
