/*
 * Loads the pack of a character, makes his figure below this node and puts it in the centre, while
 * a newer call overtakes one that is still loading.
 */
#include "story/view/CharacterAssetPackLoader.h"

#include "assets/packages/AssetPack.h"
#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "engine/scene/Description.h"
#include "story/driver/ImagePosition.h"

namespace rosarium {

REGISTER_COMPONENT(CharacterAssetPackLoader);

Routine<bool> CharacterAssetPackLoader::Prepare() { return PackageSet{PackageTemplateStoryChara}.Load(); }

Routine<> CharacterAssetPackLoader::ShowCharacter(std::string chara, std::string expression) {
    _wanted = chara;
    if (!_shown || _shown->Name() != chara) {
        std::shared_ptr<AssetPack> pack = co_await PackageTemplateStoryChara.LoadAssetPack(chara);
        // Somebody else was asked for during the load, and a late pack must not replace him.
        if (_wanted != chara) co_return;
        TemplateRef layout = pack ? pack->FindTemplate(chara) : nullptr;
        if (_shown) _shown->Clear();
        _shown = layout ? layout->Make(GetNode()).Get<CharacterImage2D>() : nullptr;
        // Without a pack or a template the one before is gone too, and nobody is shown.
        if (!_shown) co_return;
        _shown->GetNode().SetName(chara);
        _shown->Show();
    }
    _shown->SetExpression(expression);
    _shown->SetPosition(ImagePosition::Center.GetRealPosition(GetNode().LocalRect(), {}, _shown->Rect()));
}

}  // namespace rosarium
