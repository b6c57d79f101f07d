#pragma once

#include "base/Color.h"
#include "career/Story.h"
#include "economy/LootBoxType.h"
#include "economy/SingleCurrencyPrice.h"
#include "play/Rules.h"
#include "play/shots/HitInfo.h"
#include "play/shots/ShotClassifier.h"
#include "records/models/career/CareerProgressDAO.h"
#include "records/models/career/CitiesData.h"

#include <string>
#include <vector>

struct CityDefinition;
struct StageDefinition;

// Whether bosses comment on shots. The catalogue of computer players says so.
inline bool (*UsesPlayerCommentators)() = [] { return false; };

// Somebody of a city's crew: who he is, how he plays, what he says.
struct BossDefinition {
    enum class FirstBreakType { Always, Never, Random };
    friend ENUM_NAMES(FirstBreakType, Always, Never, Random);

    struct TriviaFactMessage {
        std::string message;
        FIELDS(TriviaFactMessage, NoBase, message)
    };
    struct Message {
        std::string message;
        FIELDS(Message, NoBase, message)
    };
    // Something to pass before he plays a frame.
    struct Challenge {
        std::string stageId; // of the career
        std::string challengeName, playerMessage;
        int maxTimesToPlay = 3; // a loss after more tries begins the first one anew
        FIELDS(Challenge, NoBase, stageId, challengeName, playerMessage, maxTimesToPlay)
        int timesPlayed = 0; // in this run of the game
        bool isPlayerMessageDefined() const { return !playerMessage.empty(); }
        StageDefinition* stageDefinition() const;
    };
    // What he says of shots at the pool table. Each message is said once a frame, one after the other.
    struct ShotCommentator {
        enum class TimingType { Live, EndOfShot };
        friend ENUM_NAMES(TimingType, Live, EndOfShot);
        enum class PlayerType { Human, AI }; // whose shots
        friend ENUM_NAMES(PlayerType, Human, AI);
        enum class DisplayType { ModalScreen, Bubble };
        friend ENUM_NAMES(DisplayType, ModalScreen, Bubble);

        struct Message {
            std::string message;
            DisplayType displayType = DisplayType::Bubble;
            FIELDS(Message, NoBase, message, displayType)
        };
        int rank = 0; // the lowest has the first word
        TimingType timingType = TimingType::Live;
        PlayerType playerType = PlayerType::Human;
        ClassifierType classifierType = ClassifierType::Default;
        std::vector<Message> messages;
        FIELDS(ShotCommentator, NoBase, rank, timingType, playerType, classifierType, messages)

        bool IsTriggered(const ShotClassifierParameters& shot, const HitInfo::Events* reached) const;
        const Message* GetMessage(); // the next one; none when all are said
        void ResetMessageStack() { said = 0; }

    private:
        size_t said = 0;
    };
    struct LogoColor {
        int option = 0;
        Color color;
        FIELDS(LogoColor, NoBase, option, color)
    };

    std::string id; // the key of all progress, for ever
    std::string characterName, title;
    std::string characterSpriteName;
    std::string characterSmallStyleName, introStyleName; // in place of the sprite, in his row and among all
    std::string introAnimationName, introSequenceName;
    std::vector<TriviaFactMessage> triviaMessages;
    float scale = 1;      // of his card
    std::string aiPlayer; // how he plays, one of the computer's
    RulesName rulesName = RulesName::EightBallPoolRules;
    FirstBreakType firstBreakType = FirstBreakType::Always; // whether he breaks
    int framesToWin = 1;
    int prize = 0;                               // coins, for the first win
    LootBoxType lootBoxType = LootBoxType::Box3; // likewise
    SingleCurrencyPrice priceToPlayNow;          // before those ahead of him are beaten
    bool showArrowToContinue = false;

    std::string challengesTitle;
    std::vector<Challenge> challenges;
    std::vector<Message> notPassed;                 // by how often he was played
    std::vector<Message> passedMessages;            // by how often he was beaten
    std::vector<Message> winMessages, lostMessages; // after the player's win and loss
    std::string leadMessage, missMessage;           // at the table, when he is well ahead and after a miss
    std::vector<ShotCommentator> shotCommentators;
    bool useStoryWhenFirstWin = false; // the win that leads to him
    Story firstWinStory;
    std::vector<LogoColor> logoColors;

    FIELDS(BossDefinition, NoBase, id, characterName, title, characterSpriteName, characterSmallStyleName,
           introStyleName, introAnimationName, introSequenceName, triviaMessages, scale, aiPlayer, rulesName,
           firstBreakType, framesToWin, prize, lootBoxType, priceToPlayNow, showArrowToContinue,
           challengesTitle, challenges, notPassed, passedMessages, winMessages, lostMessages, leadMessage,
           missMessage, shotCommentators, useStoryWhenFirstWin, firstWinStory, logoColors)

    CityDefinition* city = nullptr;
    int index_ = 0; // in the city

    const ProtoModels::CitiesData::CityPlayerData& model() const; // of the player's record
    // Frames of the match that is on, also when the game was closed in between; of the career's progress.
    const ProtoModels::CareerProgressDAO::BossMatch& series() const;
    bool isSelected() const; // is played next
    bool isPassed() const;
    Challenge* currentChallenge(); // none when all are won

    std::vector<ShotCommentator*> rankSortedCommentators();

    // None when he has nothing to say.
    const Message* currentMessage() const;
    const Message* currentWinMessage() const;
    const Message* currentLostMessage() const;
    bool isShownWinStory() const { return model().isShownWinStory; }
};
