/*
 * Shows a card in a thumbnail and opens its details on a tap. Show settles which card it is, and
 * OpenModal later uses the code that Show has kept.
 */
#include "players/PartnerCard.h"

#include "cards/CardSummary.h"
#include "foundations/LanguageManager.h"

namespace rosarium {
namespace {

// The RankingCardModal, and the details of a partner on a profile.
class CardModal : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(CardModal, _summary));
    }

    struct Content {
        CardMst card;
        std::string parameterFormat;
    };
    void Fill(const Content& content) {
        _summary->Show(content.card);
        _summary->SetParameterText(Localize(content.parameterFormat, content.card.parameter));
    }

  private:
    Ref<CardSummary> _summary;
};
REGISTER_COMPONENT(CardModal);

}  // namespace

REGISTER_COMPONENT(PartnerCard);

void PartnerCard::Describe(Description& d) {
    d.Field("parameterFormat", &PartnerCard::_parameterFormat);
    d.Has(MEMBERS(PartnerCard, _thumbnail, OpenModal));
}

void PartnerCard::Show(const std::string& cardCode) {
    // A code that the master lacks is dropped here, so the thumbnail, the sound and OpenModal all
    // treat it as no card, and OpenModal looks up only a row that was found.
    _code = Masters::Find<CardMst>(cardCode) ? cardCode : "";
    _thumbnail->Show(IsEmpty() ? Reward() : Reward{RewardKind::Card, _code});
    Get<Button>()->SetSound(IsEmpty() ? Button::Sound::None : Button::Sound::Positive);
}

Routine<> PartnerCard::OpenModal() {
    // An empty frame still takes the tap, but nothing opens and the routine ends at once.
    if (!IsEmpty()) co_await Ask<CardModal>({Masters::Row<CardMst>(_code), _parameterFormat});
}

}  // namespace rosarium
