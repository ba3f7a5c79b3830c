using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>How each character stands, walks and dies at each seat.</summary>
public abstract class ICharacterService : ILoaded<XDocument>
{
    public abstract void Load(XDocument data);

    /// <summary>An unknown id gives character 0; a seat or death that the catalogue lacks gives null.</summary>
    public abstract CharacterData? GetCharacterData(int id, int position, DeathAnimation deathAnimation);

    public CharacterData? GetCharacterData(Player player) => GetCharacterData(player.CharacterId, player.Position, player.DeathAnimation);

    public abstract bool IsValidCharacter(int id);

    public string GetCharacterGenderStringTableKey(int id) =>
        GetCharacterData(id, 0, DeathAnimation.Hanging)?.Gender == CharacterGender.Female ? "GUI_SHE" : "GUI_HE";
}
