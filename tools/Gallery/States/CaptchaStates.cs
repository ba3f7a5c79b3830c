namespace Hollowmere.Gallery;

[BothLayouts]
public static class CaptchaStates
{
    public static void LastTry(Rehearsal r)
    {
        r.OpenUnseen().Show(new Panel { Children = { new ServerPopups() } });
        r.Hear(new Server.CaptchaQuestion { Question = "4 + 7 = ?" }, new Server.CaptchaResult(), new Server.CaptchaResult());
    }
}
