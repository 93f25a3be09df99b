/*
 * Lists the special voices that the player has received and reports them as read without a tap.
 * Build offers the speakers, then fills _voices and the shelf; Opened runs ReadVoice for the
 * character on show, and again whenever another is chosen. A cell fills itself from one voice and
 * plays its line when asked.
 */
#include "assets/packages/Packages.h"
#include "assets/sound/Speak.h"
#include "collection/album/AlbumScreen.h"
#include "engine/scene/Description.h"
#include "foundations/UnixTime.h"
#include "records/CharaMst.h"
#include "records/PictureOf.h"
#include "records/SpecialvoiceMst.h"
#include "records/UserStatus.h"

namespace rosarium::collection {
namespace {

struct KeptVoice : SpecialVoice {
    // The base is built first, so master can be read here.
    explicit KeptVoice(const SpecialVoice& voice) : SpecialVoice(voice), chara_cd(master.chara_cd) {}
    std::string chara_cd;
};

class VoiceListViewinPagingViewCell : public ListViewCell<KeptVoice> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(VoiceListViewinPagingViewCell, _face, _getDateText, _getSituationText, _voiceText,
                      _newImage, PlayVoice));
    }

    void UpdateContent(const KeptVoice& voice) override {
        _face->Show(PictureOf::CharaFace(CharaMstExtension::GetOriginalCharaCd(voice.chara_cd)));
        _getDateText->SetText(UnixTime::GetDayText(voice.getDate));
        _getSituationText->SetText(voice.master.get_situation);
        _voiceText->SetText(voice.master.message_text_origin);
        _newImage->SetActive(voice.isNew);
    }

  private:
    // Started on the screen rather than on the cell, which is refilled by UpdateContent.
    void PlayVoice() { GetNode().GetAbove<Screen>()->StartRoutine(Speak(Item().master.Line())); }

    Ref<Picture> _face;
    Ref<Label> _getDateText;
    Ref<Label> _getSituationText;
    Ref<Label> _voiceText;
    Ref<Node> _newImage;
};
REGISTER_COMPONENT(VoiceListViewinPagingViewCell);

// A voice counts as seen once it has been listed; its mark stays until the next visit.
class CollectionVoiceSceneController : public AlbumScreen {
  public:
    CollectionVoiceSceneController() : AlbumScreen({.commonStartsOnAll = true, .aloneOpensOnAll = true}) {}

    static void Describe(Description& d) {
        AlbumScreen::Describe(d);
        d.Has(MEMBERS(CollectionVoiceSceneController, _shelf));
    }

  private:
    ScreenPlan Plan() override {
        return AlbumPlan("TITLE_COLLECTION_VOICE")
            .Packages(PackageVoiceCommon)
            .Masters<SpecialvoiceMst>()
            .User("specialvoice/list");
    }

    void Build(const Replies& replies) override {
        // Taken from all masters, so speakers from whom the player has no voice yet are offered
        // too.
        std::vector<std::string> speakers;
        for (const SpecialvoiceMst& voice : Masters::All<SpecialvoiceMst>())
            speakers.push_back(voice.chara_cd);
        OfferCharas(std::move(speakers), UserStatus(replies).chara_cd);

        auto received = replies.List<SpecialvoiceList>("specialvoice/list", "special_voice_list");
        for (const SpecialVoice& voice : JoinSpecialVoices(received)) _voices.emplace_back(voice);
        // Not moved, because ReadVoice goes through _voices again later.
        Shelve(*_shelf, _voices);
    }

    void Opened() override {
        _chara->onChoose.Subscribe(*this, [this](const std::string&) { StartRoutine(ReadVoice()); });
        StartRoutine(ReadVoice());
    }

    // Sends the voices of the chosen character in one request, whether or not they are new. isNew
    // is left alone, which is why the cells keep their marks.
    Routine<> ReadVoice() {
        JsonValue::Array listed;
        for (const KeptVoice& voice : _voices)
            if (KeepsChara(voice.chara_cd)) listed.push_back({{"special_voice_cd", voice.master.Code()}});
        // With nothing listed for this character no request goes out.
        if (!listed.empty()) co_await Send(User("specialvoice/read", {{"special_voice_list", listed}}));
    }

    std::vector<KeptVoice> _voices;
    Ref<AlbumShelf> _shelf;
};
REGISTER_COMPONENT(CollectionVoiceSceneController);

}  // namespace
}  // namespace rosarium::collection
