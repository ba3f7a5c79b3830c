/*
 * Starts the popups on a bare stage before a captcha question and two default results are heard.
 */
namespace Hollowmere.Gallery;

[BothLayouts]
public static class CaptchaStates
{
    public static void LastTry(Rehearsal r)
    {
        var scene = r.OpenUnseen().Show(new BareStage());
        new ServerPopups(scene).Start(scene.Lifetime);
        r.Hear(new Server.CaptchaQuestion { Question = "4 + 7 = ?" }, new Server.CaptchaResult(), new Server.CaptchaResult());
    }
}
