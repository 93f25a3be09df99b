#include "core/AppSceneManager.h"
#include "core/IUIManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Description.h"
#include "ui/services/BasicWebview.h"
#include "ui/shell/FooterController.h"
#include "ui/shell/HeaderController.h"

namespace rosarium {

// A page under the header. One that does not load leaves the way back, and another try.
class BasicWebviewScene : public Component {
  public:
    static void Describe(Description& d) {
        d.Part("_page", &BasicWebviewScene::_page)
            .Part("_progress", &BasicWebviewScene::_progress)
            .Part("_failure", &BasicWebviewScene::_failure)
            .Method("Retry", &BasicWebviewScene::Retry);
    }

    void Retry() {
        if (_param->url.empty()) return ShowFailure("it has no address");
        _failure->SetActive(false);
        _page->SetVisible(true);
        _page->LoadURL(_param->url, _param->from);
    }

  protected:
    void Start() override { (void)StartRoutine(Open()); }

  private:
    Routine<> Open() {
        if (auto given = AppSceneManager::GetArgument().As<BasicWebviewParam>()) _param = given;
        for (auto& [key, value] : _param->storage) _page->Store(key, value);
        _page->onProgress.Subscribe(*this, [this](float part) { ShowProgress(part); });
        _page->onError.Subscribe(*this, [this](const std::string& reason) { ShowFailure(reason); });
        if (UIManager::Instance().Footer()) _page->GetNode().Stretch(0, headerHeight, 0, footerHeight);

        co_await UIManager::Instance().CreateHeader();
        HeaderController& header = *UIManager::Instance().Header();
        header.SetUpHeaderUIImmidiate(true, false, _param->title);
        header.onClickBack = _param->onPressBackButton;
        Retry();
        UIManager::Instance().FadeIn([] { UIManager::Instance().InputOK(); });
    }

    void ShowProgress(float part) {
        _progress->SetActive(part < 1);
        _progress->SetAnchors({0, 0}, {part, 0});
    }

    void ShowFailure(const std::string& reason) {
        LOG_WARNING("the page does not load: {}", reason);
        _progress->SetActive(false);
        _page->SetVisible(false);
        _failure->SetActive(true);
    }

    static constexpr float headerHeight = 86;
    static constexpr float footerHeight = 136;

    std::shared_ptr<BasicWebviewParam> _param = std::make_shared<BasicWebviewParam>();
    Ref<QVWebViewObject> _page;
    Ref<Node> _progress;
    Ref<Node> _failure;
};
REGISTER_COMPONENT(BasicWebviewScene);

}  // namespace rosarium
