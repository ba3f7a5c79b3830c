namespace Hollowmere.Game;

/// <summary>The sheet on which another's will is forged.</summary>
public sealed partial class ForgersDesk : UIController
{
    public ForgersDesk()
    {
        InitializeComponent();
        _ = new ChatInputValidator(ForgedWillInput) { AllowNewLines = true };
    }
}
