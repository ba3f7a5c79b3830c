/*
 * Turns one Role element into a Role for Load, which stores it under its id. ReadRole sets most
 * properties straight from child elements and attributes, and leaves the parts with rules of their
 * own to the small helpers below it. Target behaviours come from GetTargetBehavior, by name. Most
 * optional parts have a default, while unknown tags are dropped silently and bad icons are logged.
 */
using System.Drawing;
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed partial class GameRulesService
{
    /// <summary>
    /// In AuxAbilityMenu this word names no menu. It sets SecondTargetingMenuInPlace and leaves the
    /// role's AuxAbilityMenu null.
    /// </summary>
    const string InPlace = "InPlace";

    /// <summary>
    /// An unreadable Color is logged and becomes white, but an unreadable OutlineColor quietly
    /// becomes black. Without a trueRole attribute the notice is FirstTrueRole plus the role's id,
    /// so role 5 gets FirstTrueRole + 5; the order of those notices must follow the role ids.
    /// </summary>
    Role ReadRole(XElement xml)
    {
        var (note, menu, auxMenu) = (Active(xml, "DeathNote"), Active(xml, "SingleTargetMenu"), xml.ChildText("AuxAbilityMenu"));
        var role = new Role
        {
            Id = xml.Number("id"),
            Identifier = xml.OptionalText("identifier") ?? "",
            Name = xml.Required("Name").Value,
            Type = xml.ChildText("Type"),
            Faction = (Factions)xml.ChildNumber("RoleFaction"),
            Color = ReadColor(xml.Required("Color").Value),
            OutlineColor = xml.ChildText("OutlineColor").ParseColor() is { A: > 0 } pale ? pale : Color.Black,
            Icons = ReadIcons(xml),
            File = xml.ChildText("File"),
            InitialPlayerTags = [.. xml.Elements("PlayerTags").Elements("PlayerTag").Select(PlayerTagOf).OfType<PlayerTag>()],
            TargetBehaviors = ReadTargetBehaviors(xml),
            InitialAttackType = (AttackType)xml.ChildNumber("Attack"),
            InitialDefenseType = (DefenseType)xml.ChildNumber("Defense"),
            AttackTypeWithEnhancement = (AttackType)Enhanced(xml, "Attack"),
            DefenseTypeWithEnhancement = (DefenseType)Enhanced(xml, "Defense"),
            NoteAvailable = NoteAvailabilityOf(note),
            NoteType = note?.OptionalText("type") == "jailor" ? DeathNoteType.Jailor : DeathNoteType.Default,
            FullMoonNotice = xml.ChildText("FullMoonNotice"),
            AuxAbilityMenu = auxMenu == InPlace ? null : auxMenu,
            SecondTargetingMenuInPlace = auxMenu == InPlace,
            SingleTargetMenuEnabled = menu is not null,
            SingleTargetMode =
                menu?.OptionalText("mode") == "instant" ? Role.SingleTargetMenuMode.Instant : Role.SingleTargetMenuMode.Toggle,
            SingleTargetType = SingleTargetOf(menu),
            Clue = (Notice)(xml.OptionalNumber("clue") ?? 0),
            TrueRole = (Notice)(xml.OptionalNumber("trueRole") ?? (int)Notice.FirstTrueRole + xml.Number("id")),
        };
        foreach (var tag in xml.Elements("Tags").Elements("Tag").Select(RoleTagOf).OfType<RoleTag>()) role.Tags.Set(tag);
        return role;
    }

    /// <summary>
    /// The target attribute counts from 1, and 1 is also the default. Gaps are filled with null to
    /// keep each behaviour at its place: a lone target of 3 gives null, null, behaviour. If two
    /// elements name the same target, the later one wins.
    /// </summary>
    List<TargetBehavior?> ReadTargetBehaviors(XElement role)
    {
        List<TargetBehavior?> slots = [];
        foreach (var xml in role.Elements("TargetBehavior"))
        {
            var slot = xml.OptionalNumber("target") ?? 1;
            while (slots.Count < slot) slots.Add(null);
            slots[slot - 1] = GetTargetBehavior(xml.Value);
        }
        return slots;
    }

    /// <summary>
    /// Only Icon elements with an id are taken, and others are logged and skipped. An id used twice
    /// within a role makes Add throw.
    /// </summary>
    Dictionary<string, string> ReadIcons(XElement role)
    {
        Dictionary<string, string> icons = [];
        foreach (var xml in role.Elements("Icons").Elements())
        {
            if (xml.Name == "Icon" && xml.OptionalText("id") is { } id) icons.Add(id, xml.Value);
            else logger.LogError($"Invalid Icon Node for role (id attribute required) {role.Text("id")}");
        }
        return icons;
    }

    /// <summary>
    /// An element that is present but not marked active="true" is treated as if it were absent, so
    /// its other attributes have no effect.
    /// </summary>
    static XElement? Active(XElement role, string name) =>
        role.Element(name) is { } xml && xml.OptionalText("active") == "true" ? xml : null;

    /// <summary>
    /// The first one present decides: with_necronomicon, then after_attack, then the plain
    /// strength. An Attack of 1 with after_attack="2" gives 2, and without either attribute the
    /// enhanced strength equals the initial one.
    /// </summary>
    static int Enhanced(XElement role, string strength) =>
        role.Element(strength)?.OptionalNumber("with_necronomicon") ?? role.Element(strength)?.OptionalNumber("after_attack")
        ?? role.ChildNumber(strength);

    /// <summary>
    /// The note has already passed through Active, so null covers both a missing and an inactive
    /// one. This attribute is switched on by "1", not by "true".
    /// </summary>
    static Role.MurderNoteAvailability NoteAvailabilityOf(XElement? note) =>
        note is null ? Role.MurderNoteAvailability.Never
        : note.OptionalText("with_necronomicon") == "1" ? Role.MurderNoteAvailability.WithNecronomicon
        : Role.MurderNoteAvailability.Always;

    /// <summary>
    /// Self is the answer for a missing menu, a missing target and an unknown word alike.
    /// </summary>
    static Role.SingleTargetMenuTarget SingleTargetOf(XElement? menu) => menu?.OptionalText("target") switch
    {
        "fixed" => Role.SingleTargetMenuTarget.Fixed,
        "special_ability" => Role.SingleTargetMenuTarget.SpecialAbility,
        _ => Role.SingleTargetMenuTarget.Self,
    };

    // The file spells this one tag with a capital B.
    static RoleTag? RoleTagOf(XElement xml) =>
        xml.Value == "RoleBlockImmune" ? RoleTag.RoleblockImmune
        : Enum.TryParse<RoleTag>(xml.Value, out var tag) && tag != RoleTag.RoleblockImmune ? tag : null;

    /// <summary>
    /// Only these four names are accepted, and each must also be a member of PlayerTag or the parse
    /// throws. Other names give null, which OfType in ReadRole filters out.
    /// </summary>
    static PlayerTag? PlayerTagOf(XElement xml) =>
        xml.Value is "Cleaned" or "Stoned" or "Hidden" or "FullmoonAttack" ? Enum.Parse<PlayerTag>(xml.Value) : null;
}
