namespace Hollowmere.Game;

/// <summary>The practice Facebook's own sign-in. A name that is typed is always somebody new; a newcomer is offered nobody else.</summary>
public sealed partial class PracticeFacebookPopupController : UIController
{
    readonly Action<string?> answer;

    /// <param name="answer">Called with the id of whoever signs in, or with null if the player gives up.</param>
    public PracticeFacebookPopupController(PracticeFacebookClient facebook, bool isNewcomer, Action<string?> answer)
    {
        InitializeComponent();
        this.answer = answer;
        foreach (var (id, name) in isNewcomer ? [] : facebook.People)
        {
            var person = new Button { Content = new TextBlock { Text = name } };
            person.Click += (_, _) => Answer(id);
            Known.Children.Add(person);
        }
        KnownPanel.IsVisible = Known.Children.Count > 0;
        NewName.TextChanged += (_, _) => SignInButton.IsEnabled = NewName.Trimmed != "";
        CancelButton.Click += (_, _) => Answer(null);
        SignInButton.Click += (_, _) => SignIn();
        Form.ChainByEnter(SignIn, NewName);

        void SignIn()
        {
            if (NewName.Trimmed != "") Answer(facebook.AddPerson(NewName.Trimmed));
        }
    }

    protected override Layer PopupLayer => Layer.Dialogs;

    protected override void Start() => FocusSoon(NewName);

    protected override bool HandleEscape()
    {
        Answer(null);
        return true;
    }

    void Answer(string? userId)
    {
        Close();
        answer(userId);
    }
}
