/*
 * Keeps a parsed Pet for each entry of the pet catalogue and builds a new PetData from it at each
 * lookup. GetPetData picks the pet, or pet 0 for an unknown id, and Pet.At then joins the chosen
 * seat's places and scales with the folder and loop frame. Load must run first, or a lookup logs
 * an error and gives null.
 */
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class PetService(ServiceLogger logger) : IPetService
{
    /// <summary>
    /// Null until a Load succeeds. The key is the text of the id, so an entry written as "07" is
    /// not found as 7.
    /// </summary>
    Dictionary<string, Pet>? pets;

    public override void Load(XDocument data) =>
        pets = data.RootNamed("Pets").Elements("Pet").ToDictionary(one => one.TextOf("id"), one => new Pet(one));

    public override bool IsValidPet(int id) => pets?.ContainsKey($"{id}") == true;

    public override PetData? GetPetData(int id, int position)
    {
        if (pets is not { Count: > 0 })
        {
            logger.LogError($"{(pets is null ? "petsXML_" : "petsXML_.pets")} is null. There may have been a problem loading Pets.xml.");
            return null;
        }
        if (!IsValidPet(id)) logger.LogWarning($"Unable to load Pet id: {id}. Reverting to pet 0.");
        // This is null if pet 0 is missing as well, or if the pet found lacks the seat.
        var actor = (pets.GetValueOrDefault($"{id}") ?? pets.GetValueOrDefault("0"))?.At(position);
        if (actor is null) logger.LogError($"Pets.xml cannot put pet {id} at seat {position}.");
        return actor;
    }

    sealed record Seat(ActorSeat Walk, Spot Centre, Spot Hanging);

    sealed class Pet(XElement pet)
    {
        readonly string folder = pet.TextOf("File");
        /// <summary>
        /// A frame of 0 counts as no loop and becomes -1; a frame of 12 makes the mourning loop
        /// back to 12.
        /// </summary>
        readonly int loopFrom = pet.IntOf("HangingLoopFrom") is not 0 and var frame ? frame : -1;
        readonly Seat[] seats = [.. ActorSeat.AllOf(pet).Select(seat => new Seat(new(seat), new(seat, "TopIdle"), new(seat, "Hanging")))];

        public PetData? At(int position)
        {
            // A negative or too high position finds no seat and ends here.
            if (seats.ElementAtOrDefault(position) is not var (walk, centre, hanging)) return null;
            var actor = new PetData
            {
                Position = position,
                LWFName = folder,
                HangingLoopFrom = loopFrom,
                Positions = { [ActorPositions.Center] = centre.Place, [ActorPositions.Hanging] = hanging.Place },
                Animations =
                {
                    [ActorAnimation.FrontIdle] = new("TopIdle", $"{folder}/TopRightIdle", centre.Scale) { Persistent = true },
                    [ActorAnimation.Execute] =
                        new("Hanging", $"{folder}/Hanging", hanging.Scale) { Looping = loopFrom >= 0, LoopTo = Math.Max(loopFrom, 0) },
                },
            };
            walk.Fill(actor, folder, persistent: false);
            return actor;
        }
    }
}
