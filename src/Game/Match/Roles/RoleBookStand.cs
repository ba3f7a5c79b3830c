namespace Hollowmere.Game;

/// <summary>Where the <see cref="RoleBook"/> lies while it is open. It makes way when the town needs the player.</summary>
public sealed class RoleBookStand : MatchPanel
{
    const int LastGrowth = 3;

    int juggernautKills;

    public void Toggle() => Content = Content is null && Match.Me is not null ? new RoleBook(juggernautKills, Shut) : null;

    protected override void Start()
    {
        Listen(Game.OnJuggernautKills, kills => juggernautKills = Math.Min(kills, LastGrowth));
        Listen(Game.OnRoleChanged, _ => Shut());
        Listen(Game.OnDayTransition, _ => Shut());
        Listen(Game.OnStartJudgement, Shut);
        Listen(Game.OnGameOver, (_, _) => Shut());
    }

    protected override bool HandleEscape()
    {
        if (Content is null) return false;
        Shut();
        return true;
    }

    void Shut() => Content = null;
}
