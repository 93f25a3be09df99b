#include "ui/shell/FramePicture.h"

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "core/store/UserConfig.h"
#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(FramePicture);

void FramePicture::Describe(Description& d) {
    Image::Describe(d);
    d.Field("file", &FramePicture::_file).Field("own", &FramePicture::_own);
}

Routine<> FramePicture::LoadAll(Node& node) { return LoadAll(node, UserConfig::MyPageFrameCode.Get()); }

Routine<> FramePicture::LoadAll(Node& node, std::string frame) {
    if (!frame.empty() && !co_await PackageSet{PackageTextureMypageFrame}.Load()) co_return;
    std::vector<RoutineHandle> loads;
    for (FramePicture* picture : node.GetAllBelow<FramePicture>(true)) {
        loads.push_back(picture->StartRoutine(picture->Load(frame)));
    }
    for (RoutineHandle& load : loads) co_await load;
}

Routine<> FramePicture::Load(std::string frame) {
    SpriteRef sprite;
    if (!frame.empty()) sprite = co_await PackageTextureMypageFrame.LoadSprite(frame + "/" + _file);
    _own->SetActive(!sprite);
    SetSprite(std::move(sprite));
}

}  // namespace rosarium
