#include "assets/packages/Packages.h"
#include "assets/packages/ResourceDataManager.h"
#include "core/CoreManager.h"
#include "devtools/CharaTemplates.h"
#include "story/view/CharacterAssetPackLoader.h"
#include "ui/Screen.h"
#include "ui/look/PageArrows.h"
#include "ui/views/ChoiceButton.h"
#include "ui/views/List.h"

namespace rosarium::devtools {
namespace {

// Leafs through the characters of the stories, with a button for each of their faces.
class CharaAuthroingController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(CharaAuthroingController, _canvas, _categoryDropdown, _arrows, _templateNameText, _list,
                      OnValueChangeCategory, Load, OnButtonClicked));
    }

  private:
    ScreenPlan Plan() override {
        return ScreenPlan()
            .Packages(PackageTemplateStoryChara)
            .Header("表情プレビュー", Back::To("DebugScene"), false);
    }

    void Build(const Replies&) override {
        auto package =
            CoreManager::Instance().ResourceDataManager().GetBinderCache(PackageTemplateStoryChara);
        if (package) _templates = CharaTemplates(package->Files());
        if (_templates.Categories().empty()) return;
        _categoryDropdown->Offer(_templates.Categories());
        OnValueChangeCategory(0);
    }

    void OnValueChangeCategory(int index) {
        _names = _templates.Of(_templates.Categories().at(index));
        Load(0);
    }

    void Load(int index) {
        _arrows->Show(index, int(_names.size()));
        _templateNameText->SetText(_names.at(index));
        StartRoutine(LoadCharacter(_names.at(index)));
    }

    Routine<> LoadCharacter(std::string name) {
        co_await _canvas->ShowCharacter(name, "no");
        _list->Show(Character() ? Character()->ExpressionNames() : std::vector<std::string>());
    }

    void OnButtonClicked(int index) { Character()->SetExpression(Character()->ExpressionNames().at(index)); }
    CharacterImage2D* Character() const { return _canvas->GetNode().GetBelow<CharacterImage2D>(); }

    CharaTemplates _templates{{}};
    std::vector<std::string> _names;  // of the chosen category
    Ref<CharacterAssetPackLoader> _canvas;
    Ref<ChoiceButton> _categoryDropdown;
    Ref<PageArrows> _arrows;
    Ref<Label> _templateNameText;
    Ref<List> _list;
};
REGISTER_COMPONENT(CharaAuthroingController);

}  // namespace
}  // namespace rosarium::devtools
