/*
 * Covers the records of a match: the events of a shot, the history of shots, breaks and their
 * scores, the start of a turn as bytes, and the opponent's remarks. A HitInfo collects events in
 * order and is cleared for the next shot, so GameScore has to take its copy before that. The break
 * checks build their turns directly, without a table.
 */
#include "multiplayer/KoruNetwork.h"
#include "play/GameScore.h"
#include "play/OpponentCommentator.h"
#include "play/TestMatch.h"

#include <deque>
#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum CollisionEvent::Type;

TEST(HitInfo, WritesDownAShotAndAnswersAboutIt) {
    TestTable table;
    TestMatch& match = table.GetScene().Make("Match").Add<TestMatch>();
    PoolGameType& game = table.GetScene().Make("Game").Add<PoolGameType>();
    game.Init(match, nullptr);
    match.Init(table.starter, game);
    PoolBall& cue = *match.cueBall;
    PoolBall& red = match.CreateBall(1);
    KoruPhysics::PhysicsBody pocket, cushion, jaw;
    // The tags decide what counts: the cue ball touches both the cushion and the jaw, yet only the
    // cushion is counted before the first ball.
    cushion.tag = "TableColliders";
    jaw.tag = PoolGameType::LipTag;

    HitInfo& hit = *game.currentHit;
    hit.Init(game);
    hit.BallHitSide(cue, cushion);
    hit.BallHitSide(cue, jaw);
    hit.BallHitBall(cue, red, {});
    CollisionEvent& pot = hit.BallPotted(red, pocket);
    CollisionEvent& scratch = hit.BallPotted(cue, pocket);
    // Both balls fell, but the cue ball is no potted ball under these rules. The flag of
    // GetEventsOfType decides whether it is listed.
    EXPECT_EQ(hit.ballsPotted, 1);
    EXPECT_EQ(hit.numCoushionsBeforeCueFirstHitObject(), 1);
    EXPECT_THAT(hit.GetEventsOfType(BallPotted, false), ElementsAre(&pot));
    EXPECT_THAT(hit.GetEventsOfType(BallPotted, true), ElementsAre(&pot, &scratch));
    // Events count from 0, so the pot has index 3 and the scratch 4. The limits are exclusive:
    // nothing lies between 3 and 3.
    EXPECT_THAT(hit.GetEventsAfterTimeInvolvingBall(3, &cue), ElementsAre(&scratch));
    EXPECT_THAT(hit.GetEventsBetweenTime(3, 3), IsEmpty());
    EXPECT_EQ(hit.GetFirstEventOfTypeInvolvingBall(BallHitBall, &red)->GetOtherBall(&red), &cue);

    // The history keeps what the next shot overwrites.
    table.GetScene().Make("Seat").Add<PoolPlayerBase>([&](auto& seat) { hit.playerThatHit = &seat; });
    // Has to come before Clear, which empties the record that the shot is made from.
    game.gameScore.AddShot(GameScore::PlayerShot::Create(hit, true));
    hit.Clear();
    EXPECT_EQ(hit.ballsPotted, 0);
    // Clear keeps the event objects for reuse, so the new event sits at the address of the old
    // scratch. A reference to an event is good only until the next Clear.
    EXPECT_EQ(&hit.BallHitSide(red, cushion), &scratch);
    EXPECT_EQ(scratch.index, 0);
    EXPECT_EQ(game.previousHit()->GetEventsOfType(BallPotted, true).size(), 2u);
    EXPECT_EQ(GameScore::PottedBallsForBreak(game.gameScore.GetLastBreakForPlayer(0)), 1);

    // Any ball is a cue ball in free pyramid.
    table.starter.gameParams->rulesName = RulesName::FreePyramidRules;
    hit.Clear();
    hit.BallPotted(cue, pocket);
    EXPECT_EQ(hit.ballsPotted, 1);

    // Groups.
    EXPECT_EQ(hit.PoolBallGroupForPlayer(0), PoolBallType::UnknownType);
    // The black is not a group, so this call leaves the groups open. Giving Solids to one player
    // settles Stripes for the other.
    hit.SetPlayerForBallType(PoolBallType::EightBall, 0);
    EXPECT_FALSE(hit.isNominatedBallTypeDefined());
    hit.SetPlayerForBallType(PoolBallType::Solids, 0);
    EXPECT_EQ(hit.PoolBallGroupForPlayer(1), PoolBallType::Stripes);
}

