/*
 * Gives each switch and parameter a typed method that asks KoruAB for a property by name and
 * passes the value to use when there is none. The search takes the active experiments from the
 * last to the first, then the default properties, and only then the value written here. Nothing is
 * kept between calls, so an answer can change once the definition or the player's record does. The
 * quoted names must match the content exactly, case included; the methods can be renamed freely,
 * the quoted names only together with the content.
 */
#pragma once

#include "foundation/switches/KoruAB.h"

// All switches and parameters that experiments can turn, with what holds for everybody else.
class KoruTest {
public:
    // Without a property the name is empty, so callers must be ready for an empty string.
    static std::string careerDetailsScreen() { return KoruAB::GetString("CareerDetailsName", {}); }
    static bool skipTutorialBoxes() { return KoruAB::GetBool("SkipTutorialBoxes", false); }
    static bool skipMax3() { return KoruAB::GetBool("skipMax3", false); }
    static bool repeatsInSinglePlayer() { return KoruAB::GetBool("repeatsInSinglePlayer", false); }
    static bool skipHumanPerspectiveIntro() { return KoruAB::GetBool("SkipHumanShotIntro", false); }
    // On unless a property turns it off. A property found under this name counts even if its
    // authors filled another kind: with only its int set, the bool read here is false.
    static bool isUserChallengesEnabled() { return KoruAB::GetBool("User_Challenges_Enabled", true); }
    // Players without the property get 8. A property that holds 0 gives 0, since only a missing
    // one leads to the fallback.
    static int initialDollarsCount() { return KoruAB::GetInt("start_currency", 8); }
    // Reads another property than eliteModeEnabled, as the names differ in case. With neither set,
    // this one is false and that one true.
    static bool isEliteModeEnabled() { return KoruAB::GetBool("elite_enabled", false); }
    static bool preferTopView() { return KoruAB::GetBool("prefer_top_view", false); }
    static bool preferLowFirstPersonView() { return KoruAB::GetBool("prefer_low_first_person_view", false); }
    static bool isMultiplayerProfileAvailable() {
        return KoruAB::GetBool("Multiplayer_Profile_Available", true);
    }
    // Independent of the profile switch above and off by default, so the profile can be available
    // without the rank.
    static bool isMultiplayerProfileRankAvailable() {
        return KoruAB::GetBool("Multiplayer_Profile_Rank_Available", false);
    }
    static std::string inAppPurchasePlayFilename() { return KoruAB::GetString("in_app_play", {}); }
    static std::string roomsPositionName(); // unless an experiment says otherwise, the configuration's
    static bool useArenaIndexes() { return KoruAB::GetBool("use_arena_indexes", false); }
    // The property says "back" where the method says "base"; content has to use the property's
    // spelling.
    static bool useBaseAimingForTutorial() { return KoruAB::GetBool("use_back_aiming_tutorial", false); }
    // The fallback 0 looks the same as a property set to 0, so the number alone does not tell
    // whether an experiment chose it.
    static int arenaIndex() { return KoruAB::GetInt("arena_index", 0); }
    static bool hideRemoteAiming() { return KoruAB::GetBool("hideRemoteAiming", false); }
    static bool isCareerFirst() { return KoruAB::GetBool("career_first", false); }
    // Set apart from "variant_career": that switch can be on while this path is still empty.
    static std::string variantCareerPath() { return KoruAB::GetString("variant_career_path", {}); }
    static bool isPlayOnDialogueActive() { return KoruAB::GetBool("isPlayOnActive", false); }
    static bool isVariantCareer() { return KoruAB::GetBool("variant_career", false); }
    static bool enablePlayerBreak() { return KoruAB::GetBool("Enable_Player_Break_Display", true); }
    // Has a property of its own and is off by default, while enablePlayerBreak is on; turning that
    // one off does not touch this one.
    static bool enablePlayerBreakChallenge() {
        return KoruAB::GetBool("Enable_Player_Break_Display_Challenge", false);
    }
    static bool eliteModeEnabled() { return KoruAB::GetBool("Elite_Enabled", true); }
    static int numberOfStarsForEliteMode() { return KoruAB::GetInt("Stars_For_Elite", 3); }
    static bool hasSpecialEffects() { return KoruAB::GetBool("Has_FX", false); }
    // Neither effects switch implies the other, and content can turn on both at once.
    static bool hasSpecialEffectsLite() { return KoruAB::GetBool("Has_FX_Lite", false); }
    static bool isChallengeReplaysEnabled() { return KoruAB::GetBool("Challenge_Replays_Enabled", false); }
    static int controlsIndexForStageChallenge() { return KoruAB::GetInt("Controls_Stage_Challenge", 0); }
    static bool isVariableStartingInTopView() { return KoruAB::GetBool("variable_start_top", true); }
    static bool isVariableElite() { return KoruAB::GetBool("variable_elite", false); }
    // The fallback -1 can be told from index 0, unlike the one for stage challenges. A property
    // whose int was left unfilled gives 0, not -1.
    static int controlsIndexsForMultiplayerRooms() {
        return KoruAB::GetInt("multiplayerRoomsOverrideControls", -1);
    }
    static std::string multiplayerRoomsScreenName() {
        return KoruAB::GetString("multiplayerRoomsScreen", {});
    }
    static bool allowTopViewGame() { return KoruAB::GetBool("Allow_TopViewGame", false); }
    static bool allowKeepTopViewStartTurn() { return KoruAB::GetBool("Allow_KeepTopView_StartTurn", false); }
    static bool isCueTypeAimType() { return KoruAB::GetBool("CueTypeIsAimType", false); }
    static bool isAdvancedReplayEnabled() { return KoruAB::GetBool("Advanced_Replay_Enabled", false); }
    static bool isStarAnimOnCareer() { return KoruAB::GetBool("star_anim_on_career", false); }
    static bool skipLongEndScreenOnCareer() { return KoruAB::GetBool("skipLongEndOnCareer", false); }
    static bool canSkipWin() { return KoruAB::GetBool("canSkipWin", true); }
    static bool isCollectingWithStarsEnabled() { return KoruAB::GetBool("collecting_with_stars", false); }
    static bool isAdvancedRewindDialogEnabled() { return KoruAB::GetBool("Advanced_Rewind_Enabled", false); }
    static bool isAdvancedWinScreenEnabled() { return KoruAB::GetBool("Advanced_Win_Screen_Enabled", false); }
    static bool isRewardedVideoEnabled() { return KoruAB::GetBool("Rewarded_Video_Enabled", false); }
    static bool showShareDialogReplay() { return KoruAB::GetBool("Show_Share_Dialog_Replay", false); }
    static bool showNewShop() { return KoruAB::GetBool("Show_New_Shop", false); }
    static bool showNewCues() { return KoruAB::GetBool("Show_New_Cues", false); }
    static bool showFlipCard() { return KoruAB::GetBool("showFlipCard", false); }
    static bool isFirstDrinkFree() { return KoruAB::GetBool("first_drink_free", false); }
    static bool useEnergyDialogMultiple() { return KoruAB::GetBool("UseEnergyDialogMultiple", false); }
    static std::string roomsPath() { return KoruAB::GetString("rooms_path", {}); }
    static std::string challengesPath() { return KoruAB::GetString("challenges_path", {}); }
    static std::string stagesPath() { return KoruAB::GetString("stages_path", {}); }
    // The fallback serves only when the property is missing. A property with an empty string gives
    // an empty path, not "PoolCueConfig".
    static std::string cueConfigPath() { return KoruAB::GetString("cue_config_path", "PoolCueConfig"); }
    static std::string chalkConfigPath() {
        return KoruAB::GetString("chalk_config_path", "ChalkDefinitionDB");
    }
    // A prohibition, so the fallback false leaves loot boxes allowed.
    static bool isLootBoxesForbidden() { return KoruAB::GetBool("LootBoxesForbidden", false); }
    static bool forceLegacyOpenCardScreen() { return KoruAB::GetBool("forceLegacyOpenCardScreen", false); }
    static int activeEnergyBundleIndex() { return KoruAB::GetInt("Active_Energy_Bundle_Index", 0); }
    static bool isQuickBuyOnRewindEnabled() { return KoruAB::GetBool("QuickBuyRewind", false); }
    // As with the room controls, -1 means that no property was found, and 0 remains a usable
    // index.
    static int cameraBehaviourAlternativesIndex() { return KoruAB::GetInt("camBehAlternativeIndex", -1); }
    static bool canRewindCostGrow() { return KoruAB::GetBool("Can_Rewind_Cost_Grow", false); }
    static bool useCrowdSounds() { return KoruAB::GetBool("useCrowdSounds", false); }
    static int minRewindCost() { return KoruAB::GetInt("MinRewindCost", 0); }
    static bool goToRoomLayerInsteadOfTraining() { return KoruAB::GetBool("Room_Instead_Training", false); }
    // Can be true together with the room switch above; then the order in which a caller asks
    // decides.
    static bool goToCareerLayerInsteadOfTraining() {
        return KoruAB::GetBool("Career_Instead_Training", false);
    }
    static std::string chestSetName() { return KoruAB::GetString("chest_set", {}); }
    // True switches the container off, and the property is named after selling, not after the
    // container.
    static bool availableCuesContainerDisabled() { return KoruAB::GetBool("sellCuesDisabled", false); }
    static std::string lootBoxesDBPath() { return KoruAB::GetString("lootDB_path", {}); }
    static bool pushToShopAfterStage() { return KoruAB::GetBool("push_after_stage", false); }
    static bool useLeaderboards() { return KoruAB::GetBool("use_leaderboards", false); }
    // Not the same property as "Show_New_Shop": an experiment that wants both must set both.
    static bool useNewShop() { return KoruAB::GetBool("use_new_shop", false); }
    static bool useCardsSelection() { return KoruAB::GetBool("useCardsSelection", false); }
    static bool useCueDetailsForShop() { return KoruAB::GetBool("useCueDetailsForShop", false); }
    // The switches for pushing to the shop are separate properties, one for each occasion, and
    // turning on one leaves the others off.
    static bool pushToShopAfterNew() { return KoruAB::GetBool("push_after_new", false); }
    static bool pushToShopAfterUpgradable() { return KoruAB::GetBool("push_after_upgradable", false); }
    static bool pushToShopAfterImported() { return KoruAB::GetBool("push_after_imported", false); }
    static bool pushToShopAfterUpgrade() { return KoruAB::GetBool("push_after_upgrade", false); }
    static bool autoUpgradeIfPossible() { return KoruAB::GetBool("auto_upgrade_if_possible", false); }
};
