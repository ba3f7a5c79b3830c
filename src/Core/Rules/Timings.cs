/*
 * Names the match phases and notices whose lengths a timing profile sets. The strings must agree
 * with the keys in that profile, so a spelling changed here alone would no longer find its value;
 * the constant's own name can change freely.
 */
namespace Hollowmere.Core;

/// <summary>The keys of <see cref="GameMode.TimingProfile"/>; the values are whole seconds.</summary>
public static class Timings
{
    public const string LobbyStart = "lobby_start", PickNames = "pick_names", RoleInfo = "role_info",
        FirstDayTransition = "first_day_transition", FirstDay = "first_day",
        NightTransition = "night_transition", Night = "night", StartDayTransition = "start_day_transition",
        Discussion = "discussion", Voting = "voting", DefenseTransition = "defense_transition", Defense = "defense",
        Judgement = "judgement", Innocent = "innocent", LastWords = "last_words", Execute = "execute", GameOver = "game_over";

    public const string NoticeJudgement = "notice_judgement", NoticeWhoDied = "notice_who_died", NoticeLastWill = "notice_last_will",
        NoticeDeathNote = "notice_death_note", NoticeRoleReveal = "notice_role_reveal";
}
