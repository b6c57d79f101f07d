/*
 * Puts a group of balls into words, such as "2 red balls" or "all the balls", as plain text and as
 * a localised string. The first type in the list chooses the wording and the last one ends a range
 * of numbers, so callers should pass balls of one kind in order.
 */
#include "table/BallDescription.h"

#include "engine/text/Format.h"

#include <string_view>

namespace {

// Empty for kinds that have no word of their own.
std::string_view Word(PoolBallType type) {
    switch (type) {
    case PoolBallType::Stripes:
        return "stripe";
    case PoolBallType::Solids:
        return "solid";
    case PoolBallType::RedBall:
        return "red";
    case PoolBallType::YellowBall:
        return "yellow";
    case PoolBallType::GreenBall:
        return "green";
    case PoolBallType::BrownBall:
        return "brown";
    case PoolBallType::BlueBall:
        return "blue";
    case PoolBallType::PinkBall:
        return "pink";
    case PoolBallType::BlackBall:
        return "black";
    default:
        return {};
    }
}

// front() of an empty list would be undefined. UnknownType has no word in Word().
PoolBallType First(const std::vector<PoolBallType>& types) {
    return types.empty() ? PoolBallType::UnknownType : types.front();
}

} // namespace

std::string GetPoolBallsDescription(const std::vector<PoolBallType>& types, int amount, bool ifUseCount) {
    const PoolBallType type = First(types);
    // Numbered balls are named by their numbers alone; amount and ifUseCount play no part.
    if (IsPoolType(type))
        return types.size() == 1
                   ? Text::Format("ball number {0}", GetBallNumber(type))
                   : Text::Format("ball {0} to {1}", GetBallNumber(type), GetBallNumber(types.back()));
    const std::string_view word = Word(type);
    if (word.empty())
        return ifUseCount ? Text::Format(amount == 1 ? "{0} ball" : "{0} balls", amount) : "all the balls";
    return ifUseCount ? Text::Format(amount == 1 ? "{0} {1} ball" : "{0} {1} balls", amount, word)
                      : Text::Format("all the {0} balls", word);
}

L10NString GetL10NBallsDescription(const std::vector<PoolBallType>& types, int amount, bool ifUseCount) {
    const PoolBallType type = First(types);
    if (IsPoolType(type) || type == PoolBallType::DontTouchType)
        return types.size() == 1 ? Loc::Format(Loc::Str("ball number {0}"), GetBallNumber(type))
                                 : Loc::Format(Loc::Str("ball {0} to {1}"), GetBallNumber(type),
                                               GetBallNumber(types.back()));
    // The gap goes away together with the word, so that no double space is left: "{0} red balls",
    // but "{0} balls".
    const std::string word(Word(type)), gap = word.empty() ? "" : " ";
    if (ifUseCount)
        return Loc::Format(
            Loc::StrPlural("{0:ball_amount}" + gap + word + " ball", amount, "{0}" + gap + word + " balls"),
            amount);
    if (word.empty()) return Loc::Str("all the balls");
    // Without a count a colour is named in the singular here, "the blue ball", where the plain
    // text says "all the blue balls".
    return Loc::Str(type == PoolBallType::Stripes ? "all the stripe balls" : "the " + word + " ball");
}
