using static Hollowmere.Protocol.TargetPlan;

namespace Hollowmere.Game;

// What a teammate means to do tonight.
public sealed partial class GameSceneChatListener
{
    void TellFactionTargeting(FactionTargetInfo info)
    {
        var plan = (TargetPlan)info.TargetBehavior;
        if (!Enum.IsDefined(plan)) return;
        var key = plan switch
        {
            Dropped or DroppedSecond => "GUI_FACTION_TARGETING_CHANGED_MIND",
            RaisesGhoul => "GUI_FACTION_TARGETING_59_GHOUL",
            RaisesGhoulInstead => "GUI_FACTION_TARGETING_59_INSTEAD_GHOUL",
            _ => GetFactionTargetKey(info,
                isTargetChange: plan is Changed or ChangedSecond or AwaitsCallersInstead or SendsInstead,
                isSecondary: plan is ChoseSecond or ChangedSecond or Sends or SendsInstead),
        };
        var target = plan is AwaitsCallers or AwaitsCallersInstead
            ? l10n("GUI_FACTION_TARGETING_VISITORS") : SeatName(info.Target);
        Tell(key, ("name", SeatName(info.Position)), ("name1", SeatName(info.Position)), ("name2", target),
            ("monstertype", l10n(info.Info == 1 ? "GUI_GHOUL" : "GUI_ZOMBIE")), ("actiontype", GetFactionTargetActionVerb(info)));
    }

    static string GetFactionTargetKey(FactionTargetInfo info, bool isTargetChange, bool isSecondary)
    {
        var change = isTargetChange ? "_INSTEAD" : "";
        var victim = isSecondary && info.Role is RoleIds.Retributionist or RoleIds.Disguiser or RoleIds.VethraLeader ? "_VICTIM" : "";
        var manner = (info.Role, info.Info) switch
        {
            (RoleIds.PotionMaster, 1) => "_HEAL",
            (RoleIds.PotionMaster, 2) => "_ATTACK",
            (RoleIds.PotionMaster, 3) => "_INVESTIGATE",
            (_, 1) => "_SPECIAL",
            _ => "",
        };
        var errand = isSecondary && info.Role == RoleIds.Necromancer ? "_ADDITIONAL" : "";
        return FirstKnown(
            $"GUI_FACTION_TARGETING_{info.Role}{change}{victim}{manner}{errand}", $"GUI_FACTION_TARGETING_{info.Role}{change}{victim}",
            info.Target == info.Position ? "GUI_FACTION_TARGETING_ANY_SELF" : $"GUI_FACTION_TARGETING_ANY{change}");
    }

    static string GetFactionTargetActionVerb(FactionTargetInfo info)
    {
        var key = $"GUI_ZOMBIE_ACTION_VERB{(info.Info == 1 ? 100 : info.AdditionalInfo)}";
        return l10n(FirstKnown(key, "GUI_ZOMBIE_ACTION_VERB")).ToLowerInvariant();
    }
}
