/*
 * Drives the Facebook service with its practice client, whose answers are set by a word in the
 * stored settings, and compares the events raised. Record listens to the service's signals and
 * notes their names in order. Every request is followed by a turn of the clock, so that its answer
 * is in before the next step or the comparison. The last test shares settings between two rigs to
 * show what outlives a session.
 */
namespace Hollowmere.Core.Tests;

public sealed class FacebookTests
{
    static List<string> Record(IFacebookService facebook)
    {
        List<string> events = [];
        // Goes by reflection, so a new signal is recorded without a change here as long as it
        // carries a string. Other properties fail the cast and are skipped. The name is noted
        // without its first part, OnFacebook.
        foreach (var property in typeof(IFacebookService).GetProperties())
            (property.GetValue(facebook) as Signal<string>)?.Listen(_ => events.Add(property.Name["OnFacebook".Length..]));
        return events;
    }

    /// <summary>
    /// The three steps are login, login again and share. A second login while signed in refreshes
    /// the token before it succeeds; after a refusal it is simply a first login again. Without a
    /// login the share fails, and a cancelled login also ends in ShareLinkFailed.
    /// </summary>
    [Theory]
    [InlineData("", "LoginSucceeded RefreshAccessTokenSucceeded LoginSucceeded ShareLinkSucceeded")]
    [InlineData("Refuse", "LoginFailed LoginFailed ShareLinkFailed")]
    [InlineData("Cancel", "LoginCancelled LoginCancelled ShareLinkFailed")]
    [InlineData("Absent", "InitializationFailed LoginFailed InitializationFailed LoginFailed ShareLinkFailed")]
    public void The_practice_client_answers_as_it_is_told(string answer, string expected)
    {
        var settings = new StoredSettings();
        settings.SetString(PracticeFacebookClient.AnswerKey, answer);
        using var rig = new ServiceRig(settings: settings);
        var facebook = rig.Services.FacebookService;
        var events = Record(facebook);

        foreach (var step in new Action[] { facebook.Login, facebook.Login, () => facebook.ShareLink("https://example.org") })
        {
            step();
            rig.Clock.Turn();
        }

        Assert.Equal((expected, answer != "Absent"), (string.Join(" ", events), facebook.IsSupported));
    }

    [Theory]
    [InlineData(false, "https://example.org", "Agree", "ShareFeedFailed")]
    [InlineData(true, "", "Agree", "ShareFeedFailed")]
    [InlineData(true, "https://example.org", "Refuse", "ShareFeedFailed")]
    [InlineData(true, "https://example.org", "Cancel", "ShareFeedCancelled")]
    [InlineData(true, "https://example.org", "Agree", "ShareFeedSucceeded")]
    public void A_feed_story_ends_in_one_event_of_its_own(bool isSignedIn, string link, string answer, string expected)
    {
        using var rig = new ServiceRig();
        var facebook = rig.Services.FacebookService;
        // Signing in comes before the answer is set and before recording starts, so the login
        // succeeds whatever the case says and leaves no event in the list.
        if (isSignedIn) facebook.Login();
        rig.Clock.Turn();
        rig.Settings.SetString(PracticeFacebookClient.AnswerKey, answer);
        var events = Record(facebook);

        facebook.ShareToFeed("", link, "Won", "", "", "", "");
        rig.Clock.Turn();

        Assert.Equal([expected], events);
    }

    [Fact]
    public void The_identity_lasts_and_its_token_is_never_logged()
    {
        using var first = new ServiceRig();
        var token = SignIn(first);
        using var second = new ServiceRig(settings: first.Settings);

        // The stored id is read before the second login, so it is the one the first rig left
        // behind, and the second must sign in under it.
        Assert.Equal(first.Settings.GetString(PracticeFacebookClient.UserIdKey), SignIn(second).UserId);
        Assert.DoesNotContain(first.LogLines, line => line.Text.Contains(token.TokenString));

        static AccessToken SignIn(ServiceRig rig)
        {
            rig.Services.FacebookService.Login();
            rig.Clock.Turn();
            return rig.Services.FacebookService.GetAccessToken()!;
        }
    }
}
