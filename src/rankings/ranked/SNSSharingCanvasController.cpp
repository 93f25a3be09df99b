/*
 * Draws the player's result with name and thumbnail, captures it and hands the image to the share
 * sheet. The order matters: texts and pictures are set first, then their loading is awaited, then
 * the end of the frame, so that the capture finds them drawn.
 */
#include "rankings/ranked/SNSSharingCanvasController.h"

#include "assets/packages/PackageSet.h"
#include "core/services/AppShareSheet.h"
#include "core/store/UserConfig.h"
#include "engine/layout/Layouts.h"
#include "ui/Ask.h"
#include "ui/InputPause.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::rankings {

REGISTER_COMPONENT(SNSSharingCanvasController);

void SNSSharingCanvasController::Describe(Description& d) {
    d.Has(MEMBERS(SNSSharingCanvasController, _capture, _logo, _charaImage, _chara, _avatarThumbnail, _rank));
    d.Has(MEMBERS(SNSSharingCanvasController, _heading, _nickname, _valueSummary, _points, _conclusiveText));
}

Routine<> SNSSharingCanvasController::Share(SharedResult result) {
    InputPause pause;
    Fill(result);
    if (result.logo) _logo->Show(*result.logo);
    if (result.chara) {
        // The picture lies in this package, so the package has to be there before Show.
        co_await PackageSet{result.chara->package}.Need();
        _charaImage->Show(*result.chara);
    }
    co_await _avatarThumbnail->Show(UserConfig::FriendSearchCode.Get());
    co_await _logo->Loading();
    co_await _charaImage->Loading();
    co_await EndOfFrame();
    // When the capture fails, no image is shared and a message is shown instead.
    if (_capture->Capture())
        AppShareSheet::ShareImage(result.message, TemporaryTextureCapture::DefaultTexturePath());
    else
        co_await Ask<MessageDialog>({.title = "RANKING_SHARE", .message = "GACHA_RESULT_SHARE_FAILED"});
}

void SNSSharingCanvasController::Fill(const SharedResult& result) {
    _rank->Show(result.rank, result.groupsRank);
    _heading->SetText(result.heading);
    _nickname->SetText(UserConfig::PlayerName.Get());
    _valueSummary->SetText(result.summary);
    _points->SetText(result.points);
    _conclusiveText->SetText(result.sentence);
    // Without a character the node is hidden, so one from an earlier call does not stay in the
    // picture.
    _chara->SetActive(result.chara.NonEmpty());
}

}  // namespace rosarium::rankings
