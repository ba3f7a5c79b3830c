/*
 * Draws one field of the wheel, turned to its place by its index. WaterWheelController fills the
 * wheel with Count of them, puts the dealt role at index 0, and calls LightUp on that one when the
 * wheel settles.
 */
namespace Hollowmere.Game;

/// <summary>One field of the wheel.</summary>
public sealed partial class WaterWheelRoleController : Canvas
{
    public const int Count = 12;
    /// <summary>
    /// 30 degrees a field, so index 3 stands at 90. The wheel uses the same number to turn its
    /// angle back into a field.
    /// </summary>
    public const double Degrees = 360.0 / Count;

    public WaterWheelRoleController(int index, Role? role, RoleLotEntry? entry)
    {
        InitializeComponent();
        Role = role;
        Entry = entry;
        RenderTransform = new RotateTransform(index * Degrees);
        // The colours alternate, and since Count is even, fields 11 and 0 differ too.
        Field.Fill = Palette.Brush(index % 2 == 0 ? "Plum" : "Velvet");
        RoleLabel.Text = role?.Name;
        RoleLabel.Foreground = role?.OutlineColor.ToBrush();
        OddsLabel.Text = entry?.Odds;
    }

    /// <summary>None on a wheel that has only one role to offer.</summary>
    public Role? Role { get; }
    public RoleLotEntry? Entry { get; }

    public void LightUp()
    {
        Field.Fill = Palette.Brush("Lamp");
        Field.Stroke = Palette.Brush("Dusk");
        // Lifts the field above its neighbours, which would otherwise cover part of its stroke.
        ZIndex = 1;
        RoleLabel.Foreground = OddsLabel.Foreground = Palette.Brush("Ink");
        OddsLabel.FontWeight = FontWeight.Bold;
    }
}