TEST(GameScore, ARunLastsAsLongAsTheVisit) {
    struct Shot {
        int seat, pots;
        bool isReplayed = false;
    };
    GameScore book;
    // The 3 is cut off by the miss. The 2 and the later 2 join to 4 because the miss between them
    // was replayed. The other player's 6 does not count for this seat and ends the visit, so the
    // last 1 stands alone.
    for (const Shot& shot : {Shot{0, 3}, {0, 0}, {0, 2}, {0, 0, true}, {0, 2}, {1, 6}, {0, 1}}) {
        auto& kept = *book.playerShots.emplace_back(std::make_shared<GameScore::PlayerShot>());
        kept.playerIndex = shot.seat;
        kept.isReplayed = shot.isReplayed;
        kept.potted.resize(static_cast<size_t>(shot.pots), {PoolBallType::PoolBall1, {}});
    }
    EXPECT_EQ(book.LongestRun(0), 4); // the other one's time ran out after the miss
}

// One letter a ball: red, black, and the other colours by their first letters, with l for blue.
PlayerBreak Visit(const std::vector<std::string>& shots) {
    // Each string is one turn, and each letter one ball potted in it. A letter's place in the
    // string is added to RedBall, so the order of the letters must follow that of the enum.
    PlayerBreak visit;
    for (const std::string& shot : shots) {
        PlayerTurn& turn = visit.turns.emplace_back();
        for (const char ball : shot)
            turn.pottedBallType.push_back(
                static_cast<PoolBallType>(static_cast<int>(PoolBallType::RedBall) +
                                          static_cast<int>(std::string("rygblpk").find(ball))));
    }
    return visit;
}

TEST(PlayerBreak, KnowsAPerfectOne) {
    std::vector<PoolBallType> frame(6, PoolBallType::RedBall);
    for (int colour = static_cast<int>(PoolBallType::YellowBall); colour <= 10; colour++)
        frame.push_back(static_cast<PoolBallType>(colour));
    const std::vector<std::string> reds{"r", "k", "r", "k", "r", "k", "r", "k", "r", "k", "r", "k"};
    const auto with = [](std::vector<std::string> shots, const std::vector<std::string>& more) {
        shots.insert(shots.end(), more.begin(), more.end());
        return shots;
    };

    struct Case {
        std::vector<std::string> shots;
        int score;
        bool isPerfect, isComlete, isPerfectPartial;
    };
    // Six reds with blacks give 48, and the colours 27, together 75. Stopping after the blue
    // leaves 62, perfect so far but not complete. Two reds in one turn lose a black and give 68; a
    // pink in place of one black gives 74.
    const Case cases[] = {
        {with(reds, {"y", "g", "b", "l", "p", "k"}), 75, true, true, true},
        {with(reds, {"y", "g", "b", "l"}), 62, true, false, true},
        {{"r", "k", "r", "k"}, 16, false, false, true},
        {{"rr", "k", "r", "k", "r", "k", "r", "k", "r", "k", "y", "g", "b", "l", "p", "k"},
         68,
         false,
         true,
         false},
        {with({"r", "p"}, with({reds.begin() + 2, reds.end()}, {"y", "g", "b", "l", "p", "k"})), 74, false,
         true, false},
    };
    for (const Case& c : cases) {
        PlayerBreak visit = Visit(c.shots);
        EXPECT_EQ(visit.BreakScore(), c.score);
        const auto answer = visit.IsPerfectBreak(frame);
        EXPECT_THAT(std::vector({answer.isPerfect, answer.isComlete, answer.isPerfectPartial}),
                    ElementsAre(c.isPerfect, c.isComlete, c.isPerfectPartial))
            << c.shots.size();
        // A foul takes away the perfect break, whatever was potted.
        visit.isFoulWithoutScratch = true;
        EXPECT_FALSE(visit.IsPerfectBreak(frame).isPerfect);
    }
}

