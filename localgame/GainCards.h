#pragma once

#include <cstdint>
#include <string>

#include "localgame/Events.h"

// The cards that an event's row names in its "gain_card_list". Each of them in her deck adds half to what a
// lesson brings for that event.
namespace localgame {

inline constexpr int gainCardPercent = 50;

// Of all events of that family that run now, as the client wants them.
JsonValue GainCardList(Visit& visit, Event::Family family);
bool IsGainCard(Visit& visit, Event::Family family, const std::string& cardCode);
// What the deck adds to so many points or items.
int64_t GainOfDeck(const Event& event, const Deck& deck, int64_t earned);

}  // namespace localgame
