/*
 * Carries the course that the editors share, from loading to leaving. BuildRoutine fills data and
 * controls and then waits for the derived class to load its avatar. The player leaves by
 * finishing, which saves and celebrates, or by cancelling, which asks first if something would be
 * lost. SceneType serves throughout as the avatar type to list, save and speak for.
 */
#include "avatar/AvatarEditor.h"

#include "avatar/AvatarThumbnailSortService.h"
#include "avatar/rig/AvatarApiLoadService.h"
#include "avatar/rig/AvatarVoiceConfig.h"
#include "avatar/rig/FinishChangeAvatarDialogController.h"
#include "engine/view/Group.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::avatar {

void AvatarEditor::Describe(Description& d) {
    AvatarSceneBaseController::Describe(d);
    d.Has(MEMBERS(AvatarEditor, _sortButton, OnSelectSortCategory, OnClickFinishButton,
                  OnClickCancelChangeAvatarButton));
}

ScreenPlan AvatarEditor::Plan() { return AvatarApiLoadService::Plan().Master("voice/mst").Footer(); }

Routine<> AvatarEditor::BuildRoutine(const Replies& replies) {
    using namespace AvatarThumbnailSortService;
    _avatarDataManager = AvatarDataManager(replies);
    _voiceMst = VoiceMaster(replies["voice/mst"]);
    // ItemsOf picks its sort order by the index chosen on this button, so the captions must follow
    // the order of the same table.
    _sortButton->Offer(Captions(AvatarSortCategory_Foremost));
    ShowCategories();
    co_await LoadAvatar();
}

std::vector<AvatarTile> AvatarEditor::Categories() const {
    return AvatarDrawer::CategoryTiles(SceneType, _avatarDataManager.GetAvatarListByAvatarType(SceneType));
}

AvatarItems AvatarEditor::ItemsOf(const std::string& itemCategoryCd) const {
    using namespace AvatarThumbnailSortService;
    return SortAvatarItem(_avatarDataManager.GetAvatarListByItemCategoryCd(itemCategoryCd),
                          AvatarSortCategory_Foremost[_sortButton->Chosen()]);
}

void AvatarEditor::OnSelectSortCategory(int) {
    // The drawer keeps the page when items are shown again, but page 3 of the old order holds
    // other items in the new one.
    _drawer->GoToFirstPage();
    ShowThumbnailList();
}

void AvatarEditor::Offer(Button& button, bool isPossible) {
    button.SetInteractable(isPossible);
    button.GetNode().GetOrAdd<Group>().SetAlpha(isPossible ? 1 : 0.5f);
}

Routine<> AvatarEditor::OnSaveAvatar() {
    InputPause pause;
    co_await Send(co_await AvatarApiLoadService::PrepareSave(GetNode(), _avatarDataManager, SceneType));
}

Routine<> AvatarEditor::OnClickFinishButton() {
    co_await OnSaveAvatar();
    HideControls();
    Option<Voice> voice = AvatarVoiceConfig::Pick(_voiceMst, _avatarDataManager.SpeakingCharaCd(), SceneType);
    // The dialog borrows the data by pointer. That holds because the scene is changed only after
    // the dialog has been answered.
    co_await Ask<FinishChangeAvatarDialogController>(
        {.data = &_avatarDataManager, .avatarType = SceneType, .voice = voice});
    // The line may outlast the dialog, and would otherwise go on into the next scene.
    if (voice) voice->Stop();
    OpenScene("AvatarTopScene");
}

Routine<> AvatarEditor::OnClickCancelChangeAvatarButton() {
    // The finish button doubles as the record of unsaved changes: MarkChanged enables it, and
    // while it is disabled cancelling leaves without a question.
    if (_finishButton->IsInteractable()) {
        int answer = co_await Ask<ConfirmDialog>({.title = "AVATAR_LEAVE_TITLE",
                                                  .message = "AVATAR_LEAVE_MESSAGE",
                                                  .yes = "AVATAR_LEAVE_YES",
                                                  .no = "AVATAR_LEAVE_NO"});
        if (answer != ConfirmDialog::Yes) co_return;
    }
    OpenScene("AvatarTopScene");
}

}  // namespace rosarium::avatar
