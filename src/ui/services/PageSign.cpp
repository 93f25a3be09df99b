#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "foundations/LanguageManager.h"
#include "ui/services/QVWebViewObject.h"

namespace rosarium {
namespace {

// Lies beneath a web page, and says that it is on its way, or that it did not come.
class PageSign : public Component {
  public:
    static void Describe(Description& d) { d.Field("page", &PageSign::_page); }

  private:
    void Start() override {
        if (!_page) return;
        _page->onError.Subscribe(*this, [this](const std::string&) {
            _page->SetVisibility(false);
            Get<Label>()->SetText(Localize("WEBVIEW_FAILED"));
        });
    }

    Ref<QVWebViewObject> _page;
};
REGISTER_COMPONENT(PageSign);

}  // namespace
}  // namespace rosarium
