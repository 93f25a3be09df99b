/*
 * Offers story tickets for watching a movie. Offer keeps the offer and shows either its gain or
 * the reason why there is none; a tap on the button then plays it, and onEarned receives the
 * number of tickets.
 */
#include "story/catalogue/reading/DialogPlayByAds.h"

#include "engine/scene/Description.h"
#include "foundations/LanguageManager.h"

namespace rosarium {

REGISTER_COMPONENT(DialogPlayByAds);

void DialogPlayByAds::Describe(Description& d) {
    d.Has(MEMBERS(DialogPlayByAds, _adsMessageText, _adsButton, OnPlayMovieButtonClicked));
}

void DialogPlayByAds::Offer(RewardAdsGet offer, const char* message) {
    _offer = std::move(offer);
    bool stands = RewardAdsUtil::IsOffered(AdsType::Story, _offer);
    // Used only when the offer does not stand: an empty code is told as the limit, any other as a
    // lack of movies.
    const char* whyNot = _offer.ads_cd.empty() ? "PLAY_MOVIE_MESSAGE_LIMIT" : "PLAY_MOVIE_MESSAGE_NO_MOVIE";
    _adsMessageText->SetText(stands ? Localize(message, _offer.add_tickets) : Localize(whyNot));
    _adsButton->SetActive(stands);
    GetNode().SetActive(true);
}

Routine<> DialogPlayByAds::OnPlayMovieButtonClicked() {
    if (auto earned = co_await RewardAdsUtil::Watch(AdsType::Story, _offer)) onEarned(earned->add_tickets);
}

}  // namespace rosarium
