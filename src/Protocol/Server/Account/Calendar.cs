/*
 * Carries the lists of active game modes and special events. BaseMessage runs the same Fields
 * method to read and to write, so the lists are filled by Parse and walked by Serialize.
 */
namespace Hollowmere.Protocol.Server;

public sealed class ActiveGameModesMessage() : BaseMessage(MessageType.ActiveGameModes)
{
    public List<int> activeModes = [];

    protected override void Fields(ref Wire wire) => wire.Ascii().EachRaw(activeModes);
}

public sealed class ActiveSpecialEventsMessage() : BaseMessage(MessageType.ActiveSpecialEvents)
{
    public List<SpecialEvent> specialEvents = [];

    protected override void Fields(ref Wire wire)
    {
        var entries = wire.Split('*');
        for (var i = 0; entries.Has(i < specialEvents.Count); i++)
        {
            var pieces = entries.Split(',');
            // An incoming entry without exactly four pieces is dropped, and reading goes on with
            // the next one.
            if (wire.IsReading && pieces.Left != 4) continue;
            // The event is a value, so one that was read must be added to the list after its
            // pieces are filled.
            var special = wire.IsReading ? default : specialEvents[i];
            pieces.Number(ref special.Type);
            pieces.Text(ref special.Data);
            pieces.Number(ref special.StartTime);
            pieces.Number(ref special.EndTime);
            if (wire.IsReading) specialEvents.Add(special);
        }
    }
}
