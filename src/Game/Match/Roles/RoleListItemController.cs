/*
 * Builds a button from a role's coin and coloured name and hands the role to the given action on a
 * click. MatchRoleList reads Role back to see whether its rows still fit the match.
 */
namespace Hollowmere.Game;

/// <summary>A role, or a random place, in a list of roles.</summary>
public sealed class RoleListItemController : Button
{
    public RoleListItemController(Role role, Action<Role> open)
    {
        var (emblem, name) = (new Coin { Size = 18 }, new RichText { MinFontSize = 12, VerticalAlignment = VerticalAlignment.Center });
        role.ShowOn(emblem, name);
        name.Foreground = role.OutlineColor.ToBrush();
        (Role, Content) = (role, new DockPanel { HorizontalSpacing = 6, Children = { emblem, name } });
        Classes.AddRange(["bare", "role"]);
        this.StandsFor(role.Name);
        Click += (_, _) => open(role);
    }

    public Role Role { get; }

    /// <summary>
    /// Avalonia picks a control's theme by this type, so without it the theme for Button would not
    /// apply to the derived class.
    /// </summary>
    protected override Type StyleKeyOverride => typeof(Button);
}
