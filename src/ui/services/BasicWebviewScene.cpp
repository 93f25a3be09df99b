/*
 * Shows one web page under the header, filled from the parameters the screen is opened with. Build
 * fills the page object, subscribes to its events and then calls Retry, the one place where
 * loading begins. From there the page's events lead to ShowProgress or ShowFailure, and Retry
 * undoes what ShowFailure has hidden.
 */
#include "core/IUIManager.h"
#include "engine/base/Log.h"
#include "ui/Screen.h"
#include "ui/services/BasicWebview.h"

namespace rosarium {
namespace {

// A page under the header. One that does not load leaves the way back, and another try.
class BasicWebviewController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(BasicWebviewController, _page, _progress, _failure, Retry));
    }

  private:
    ScreenPlan Plan() override {
        auto& param = Given<BasicWebviewParam>();
        return ScreenPlan().Header(param.title, Back::Do(param.onPressBackButton), false).FooterAsItWas();
    }

    void Build(const Replies&) override {
        auto& param = Given<BasicWebviewParam>();
        for (auto& [key, value] : param.storage) _page->Store(key, value);
        _page->SetScript(param.javascript);
        // Both subscriptions come before Retry, so that a load that reports at once is heard.
        _page->onProgress.Subscribe(*this, [this](float part) { ShowProgress(part); });
        _page->onError.Subscribe(*this, [this](const std::string& reason) { ShowFailure(reason); });
        if (UIManager::Instance().Footer()) _page->GetNode().Stretch(0, headerHeight, 0, footerHeight);
        Retry();
        if (param.preFadeIn) param.preFadeIn();
    }

    void Retry() {
        auto& param = Given<BasicWebviewParam>();
        // No load begins here, so onError has nothing to tell and the failure is shown directly.
        if (param.url.empty()) return ShowFailure("it has no address");
        _failure->SetActive(false);
        _page->SetVisibility(true);
        _page->LoadURL(param.url, param.from);
    }

    void ShowProgress(float part) {
        _progress->SetActive(part < 1);
        // The bar spans this part of its parent's width: 0.25 gives a quarter, and at 1 the line
        // above hides it.
        _progress->SetAnchors({0, 0}, {part, 0});
    }

    void ShowFailure(const std::string& reason) {
        LOG_WARNING("the page does not load: {}", reason);
        _progress->SetActive(false);
        _page->SetVisibility(false);
        _failure->SetActive(true);
    }

    static constexpr float headerHeight = 86;
    static constexpr float footerHeight = 136;

    Ref<QVWebViewObject> _page;
    Ref<Node> _progress;
    Ref<Node> _failure;
};
REGISTER_COMPONENT(BasicWebviewController);

}  // namespace
}  // namespace rosarium