TEST(PlayerBreak, CountsWhatTheBoardCounts) {
    PlayerBreak visit = Visit({"g", "k", "r", "l"});
    visit.turns[0].isFreeBall = true;
    // The green was a free ball and counts 1 like a red, not its own 3, so the sum is 14.
    EXPECT_EQ(visit.BreakScore(), 1 + 7 + 1 + 5);
}

// Keeps written values in a queue of bytes, so they must be read back in the order and with the
// types they were written.
class ByteNetwork : public KoruNetwork {
public:
    std::deque<uint8_t> bytes;
    // The lowest byte goes first, four bytes for each integer; GetInt puts them together with the
    // same shifts.
    void AddInt(int value) override {
        for (int shift = 0; shift < 32; shift += 8)
            bytes.push_back(static_cast<uint8_t>(value >> shift));
    }
    void AddBool(bool value) override { bytes.push_back(value); }
    int GetInt() override {
        int value = 0;
        for (int shift = 0; shift < 32; shift += 8)
            value |= Take() << shift;
        return value;
    }
    bool GetBool() override { return Take(); }

private:
    int Take() {
        // The queue may not be empty here, since front() has no defined result then.
        const int byte = bytes.front();
        bytes.pop_front();
        return byte;
    }
};

TEST(StartTurnParams, TravelInFifteenBytes) {
    StartTurnParams sent;
    sent.playerTag = 1;
    sent.canMoveCueBall = true;
    sent.canPutBallsBack = true;
    ByteNetwork network;
    sent.Serialize(network);
    // Three integers of four bytes and three flags of one byte make 15.
    EXPECT_THAT(network.bytes, ElementsAre(1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1));

    // Byte 10 is the lowest byte of the bounds type, so this alters that field alone, and the
    // others must still arrive as sent.
    network.bytes[10] = 2;
    StartTurnParams received;
    received.Deserialize(network);
    EXPECT_EQ(received.playerTag, 1);
    EXPECT_TRUE(received.canMoveCueBall && !received.isFirstBreak && received.canPutBallsBack);
    EXPECT_EQ(received.bounds->boundsType, PositionBoundsType::CantMove);
}

TEST(OpponentCommentator, SaysTheBestRemarkOneAtATime) {
    OpponentCommentator opponent;
    std::string said;
    opponent.displayDelegate = [&](const std::string& text, float, float) { said += text + ";"; };
    opponent.enabled = true;
    opponent.predefinedMessages = {{"What a bank!", ClassifierType::BankShot, 5, 2}};
    opponent.Submit("Good Luck!", 2, 0, 3);
    // This remark takes its text and its rank of 5 from the predefined message, so it goes ahead
    // of the earlier one with rank 2.
    opponent.Submit({true, nullptr, ClassifierType::BankShot}, 3, 0, 3);
    opponent.Submit({true, nullptr, ClassifierType::ThinShot}, 3, 0, 3); // nothing to say about that
    opponent.Submit("Too late", 2, 0, 0.5f);
    // Each update says at most one remark. By 1.1 s the one that lasts 0.5 s has lapsed, while the
    // greeting, good for 3 s, is still there for the next update.
    opponent.UpdateCommentator(1.1f);
    EXPECT_EQ(said, "What a bank!;");
    // It lasts 9 s, long enough to outlive the wait and come out at the fourth update.
    opponent.Submit({true, nullptr, ClassifierType::BankShot}, 3, 0, 9); // must wait 2 s
    opponent.UpdateCommentator(1.1f);
    EXPECT_EQ(said, "What a bank!;Good Luck!;");
    opponent.UpdateCommentator(1.1f);
    EXPECT_EQ(said, "What a bank!;Good Luck!;");
    opponent.UpdateCommentator(1.1f);
    EXPECT_EQ(said, "What a bank!;Good Luck!;What a bank!;");
}

} // namespace
