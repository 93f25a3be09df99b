/*
 * Asks for consent to the terms of service on a web page and remembers it by storing keyword in
 * UserConfig. CheckService returns at once when the stored value matches; otherwise it opens the
 * modal and waits until Answer has been called or the modal is gone. Start, Retry and GiveUp
 * switch between the page and the error display.
 */
#include "entry/TeamOfServiceModal.h"

#include "core/net/WWWClientConf.h"
#include "core/store/UserConfig.h"
#include "engine/base/Log.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "ui/ForemostCanvasController.h"

namespace rosarium {

REGISTER_COMPONENT(TeamOfServiceModal);

void TeamOfServiceModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(TeamOfServiceModal, _page, _agreeButton, _errorTextAndButton, Agree, Cancel, Retry));
}

Routine<bool> TeamOfServiceModal::CheckService() {
    std::string accepted = UserConfig::AgreeTeamOfService.Get();
    if (accepted == keyword) {
        LOG_INFO("最新の利用規約に同意済みです");
        co_return true;
    }
    LOG_INFO("{}", accepted.empty() ? "利用規約に同意をしたことがありません" : "最新の利用規約が存在します");
    Node& node = ForemostCanvasController::Instance().InstantiateModal(
        Game::Current().Keep<Layouts>().Find("TeamOfServiceModal"));
    Ref<TeamOfServiceModal> modal = node.Get<TeamOfServiceModal>();
    modal->Show();
    co_await Until([modal] { return !modal || modal->_answered; });
    co_return modal && modal->_agreed;
}

void TeamOfServiceModal::Start() {
    Modal::Start();
    _page->onLoaded.Subscribe(*this, [this](const std::string&) {
        // An error still on display keeps the button off, even if the page reports a load.
        _agreeButton->SetInteractable(!_errorTextAndButton->IsActive());
    });
    _page->onError.Subscribe(*this, [this](const std::string& reason) {
        LOG_WARNING("CallOnError[{}]", reason);
        ShowError(true);
    });
    Retry();
}

void TeamOfServiceModal::ShowError(bool error) {
    _errorTextAndButton->SetActive(error);
    _page->SetVisibility(!error);
    // Off in both cases; only onLoaded turns it on.
    _agreeButton->SetInteractable(false);
}

void TeamOfServiceModal::Retry() {
    ShowError(false);
    _page->LoadURL(WWWClientConf::Instance().webviewSiteUrl + "team_of_service/index.html");
    // A countdown from an earlier try must not judge this one: retried after 50 seconds, it would
    // run out 10 seconds into the new load.
    _patience.Stop();
    _patience = StartRoutine(GiveUp());
}

// A site that is silent would leave nothing but to quit.
Routine<> TeamOfServiceModal::GiveUp() {
    co_await Seconds(60);
    if (_page->IsLoading()) ShowError(true);
}

void TeamOfServiceModal::Answer(bool agreed) {
    if (_answered) return;
    _answered = true;
    _agreed = agreed;
    // A refusal stores nothing, so the next check asks again.
    if (agreed) UserConfig::AgreeTeamOfService.Set(keyword);
    CloseDestroy();
}

}  // namespace rosarium
