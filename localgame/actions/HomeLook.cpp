/*
 * Stores which of her cards stands at each place of her home and which frame surrounds it,
 * checking each choice against what she owns before anything is written.
 */
#include "localgame/Actions.h"

// The cards and the frame that the player has chosen for her home screen.
namespace localgame {
namespace {

JsonValue SaveHomeCard(Visit& visit) {
    HomeCards& cards = visit.player.card_list;
    // Points into her stored cards, so writing through the place that was found changes her home
    // itself.
    const std::map<std::string, std::string*> places{
        {"left", &cards.left}, {"center", &cards.center}, {"right", &cards.right}};
    auto place = places.find(visit.asked.GetAsString("position"));
    std::string card = visit.asked.GetAsString("card_cd");
    if (place == places.end() || !Has(visit.player.cards, card))
        throw Refusal{"0101", "ParametersError", "She has no such card, or her home no such place."};
    *place->second = card;
    return Done();
}

JsonValue SaveHomeFrame(Visit& visit) {
    std::string frame = visit.asked.GetAsString("mypageframe_cd");
    // An empty code passes unchecked and is stored, which leaves her with no frame chosen.
    if (!frame.empty() && !Has(visit.player.frames, frame))
        throw Refusal{"0101", "ParametersError", "She has no such frame."};
    visit.player.mypageframe_cd = frame;
    return Done();
}

const UserActions homeLookActions{{"card/save", SaveHomeCard}, {"mypageframe/save", SaveHomeFrame}};

}  // namespace
}  // namespace localgame
