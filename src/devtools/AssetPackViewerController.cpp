#include <filesystem>

#include "engine/base/Log.h"
#include "engine/input/Button.h"
#include "engine/input/Input.h"
#include "engine/scene/Game.h"
#include "platform/Platform.h"
#include "ui/Screen.h"
#include "ui/views/ChoiceButton.h"

namespace rosarium::devtools {
namespace {

// Lists the animations that the build has made for packages. It only logs the chosen one's path.
class AssetPackViewerController : public Screen, public Typed {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(AssetPackViewerController, _view, _assetPackTypeDropdown, _fileNameDropdown,
                      _loadButton, UpdateFileNameDropdown, OnClick));
    }

  private:
    static constexpr const char* assetPackPathList[] = {"cards", "packages/avatars/moving"};

    ScreenPlan Plan() override {
        return ScreenPlan().Header("アセットパック", Back::To("DebugScene"), false);
    }

    void Build(const Replies&) override {
        _assetPackTypeDropdown->Offer({"AnimCard", "AnimAvatar"});
        UpdateFileNameDropdown();
    }

    // Keys go to what is selected.
    void Update() override { GetGame().Keep<Input>().Select(this); }
    void OnText(const std::string& text) override {
        if (text == " ") _view->SetActive(!_view->IsActive());
    }

    std::filesystem::path Folder() const {
        return GetGame().Keep<Platform>().folders.content /
               assetPackPathList[_assetPackTypeDropdown->Chosen()];
    }

    void UpdateFileNameDropdown() {
        _names.clear();
        std::error_code missing;
        for (auto& pack : std::filesystem::directory_iterator(Folder(), missing))
            _names.push_back(pack.path().stem());
        std::ranges::sort(_names);
        _fileNameDropdown->Offer(_names);
        _loadButton->SetInteractable(!_names.empty());
    }

    void OnClick() { LOG_INFO("{}", (Folder() / _names.at(_fileNameDropdown->Chosen())).string()); }

    std::vector<std::string> _names;
    Ref<Node> _view;
    Ref<ChoiceButton> _assetPackTypeDropdown;
    Ref<ChoiceButton> _fileNameDropdown;
    Ref<Button> _loadButton;
};
REGISTER_COMPONENT(AssetPackViewerController);

}  // namespace
}  // namespace rosarium::devtools
