/*
 * Turns two kinds of event into one description of a vote, and words the sentences spoken about
 * that vote. The two Of functions fill the same struct: one from fixed localized texts, the other
 * from the event's own fields and the "vote_modal" part of its meta data. Confirmation and Result
 * then differ only in their keys and their ending, since both hand over to VoteSentence, which
 * picks the sentence by isScenario and the number of categories.
 */
#include "events/shell/VoteSetting.h"

#include "assets/packages/Packages.h"
#include "events/state/Lookup.h"
#include "foundations/LanguageManager.h"
#include "records/CharaMst.h"

namespace rosarium {
namespace {

// Takes the row of either event, as long as it has the five fields read here. The face is handed
// in ready, because the two events find it in different ways.
VoteSetting::Candidate CandidateOf(const auto& row, PictureFile face) {
    return {.chara_cd = row.chara_cd,
            .vote_chara_cd = row.vote_chara_cd,
            .thanks = {.Code = row.voice_cd, .Sheet = row.voice_sheet, .MessageText = row.message_text},
            .face = std::move(face)};
}

struct VoteSentenceKeys {
    const char *scenario, *plain, *withCategory;
};

// The arguments go to the text by position, so each key must belong to a text that expects exactly
// the list passed with it. With one category or none the plain key is used and no category is
// named; from two on, the category stands between the name and the number.
std::string VoteSentence(const VoteSetting& setting, const ElectEventVoteParam& vote, VoteSentenceKeys keys,
                         const std::string& ending) {
    const std::string& name = Masters::Row<CharaMst>(vote.CharaCd).chara_name;
    // This is asked first because a scenario setting leaves unit and ending empty, so its text is
    // given only the name and the number.
    if (setting.isScenario) return Localize(keys.scenario, name, vote.VoteNum);
    if (!setting.AsksCategory()) return Localize(keys.plain, name, vote.VoteNum, setting.unit, ending);
    return Localize(keys.withCategory, name, setting.CategoryName(vote), vote.VoteNum, setting.unit, ending);
}

}  // namespace

VoteSetting VoteSetting::Of(const ScenarioEvent& event) {
    VoteSetting setting{.files = EventFiles(event),
                        .isScenario = true,
                        .title = Localize("SCENARIO_EVENT_MYPAGE_CHARA_SELECT_TITLE"),
                        .message = Localize("SCENARIO_EVENT_MYPAGE_CHARA_SELECT_MESSAGE"),
                        .maxText = Localize("SCENARIO_EVENT_MYPAGE_CHARA_SELECT_VOTE_MAX_TEXT"),
                        .countText = Localize("SCENARIO_EVENT_MYPAGE_CHARA_SELECT_VOTE_MESSAGE")};
    // The categories stay empty here, so AsksCategory is false for a scenario event. The thumbnail
    // goes by chara_cd.
    for (const ScenarioEvent::VoteChara& row : event.vote_chara_list) {
        setting.candidates.push_back(
            CandidateOf(row, {PackageTextureChara, "/" + row.chara_cd + "/thumbnail/common.png"}));
    }
    return setting;
}

VoteSetting VoteSetting::Of(const ElectEvent& event, const Json& meta) {
    Json words = meta["vote_modal"];
    VoteSetting setting{
        .files = EventFiles(event),
        .categories = event.vote_category_list,
        .title = words.GetAsString("vote_title"),
        .message = words.GetAsString("vote_message"),
        .categoryTitle = words.GetAsString("category_title"),
        .maxText = Localize("ELECT_EVENT_MYPAGE_CHARA_SELECT_VOTE_MAX_TEXT", event.collect_item_name),
        .countText = Localize("ELECT_EVENT_MYPAGE_CHARA_SELECT_VOTE_MESSAGE", event.use_action),
        .unit = event.use_unit,
        .action = event.use_action,
        .ConfirmMsg = words.GetAsString("vote_calling"),
        .ResultMsg = words.GetAsString("vote_called")};
    // The thumbnail goes by vote_chara_cd here, not chara_cd, and is found through setting.files,
    // which must therefore be filled before this loop.
    for (const ElectEvent::VoteChara& row : event.vote_chara_list)
        setting.candidates.push_back(
            CandidateOf(row, setting.files.PartnerSelectThumbnail(row.vote_chara_cd)));
    return setting;
}

std::string VoteSetting::CategoryName(const ElectEventVoteParam& vote) const {
    auto category = FirstWith(categories, &ElectEvent::VoteCategory::category_cd, vote.VoteCategoryCd);
    // A code that is in no category gives an empty name instead of an error.
    return category ? category->category_name : "";
}

std::string VoteSetting::Confirmation(const ElectEventVoteParam& vote) const {
    // The order is that of VoteSentenceKeys: scenario, without category, with category. The text
    // ending in MESSAGE2 is the one without a category; swapping the two would put the arguments
    // in the wrong places.
    return VoteSentence(
        *this, vote,
        {"SCENARIO_EVENT_MYPAGE_VOTE_CONFIRM_MESSAGE", "ELECT_EVENT_MYPAGE_VOTE_CONFIRM_MESSAGE2",
         "ELECT_EVENT_MYPAGE_VOTE_CONFIRM_MESSAGE"},
        ConfirmMsg);
}

std::string VoteSetting::Result(const ElectEventVoteParam& vote) const {
    return VoteSentence(*this, vote,
                        {"SCENARIO_EVENT_MYPAGE_VOTE_RESULT_MESSAGE",
                         "ELECT_EVENT_MYPAGE_VOTE_RESULT_MESSAGE2", "ELECT_EVENT_MYPAGE_VOTE_RESULT_MESSAGE"},
                        ResultMsg);
}

}  // namespace rosarium
