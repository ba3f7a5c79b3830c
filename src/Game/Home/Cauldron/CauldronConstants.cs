/*
 * Gathers the ids, frame marks and sound paths that the cauldron's show is timed and dressed by.
 * Frame marks are bound to the movies and tile ids to the served tiles, so neither can be changed
 * on this side alone.
 */
namespace Hollowmere.Game;

public static class CauldronConstants
{
    public const int DEFAULT_BREW = 1, DAYS_OF_A_BREW = 7;
    public const string FREE_POTION = "5", FREE_POTION_PRODUCT_ID = "12600200", CANCEL = "Cancel";

    /// <summary>
    /// The view finds a tile by exact comparison with its id; one that is not found is logged and
    /// the show goes on without it. The text counts, not the constant's name: ASSET_AwardDailyMP
    /// looks for MeritPointReward.
    /// </summary>
    public const string ASSET_Background = "Background", ASSET_Witch = "Witch", ASSET_Balloon = "Balloon", ASSET_Pouring = "Pouring",
        ASSET_PaidPouring = "PaidPouring", ASSET_PurchaseConfirmation = "PurchaseConfirmation", ASSET_AwardSmoke = "AwardSmoke",
        ASSET_AwardDailyMP = "MeritPointReward", ASSET_MPAwardLabel = "MPAwardLabel", ASSET_PreSummonDazzle = "PreSummonDazzle";
}

// The marks in the movies, which content/puppets/moves/kitchen.xml keeps.

static class WitchFrames
{
    /// <summary>
    /// Several sections abut, such as 80 and 81, 308 and 309, or 390 and 391, so moving one edge
    /// means moving its neighbour.
    /// </summary>
    public const int CAULDRON_EMPTY_IDLE_START = 0, CAULDRON_EMPTY_IDLE_END = 80;
    public const int SUMMON_POTION_START = 81, FINGERSNAP_SOUND = 110, FILL_CAULDRON_START = 112, CAULDRON_FIRE_SOUND = 115;
    public const int CAULDRON_BUBBLING_START = 190, STIRRING_START = 209, STIRRING_END = 308;
    /// <summary>
    /// The snap comes 29 frames into this section, as in the first summoning: 338 - 309 and 110 -
    /// 81.
    /// </summary>
    public const int SUMMON_POTION_SUBSEQ_START = 309, SUBSEQ_FINGERSNAP_SOUND = 338, SUMMON_POTION_SUBSEQ_END = 390;
    public const int DRAIN_CAULDRON_START = 391, DRAIN_SOUND = 403, DRAIN_CAULDRON_END = 434;
}

static class PotionFrames
{
    public const int POTION_APPEAR = 2, POTION_OPEN = 25, POTION_POURING = 45, POTION_CLOSE = 67, SPINNING_COIN_SOUND = 88;
}

static class DailyAwardFrames
{
    /// <summary>
    /// Two marks share frame 88; a panel gives the cues of one frame in the order they were added.
    /// </summary>
    public const int SHOW_MP_BIG_DISPLAY = 70, UPDATE_MP = 88, DING_SOUND = 88;
}

static class CauldronAwardFrames
{
    public const int SMOKE_SOUND = 1, SHOW_AWARD = 55, FANFARE = 70;
}

static class CauldronSound
{
    public const string Music = "Sound/Cauldron/CauldronMusic", Bubbling = "Sound/Cauldron/CauldronBubbling", Fire = "Sound/Cauldron/Fire";
    public const string FingerSnap = "Sound/Cauldron/FingerSnap", Cackle = "Sound/Cauldron/Cackle", Click = "Sound/Common/ClickSound2";
    public const string PotionAppear = "Sound/Cauldron/PotionAppear", PotionOpen = "Sound/Cauldron/PotionOpen";
    public const string PotionPouring = "Sound/Cauldron/PotionPouring", PotionClose = "Sound/Cauldron/PotionClose";
    public const string MeritPointAward = "Sound/Cauldron/MeritPointAward", Ding = "Sound/Cauldron/Ding", Award = "Sound/Cauldron/Award";
}
