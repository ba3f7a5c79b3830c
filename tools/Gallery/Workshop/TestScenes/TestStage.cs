namespace Hollowmere.Gallery;

/// <summary>Tries one facility by itself, on a <see cref="TestStage"/>.</summary>
public abstract class TestScene : UIController
{
    public List<Button> Buttons { get; } = [];

    protected void Offer(string name, string caption, Action press)
    {
        Buttons.Add(new() { Name = name, Content = caption });
        Buttons[^1].Click += (_, _) => press();
    }
}

/// <summary>A test scene, its buttons, and the log beside it.</summary>
public sealed partial class TestStage : UIController
{
    public TestStage(string title, TestScene scene)
    {
        InitializeComponent();
        (Banner.Title, Boards.Child) = (title, scene);
        Buttons.Children.AddRange(scene.Buttons);
    }
}
