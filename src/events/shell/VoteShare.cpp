/*
 * Puts together a picture of a finished vote, captures it and passes it with a text to the share
 * sheet. ShareVoteResult makes the component from its layout, awaits ShareElect, removes the node
 * and tells the player if the capture failed. Within ShareElect the labels and pictures must be
 * complete before the capture, and the capture must succeed before the sheet is opened.
 */
#include "events/shell/VoteShare.h"

#include "core/services/AppShareSheet.h"
#include "core/store/UserConfig.h"
#include "foundations/LanguageManager.h"
#include "records/CharaMst.h"
#include "ui/Ask.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/views/TemporaryTextureCapture.h"

namespace rosarium {
namespace {

// Used for the label in the picture and for the posted text, so both texts get the same four
// arguments in the same order.
std::string SharedVoteText(const char* key, const VoteSetting& setting, const ElectEventVoteParam& vote) {
    return Localize(key, Masters::Row<CharaMst>(vote.CharaCd).chara_name, setting.CategoryName(vote),
                    vote.VoteNum, setting.action);
}

class ElectEventShareVoteModal : public Component {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ElectEventShareVoteModal, _bgImage, _eventLogo, _thumbnail, _userName, _voteNum,
                      _totalVote));
    }

    // False when the picture could not be written.
    Routine<bool> ShareElect(const VoteSetting& setting, const ElectEventVoteParam& vote) {
        _userName->SetText(Localize("SHARE_VOTE_RESLUT_USER_NAME", UserConfig::PlayerName.Get()));
        _voteNum->SetText(SharedVoteText("SHARE_VOTE_RESULT_MESSAGE", setting, vote));
        // TotalVoteNum does not yet include this vote, so it is added here: 10 votes before and 3
        // now give 13.
        _totalVote->SetText(
            Localize("SHARE_VOTE_RESULT_TOTAL_NUMBER", setting.action, vote.TotalVoteNum + vote.VoteNum));
        // Awaited before the capture, which would otherwise miss pictures that are still loading.
        co_await LoadPictures(setting.files, vote.VoteCharaCd);
        Option<EventStyle> style = co_await setting.files.LoadStyle();

        if (!Get<TemporaryTextureCapture>()->Capture()) co_return false;
        // The player's line is read back from the label, so the post says the same as the picture.
        // Without a style the hash tag is left empty.
        std::string text = Localize("SHARE_POST_MESSAGE", _userName->Text(),
                                    SharedVoteText("SHARE_VOTE_RESULT_TEXT", setting, vote),
                                    Localize("SHARE_MESSAGE_HASHTAG"), style ? style->hashTag : "");
        AppShareSheet::ShareImage(text, TemporaryTextureCapture::DefaultTexturePath());
        co_return true;
    }

  private:
    // The parameters are taken by value, so the routine has its own copies while it is suspended.
    Routine<> LoadPictures(EventFiles files, std::string voteCharaCode) {
        if (SpriteRef ground = co_await files.LoadSprite("common/share_bg.png")) _bgImage->SetSprite(ground);
        files.Show(*_eventLogo, "common/logo.png");
        _thumbnail->Show(files.PartnerSelectThumbnail(voteCharaCode));
        // Both pictures have been asked for before the first wait, so the second need not wait for
        // the first to finish.
        co_await _eventLogo->Loading();
        co_await _thumbnail->Loading();
    }

    Ref<Image> _bgImage;
    Ref<Picture> _eventLogo, _thumbnail;
    Ref<Label> _userName, _voteNum, _totalVote;
};
REGISTER_COMPONENT(ElectEventShareVoteModal);

}  // namespace

Routine<> ShareVoteResult(Ref<Node> parent, VoteSetting setting, ElectEventVoteParam vote) {
    InputPause pause;
    auto& picture =
        Game::Current().Keep<Layouts>().Make<ElectEventShareVoteModal>("ElectEventShareVoteModal", *parent);
    // ShareElect takes both by reference. They live in this routine's frame, which stays alive as
    // long as it awaits the result.
    bool isShared = co_await picture.ShareElect(setting, vote);
    // Comes before the result is looked at, so the node goes away whether or not the capture
    // succeeded.
    picture.GetNode().Destroy();
    if (!isShared)
        co_await Ask<MessageDialog>({.title = "SHARE_VOTE_BUTTON", .message = "GACHA_RESULT_SHARE_FAILED"});
}

}  // namespace rosarium
