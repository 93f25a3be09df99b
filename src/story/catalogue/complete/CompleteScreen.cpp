/*
 * Gives the closing screens their common header, their button and the assets they load. A subclass
 * calls SetupHeader with the loaded replies, which also fills _sceneContext, so the pages that
 * take a face or voice from it have to be built afterwards.
 */
#include "story/catalogue/complete/CompleteScreen.h"

#include "foundations/LanguageManager.h"
#include "records/CharaMst.h"

namespace rosarium {

void CompleteScreen::Describe(Description& d) {
    d.Has(MEMBERS(CompleteScreen, _dialog, _secondSeason, _titleImage, _chapterNo, _nextButton, _nextText));
}

void CompleteScreen::Start() {
    // OnClickNext is virtual, so each subclass decides where the button leads.
    _nextButton->onClick.Subscribe(*this, [this] { OnClickNext(); });
    Screen::Start();
}

// An override should extend this plan rather than replace it: SetupHeader takes the title picture
// from PackageTextureChara.
ScreenPlan CompleteScreen::Plan() {
    return ScreenPlan()
        .Packages(PackageTextureChara, PackageVoiceStory)
        .Masters<CharaMst>()
        .Master("voice/mst")
        .Master("chara/voice")
        .Footer();
}

void CompleteScreen::SetupHeader(const Replies& replies, std::string charaCode,
                                 std::string chapterVoiceCharaCode, const std::string& chapterText) {
    _secondSeason->SetActive(CharaMstExtension::IsCharaSeason2(charaCode));
    _titleImage->Show(PackageTextureChara, charaCode + "/complete_ticket/title.png");
    _chapterNo->SetText(chapterText);
    // The codes are moved from here, so this stays last: the lines above still read charaCode.
    _sceneContext = {std::move(charaCode), std::move(chapterVoiceCharaCode), StoryVoices(replies)};
}

void CompleteScreen::SetButtonTitle(const char* key) { _nextText->SetText(Localize(key)); }

}  // namespace rosarium
