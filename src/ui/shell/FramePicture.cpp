/*
 * Gives buttons the pictures of a home frame. LoadAll first makes sure of the package, then starts
 * Load on each FramePicture below the node and waits for them. Load turns the button and the frame
 * code into a path and shows either the sprite or the _own node.
 */
#include "ui/shell/FramePicture.h"

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "core/Const.h"
#include "core/store/UserConfig.h"
#include "engine/scene/Description.h"
#include "foundations/Format.h"

template <>
struct engine::Words<rosarium::FramePicture::Of> {
    using enum rosarium::FramePicture::Of;
    // The words for the values of Of. A new button needs an entry here, in Of and in the paths
    // below.
    static constexpr std::pair<std::string_view, rosarium::FramePicture::Of> all[] = {
        {"menu", Menu},     {"card", Card},
        {"story", Story},   {"newStory", NewStory},
        {"lesson", Lesson}, {"avatar", Avatar},
        {"event", Event},   {"shop", Shop},
        {"home", Home},     {"collection", Collection},
        {"gacha", Gacha}};
};

namespace rosarium {
namespace {

std::string PathInFrame(FramePicture::Of button, const std::string& frame) {
    using namespace Const;
    // In the order of the buttons.
    constexpr const char* paths[] = {
        MYPAGE_FRAME_BUTTON_MENU,       MYPAGE_FRAME_BUTTON_CARD,   MYPAGE_FRAME_BUTTON_STORY,
        MYPAGE_FRAME_BUTTON_STORY_NEW,  MYPAGE_FRAME_BUTTON_BATTLE, MYPAGE_FRAME_BUTTON_AVATAR,
        MYPAGE_FRAME_BUTTON_EVENT,      MYPAGE_FRAME_BUTTON_SHOP,   MYPAGE_FRAME_BUTTON_HOME,
        MYPAGE_FRAME_BUTTON_COLLECTION, MYPAGE_FRAME_BUTTON_GACHA};
    // This checks the number and not the order: with Gacha at 10 there must be 11 paths. Lesson,
    // at 4, takes the fifth, MYPAGE_FRAME_BUTTON_BATTLE.
    static_assert(std::size(paths) == size_t(FramePicture::Of::Gacha) + 1);
    return Format(paths[size_t(button)], frame);
}

}  // namespace

REGISTER_COMPONENT(FramePicture);

void FramePicture::Describe(Description& d) {
    Image::Describe(d);
    d.Field("button", &FramePicture::_button).Field("own", &FramePicture::_own);
}

Routine<> FramePicture::LoadAll(Node& node) { return LoadAll(node, UserConfig::MyPageFrameCode.Get()); }

Routine<> FramePicture::LoadAll(Node& node, std::string frame) {
    // An empty code needs no package and goes on, so that the pictures return to their own look. A
    // failed package ends it here, before any picture is touched.
    if (!frame.empty() && !co_await PackageSet{PackageTextureMypageFrame}.Load()) co_return;
    std::vector<RoutineHandle> loads;
    for (FramePicture* picture : node.GetAllBelow<FramePicture>(true)) {
        // Started first and awaited below; awaiting each one here would make them follow one
        // another.
        loads.push_back(picture->StartRoutine(picture->Load(frame)));
    }
    for (RoutineHandle& load : loads) co_await load;
}

Routine<> FramePicture::Load(std::string frame) {
    SpriteRef sprite;
    if (!frame.empty()) sprite = co_await PackageTextureMypageFrame.LoadSprite(PathInFrame(_button, frame));
    _own->SetActive(!sprite);
    SetSprite(std::move(sprite));
}

}  // namespace rosarium
