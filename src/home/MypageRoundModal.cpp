/*
 * Fills a modal with a text and a picture and opens the matching web page through ActionRunner
 * when it is pressed. Fill has to run before the press, since it stores the code that the page is
 * opened with.
 */
#include "home/MypageRoundModal.h"

#include "foundations/LanguageManager.h"
#include "ui/actions/ActionRunner.h"

namespace rosarium::home {

REGISTER_COMPONENT(MypageRoundModal);

void MypageRoundModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(MypageRoundModal, _roundImage, _roundText, OnPressContents));
}

void MypageRoundModal::Fill(const Content& content) {
    _code = content.round.code;
    _roundText->SetText(content.round.roundText);
    _roundImage->SetSprite(content.picture);
    // Without a picture the image's node is hidden, and the text stands alone.
    _roundImage->GetNode().SetActive(bool(content.picture));
}

void MypageRoundModal::OnPressContents() {
    constexpr int backHome = 2;
    JsonValue page{{"code", _code}, {"title", Localize("ROUND_WEBVIEW_TITLE")}, {"back_id", backHome}};
    ActionRunner::Run(ActionRunner::Parameter("round", page), *this);
}

}  // namespace rosarium::home
