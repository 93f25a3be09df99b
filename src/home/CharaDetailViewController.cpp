/*
 * Shows characters as pages of a carousel and keeps the buttons and the voice in step with the
 * current page. ShowCharaDetail looks a character up in _partners and fills _pages; the rest reads
 * the current one through ActiveChara. After each change of page or season, updateControllObjects
 * sets the buttons anew. Voices run as one routine held in _saying, so that a new one can replace
 * the last.
 */
#include "home/CharaDetailViewController.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "assets/sound/Speak.h"
#include "core/CoreManager.h"
#include "engine/view/Label.h"
#include "records/PictureOf.h"
#include "ui/Ask.h"
#include "ui/dialogs/DownloadWebViewModal.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::home {
namespace {

class CharaDetailGridViewCell : public ListViewCell<Chara> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(CharaDetailGridViewCell, _visual, _description, _attribute));
    }

    void UpdateContent(const Chara& chara) override {
        _visual->Show(PictureOf::CharaVisual(chara.chara_cd));
        _description->SetText(chara.description);
        _attribute->SetText(chara.attribute);
    }

  private:
    Ref<Picture> _visual;
    Ref<Label> _description;
    Ref<Label> _attribute;
};
REGISTER_COMPONENT(CharaDetailGridViewCell);

class CharaOutlineModalController : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(CharaOutlineModalController, _outlineImage));
    }

    using Content = Chara;
    void Fill(const Chara& chara) {
        _outlineImage->Show(PictureOf::CharaOutline(chara.chara_cd, chara.OutlineImageName()));
    }

  private:
    Ref<Picture> _outlineImage;
};
REGISTER_COMPONENT(CharaOutlineModalController);

}  // namespace

REGISTER_COMPONENT(CharaDetailViewController);

void CharaDetailViewController::Describe(Description& d) {
    d.Event("readOutlineStory", &CharaDetailViewController::onReadOutlineStory)
        .Event("changeChara", &CharaDetailViewController::onChangeChara)
        .Has(MEMBERS(CharaDetailViewController, _carousel, _arrows, _voiceSampleButtons, _voiceInfo,
                     _movieButton, _seasonButton, _outlineButton, _peepingButton, _changeCharaButton,
                     _changeCharaFace, _selectedButton, _preparingButton))
        .Has(MEMBERS(CharaDetailViewController, OnRest, Turn, PlayVoice, ChangeSeason,
                     OnReadOutlineStoryButton, OnTouchEndConfirmButton, OnTouchEndOutlineButton,
                     OnTouchEndMovieButton, ShowVoiceHelpModal));
}

bool CharaDetailViewController::ShowCharaDetail(int64_t dataIndex) {
    auto chara = _partners.Find(dataIndex);
    // Nothing has been touched yet, so the pages shown before stay valid.
    if (!chara) return false;

    // A common story stands alone.
    bool isCommonStory = dataIndex >= PartnerList::INDEX_OFFSET;
    // The page is the remainder, whatever multiple of the season offset the index carries. If the
    // offset were 1000, index 2003 would give page 3.
    int place = isCommonStory ? 0 : int(dataIndex % PartnerList::INDEX_OFFSET_SEASON);
    _pages = isCommonStory ? std::vector<Chara>(1) : _partners.main;
    // This fills the single blank page of a common story. Among the main characters it puts the
    // requested season in place of the list's own entry.
    _pages[place] = *chara;
    _carousel->Show(_pages);
    // The index has to be set before updateControllObjects, which finds its character by it.
    _carousel->SetCurrentIndex(place);
    _arrows->SetActive(_pages.size() > 1);
    updateControllObjects();
    return true;
}

void CharaDetailViewController::OnRest(int, bool hasTurned) {
    updateControllObjects();
    // Without a turn the same character is still in sight, and his voice is not started again.
    if (hasTurned) PlayVoice(0);
}

void CharaDetailViewController::updateControllObjects() {
    const Chara& chara = ActiveChara();
    bool isOpen = chara.isStoryRelease;
    _outlineButton->SetInteractable(isOpen);
    _peepingButton->SetInteractable(isOpen);
    // Just one of the next three is active: preparing while his story is closed, selected if he is
    // the partner already, and otherwise the button to change.
    _preparingButton->SetActive(!isOpen);
    _selectedButton->SetActive(isOpen && chara.IsSelected());
    _changeCharaButton->SetActive(isOpen && !chara.IsSelected());
    // While the story is closed the change button is hidden, so its face need not be loaded.
    if (isOpen) _changeCharaFace->Show(PictureOf::CharaButton(chara.chara_cd));

    // A character is the main one when his code is his original's. He gets the voice samples, the
    // others get the movie.
    bool isMain = chara.chara_cd == chara.original_chara_cd;
    _voiceInfo->SetActive(chara.voice_added_flg);
    _movieButton->SetActive(!isMain);
    _voiceSampleButtons->SetActive(isMain);
    // The order of the children is the index of the voice. With three buttons and two voices, the
    // third button is hidden.
    for (int index = 0; auto& button : _voiceSampleButtons->Children())
        button->SetActive(bool(chara.getVoiceInfo(index++)));

    auto otherSeason = _partners.OtherSeasonOf(chara);
    _seasonButton->GetNode().SetActive(bool(otherSeason));
    if (otherSeason) _seasonButton->Show(PictureOf::CharaSeason(otherSeason->chara_cd));
}

void CharaDetailViewController::ChangeSeason() {
    // Get counts on there being another season; updateControllObjects hides the button when there
    // is none. Only this page changes, the others keep their season.
    _pages[_carousel->CurrentIndex()] = _partners.OtherSeasonOf(ActiveChara()).Get();
    _carousel->Show(_pages);
    updateControllObjects();
    PlayVoice(0);
}

// --- voices ---

void CharaDetailViewController::PlayVoice(int index) {
    auto voice = ActiveChara().getVoiceInfo(index);
    if (!voice) return;
    // A voice that is still waiting or speaking gives way to the new one.
    _saying.Stop();
    _saying = StartRoutine(Say(*voice));
}

// He waits for the sound of the button to end.
Routine<> CharaDetailViewController::Say(Voice voice) {
    // The sound of the tap may not have begun yet in this frame, and the check below would then
    // find the channel silent.
    co_await NextFrame();
    co_await Until([] { return !CoreManager::Instance().Sound().IsPlaying(SoundChannelKind::Se); });
    co_await Speak(voice);
}

void CharaDetailViewController::StopVoice() {
    // Both steps are needed: the first ends a routine that still waits and would speak later, the
    // second silences what is already sounding. Neither reads a page, so this may be called before
    // a character is shown.
    _saying.Stop();
    CoreManager::Instance().Sound().Stop(SoundChannelKind::Voice);
}

// --- dialogs ---

Routine<> CharaDetailViewController::OnTouchEndOutlineButton() {
    co_await Ask<CharaOutlineModalController>(ActiveChara());
}

Routine<> CharaDetailViewController::OnTouchEndMovieButton() {
    // The voice ends before the address is loaded, so it does not run on into the movie.
    StopVoice();
    std::string path = co_await Chara::LoadMovieURL(ActiveChara().chara_cd);
    co_await Ask<DownloadWebViewModal>({.path = path, .isMovie = true});
}

Routine<> CharaDetailViewController::ShowVoiceHelpModal() {
    co_await Ask<MessageDialog>({.title = "CHANGE_PARTNER_VOICE", .message = "CHANGE_PARTNER_VOICE_HELP"});
}

}  // namespace rosarium::home
