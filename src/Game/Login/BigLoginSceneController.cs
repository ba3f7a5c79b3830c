namespace Hollowmere.Game;

/// <summary>The login scene of the large screen: it has pages of its own. After a first try, Enter in the name field is enough to log in.</summary>
public sealed class BigLoginSceneController : LoginSceneController
{
    public new const string LOGIN_STORY_XMLPATH = "XMLData/XMLAssetPopups/BigLoginStory.xml";
    public new const string PATCH_NOTES_XMLPATH = "XMLData/XMLAssetPopups/BigPatchNotes.xml";

    protected override string StoryPath => LOGIN_STORY_XMLPATH;
    protected override string PatchNotesPath => PATCH_NOTES_XMLPATH;

    protected override void HandleOnEndUserNameEdit()
    {
        if (Username != "" && Password != "") HandleClickLogin();
        else base.HandleOnEndUserNameEdit();
    }
}
