namespace Hollowmere.Game;

public enum TargetEventType { Vote, CancelVote, Ability, CancelAbility, Taunt, LastWill, DeathNote, Whisper, Report, Ignore, Unignore }

/// <summary>A press of one of a row's buttons.</summary>
public sealed record TargetEvent(TargetEventType EventType, Player Target);
