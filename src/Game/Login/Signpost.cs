/*
 * Opens the story and the patch notes as popups over the login scene. Both go through Read, which
 * remembers the popup in openPage so that a new page replaces the one before. Start also runs
 * AutoshowPatchNotes, which fetches the version of the notes, compares it with the one in the
 * settings, and opens them if the two differ and the login form is in front.
 */
namespace Hollowmere.Game;

/// <summary>The two pages that the signpost points to. The news also open by themselves, once for each of their versions.</summary>
sealed class Signpost(LoginSceneController gate, string storyPath, string patchNotesPath) : Listener
{
    XmlAssetPopup? openPage;

    static StoredSettings Settings => Root.Machine.Settings;

    protected override void Start() => Run(AutoshowPatchNotes());

    public void ReadStory() => Read(storyPath, mayOpenAddresses: false);

    public void ReadPatchNotes()
    {
        var version = Services.ApplicationService.VersionInfo;
        Read(patchNotesPath, mayOpenAddresses: true,
            ("VERSION", $"{version.Number} ({version.build})"), ("PATCH_NOTES", l10n("GUI_PATCH_NOTES")));
    }

    void Read(string path, bool mayOpenAddresses, params (string, string)[] tokens)
    {
        openPage?.Close();
        // The callbacks below hold on to this local popup, because openPage may already be another
        // page when they run.
        var popup = openPage = gate.ShowPopup(new XmlAssetPopup());
        popup.OnClosed.Listen(gate.GoOnEntering);
        popup.OnXmlAssetAction.Listen((action, data) =>
        {
            // Addresses are opened for the patch notes alone; the same action from the story is
            // logged as unrecognized.
            if (action == XmlAssetPopup.CloseAction) popup.Close();
            else if (action != "navigateToUrl" || !mayOpenAddresses) Logger.LogWarning($"Unrecognized action: {action}");
            else if (!URLUtils.OpenWebPage(data)) Logger.LogWarning($"This address was not opened: {data}");
        });
        // A page that fails to load is closed first, so that the error does not stand over an
        // empty popup.
        popup.ShowPopup(path, textReplacementTokens: tokens, callback: failure =>
        {
            popup.Close();
            var message = l10n("GUI_PAGE_FAILED", ("reason", Markup.Describe(failure)));
            gate.Tell(l10n("GUI_UNABLE_TO_OPEN_POPUP"), message, DialogDetails.IconType.ERROR);
        });
    }

    IEnumerable<Wait> AutoshowPatchNotes()
    {
        if (!Services.Reachability.isNetVerified()) yield break;
        // Notes without a Version element count as version "N/A", which is compared and stored
        // like any other, so they too open by themselves once.
        var notes = XmlAsset.Fetch(patchNotesPath, "UI", page => (string?)page.Element("Version") ?? "N/A");
        yield return Wait.For(notes);
        if (VersionOf(notes) is not { } version) yield break;
        var seen = Settings.GetString(LoginSceneController.LAST_PATCH_VERSION_SEEN_SETTING);
        Logger.Log($"Patch Notes Versions {(seen == version ? "match - App" : "do not match - Last Seen")} Version: {seen} | "
            + $"PatchNotesXML Version: {version}");
        // The news must not come between the player and a notice, another page, the menu, or a login that has begun.
        if (seen == version || !gate.IsFormInFront) yield break;
        ReadPatchNotes();
        // Stored only after the notes have been opened. If the net was missing or the form was
        // covered, the old value stays and a later start tries again.
        Settings.SetString(LoginSceneController.LAST_PATCH_VERSION_SEEN_SETTING, version);
        Settings.Save();
    }

    /// <summary>
    /// A failed fetch is logged and gives null, which ends the automatic opening without a message
    /// to the player.
    /// </summary>
    string? VersionOf(Task<string> notes)
    {
        if (notes.IsCompletedSuccessfully) return notes.Result;
        Logger.LogWarning($"Unable to read the patch notes: {notes.Exception?.InnerException?.Message}");
        return null;
    }
}
