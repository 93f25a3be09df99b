/*
 * Picks the texts that end the reading of one special story and presents them on a FaceView page.
 * Build looks the story up by TicketCode, asks EndingOf for the texts and adds the page; Opened
 * then presents the dialog unless the screen has already been left.
 */
#include "collection/stories/SavedStoryComplete.h"

#include "engine/base/Log.h"
#include "engine/scene/Description.h"
#include "foundations/LanguageManager.h"
#include "records/CharaMst.h"

namespace rosarium::collection {

REGISTER_COMPONENT(SavedStoryCompleteController);

// The order of the tests decides: a prologue of the common character still gets
// PROLOGUE_END_TITLE, but an event story of that character is caught before the switch and has no
// title.
SavedStoryEnding EndingOf(const SavedStory& story) {
    using enum SavedStory::Types;
    if (story.TypeIndex == HIS) return {"彼目線読了表示", "POV_END_TITLE", "READ_COMPLETE_POV_STORY"};
    if (story.TypeIndex == PRL)
        return {"プロローグ読了表示", "PROLOGUE_END_TITLE", "READ_COMPLETE_PROLOGUE_STORY"};
    if (CharaMstExtension::GetOriginalCharaCd(story.chara_cd) == CharaMst::COMMON_CHARA_CD)
        return {"共通読了表示", nullptr, "READ_COMPLETE_COMMON_STORY"};
    switch (story.TypeIndex) {
        case EVT: return {"イベント読了表示", "EVENT_END_TITLE", "READ_COMPLETE_EVENT_STORY"};
        case BUY: return {"購入ストーリー読了表示", "BUY_END_TITLE", "READ_COMPLETE_BUY_STORY"};
        case EPI:
            return {"プレミアムストーリー読了表示", "SECRET_END_TITLE", "READ_COMPLETE_SECRET_STORY", true};
        // PRM, EXT and Unlisted end up here.
        default:
            return {"プレミアムストーリー読了表示", "PREMIUM_END_TITLE", "READ_COMPLETE_PREMIUM_STORY", true};
    }
}

ScreenPlan SavedStoryCompleteController::Plan() {
    return CompleteScreen::Plan().Packages(PackageVoiceCommon).Masters<StorySpecial>();
}

void SavedStoryCompleteController::Build(const Replies& replies) {
    auto story = Masters::FindBy<&StorySpecial::ticket_cd>(TicketCode);
    if (!story) {
        LOG_WARNING("the ticket {} belongs to no special story", TicketCode);
        // Sets _isLeft, so Opened presents no empty dialog and the waiting caller can go on.
        return OnClickNext();
    }
    // No owned stories are needed, since EndingOf reads TypeIndex and chara_cd and neither depends
    // on them.
    const SavedStoryEnding ending = EndingOf(SavedStory(*story, {}));
    LOG_INFO("{}", ending.name);
    SetupHeader(replies, story->chara_cd, story->chara_cd, ending.title ? Localize(ending.title) : "");
    SetButtonTitle("COLLECTION_BACK_TO_LIST");
    Option<Voice> line;
    if (ending.speaks) line = _sceneContext.FindVoice(StoryVoices::PremiumStoryComplete);
    _dialog->Add("FaceView", {{.title = Localize("NEWS_READ_TITLE"),
                               .message = Localize(ending.lead, story->title),
                               .picture = _sceneContext.Face(),
                               .voice = line}});
}

void SavedStoryCompleteController::Opened() {
    if (!_isLeft) _dialog->Present();
}

}  // namespace rosarium::collection
