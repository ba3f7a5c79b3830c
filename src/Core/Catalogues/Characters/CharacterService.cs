/*
 * Parses the character catalogue once and builds a fresh CharacterData from it for each lookup.
 * Load creates a Character per element, which reads its seats, deaths and loop points at once.
 * GetCharacterData chooses the character and calls At, which joins the data of the seat, the death
 * and the character, and lets ActorSeat add the walk. As each result has its own dictionaries, a
 * caller can change them without touching the catalogue.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class CharacterService(ServiceLogger logger) : ICharacterService
{
    Dictionary<int, Character> characters = [];

    /// <summary>
    /// A repeated id or an unreadable number throws before the assignment, so the earlier catalogue
    /// stays.
    /// </summary>
    public override void Load(XDocument data) =>
        characters = data.RootNamed("Characters").Elements("Character").ToDictionary(one => one.IntOf("id"), one => new Character(one));

    public override bool IsValidCharacter(int id) => characters.ContainsKey(id);

    public override CharacterData? GetCharacterData(int id, int position, DeathAnimation deathAnimation)
    {
        if (!IsValidCharacter(id)) logger.LogWarning($"Unable to load Character id: {id}. Reverting to character 0.");
        // Null comes out if character 0 is missing too, or if the chosen character lacks the seat
        // or the death. The second case does not fall back to character 0.
        var actor = (characters.GetValueOrDefault(id) ?? characters.GetValueOrDefault(0))?.At(position, deathAnimation);
        if (actor is null) logger.LogError($"Characters.xml cannot put character {id} at seat {position} with the death {deathAnimation}.");
        return actor;
    }

    sealed record Seat(ActorSeat Walk, Spot Dead, Vector3 NamePlate);

    sealed class Character(XElement character)
    {
        readonly string folder = character.TextOf("File");
        readonly CharacterGender gender = character.BoolOf("IsMale") ? CharacterGender.Male : CharacterGender.Female;
        /// <summary>
        /// Null means that the sound follows from the death and the gender; a special death without
        /// a &lt;DeathSound&gt; gives "" instead.
        /// </summary>
        readonly string? ownDeathSound = character.BoolOf("SpecialDeath") ? character.TextOf("DeathSound") : null;
        readonly float extraDeathTime = character.FloatOf("ExtraDeathAnimationTime");
        readonly Seat[] seats =
            [.. ActorSeat.AllOf(character).Select(seat => new Seat(new(seat), new(seat, "Dead"), seat.PlaceOf("NameX", "NameY")))];
        readonly Dictionary<string, Spot> shared = SharedSpots(character.Element("SharedData"));
        /// <summary>
        /// Without &lt;SharedData&gt; an empty element stands in, so the character still loads, but
        /// At then finds no death and returns null.
        /// </summary>
        readonly Spot centre = new(character.Element("SharedData") ?? new("SharedData"), "TopIdle");

        /// <summary>
        /// Keyed by the movie's name, not its file. A name listed twice fails the load.
        /// </summary>
        readonly Dictionary<string, int> loops = character.Elements("Animations").Elements("Animation")
            .ToDictionary(one => one.AttributeText("name"), one => (int?)one.Attribute("loopTo") ?? 0);

        public CharacterData? At(int position, DeathAnimation death)
        {
            // A negative or too high position gives null here and does not throw.
            if (seats.ElementAtOrDefault(position) is not { } seat) return null;
            if (!shared.TryGetValue($"{death}", out var execution)) return null;
            var actor = new CharacterData
            {
                Position = position,
                Gender = gender,
                SpecialDeath = ownDeathSound is not null,
                DeathAnimationSound = ownDeathSound ?? DeathSound(death),
                ExtraDeathAnimationTime = extraDeathTime,
                NamePlatePosition = new(seat.NamePlate.X, seat.NamePlate.Y),
                Positions =
                {
                    [ActorPositions.Center] = centre.Place,
                    [ActorPositions.Dead] = seat.Dead.Place,
                    [ActorPositions.Hanging] = execution.Place,
                },
                Animations =
                {
                    [ActorAnimation.Dead] = new("Dead", $"{folder}/Dead", seat.Dead.Scale),
                    [ActorAnimation.FrontIdle] = new("TopIdle", $"{folder}/TopIdle", centre.Scale) { Persistent = true },
                    [ActorAnimation.Afraid] = new("Afraid", $"{folder}/Afraid", centre.Scale),
                    [ActorAnimation.ExecuteIdle] =
                        new($"{death}Idle", $"{folder}/{death}", execution.Scale) { Looping = false, EndFrame = 1 },
                    [ActorAnimation.Execute] = new($"{death}", $"{folder}/{death}", execution.Scale) { Looping = false },
                },
            };
            // This adds Idle and both walks. It must come before the loop below, or those movies
            // would miss their loop points.
            seat.Walk.Fill(actor, folder, persistent: true);
            // The records are immutable, so each is replaced by a copy; ToList gives a snapshot to
            // walk meanwhile. "Hanging" and "HangingIdle" share a file but are looked up
            // separately. An unlisted name loops to 0.
            foreach (var (kind, movie) in actor.Animations.ToList())
                actor.Animations[kind] = movie with { LoopTo = loops.GetValueOrDefault(movie.Name) };
            return actor;
        }

        /// <summary>
        /// A death counts as present if its X element exists, such as &lt;HangingX&gt;; the other
        /// three may be absent and read as 0.
        /// </summary>
        static Dictionary<string, Spot> SharedSpots(XElement? data) => Enum.GetNames<DeathAnimation>()
            .Where(name => data?.Element(name + "X") is not null).ToDictionary(name => name, name => new Spot(data!, name));

        /// <summary>
        /// Hanging and Burning differ by gender, as in "Sound/Game/HangingSoundMale"; other deaths
        /// have one sound for both.
        /// </summary>
        string DeathSound(DeathAnimation death) =>
            death is DeathAnimation.Hanging or DeathAnimation.Burning ? $"Sound/Game/{death}Sound{gender}"
                : $"Sound/Game/{death}DeathSound";
    }
}
