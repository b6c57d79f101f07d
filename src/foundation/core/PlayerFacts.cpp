#include "foundation/core/PlayerFacts.h"

#include "engine/core/PerGame.h"

#include <utility>

namespace {

PlayerFacts::Source& CurrentSource() { // usable while other files still set up their statics
    static PlayerFacts::Source source;
    return source;
}

PerGame<PlayerFacts> newcomer;

} // namespace

PlayerFacts& PlayerFacts::Current() { return CurrentSource() ? CurrentSource()() : *newcomer; }

PlayerFacts::Source PlayerFacts::Provide(Source source) {
    return std::exchange(CurrentSource(), std::move(source));
}
