/*
 * Turns the result of a finished ticket into pages of the dialog. MastersFor and PackagesFor read
 * the same result beforehand and name what the pages will need, so a new page usually means a
 * change there as well. Tell then runs its steps in a fixed order; a step adds a view with its
 * pages, or nothing when its part of the result is empty. The object keeps only references, so the
 * dialog, the context and the parameter must outlive it.
 */
#include "story/catalogue/complete/TicketNews.h"

#include <algorithm>

#include "core/CoreManager.h"
#include "core/services/UserBadge.h"
#include "foundations/LanguageManager.h"
#include "records/StillMst.h"
#include "records/StorySpecial.h"
#include "rewards/RewardLine.h"
#include "story/catalogue/chapters/StoryChapter.h"
#include "story/catalogue/complete/LovePointView.h"
#include "story/catalogue/complete/PovView.h"

namespace rosarium {
namespace {

// Decides for the masters and the packages together, so that rewards never get one without the
// other. CountCompleteBonuses counts too, although no page here tells of it: the complete screen
// shows those bonuses in a modal of its own.
bool HasRewards(const CompleteTicketResult& result) {
    return result.IsStoryEnded() || !result.MissionCompleteRewards.empty() ||
           !result.BothRouteClearBonusPresentItem.empty() || !result.BothEndBonuses.empty() ||
           !result.InitItemCodes.empty() || !result.TicketClearBonusPresentItem.empty() ||
           !result.CountCompleteBonuses.empty();
}

std::string ToItemName(const BonusItem& item) {
    return Localize("CLEAR_BONUS_ITEM_QT_FORMAT", RewardLine(item).name, item.count);
}

// Which branches her love has opened; none when it suffices for neither.
const char* StringKeyFromLovePoint(const CompleteTicketResult& result) {
    // Reaching the required points exactly is enough. With 100 needed for A and 80 for B, love of
    // 120 and 60 opens A alone; 90 and 60 opens neither, and the null result then means no page.
    bool hasA = result.LovePointA >= result.RequiredLovePointForRouteA;
    bool hasB = result.LovePointB >= result.RequiredLovePointForRouteB;
    if (hasA) return hasB ? "BOTH_ROUTE_UNLOCKED" : "ROUTE_A_UNLOCKED";
    return hasB ? "ROUTE_B_UNLOCKED" : nullptr;
}

// Other mission types get an empty lead; their reward page is still shown.
std::string CaptionText(MissionType type) {
    if (type == MissionType::Avatar) return Localize("DIALOG_AVATAR_MISSION_CLEAR");
    return type == MissionType::Parameter ? Localize("DIALOG_PARAM_MISSION_CLEAR") : "";
}

}  // namespace

// Returns a key and not the text, so callers pass it through Localize. Whatever is neither route A
// nor route B counts as both.
const char* GetEndingName(std::string_view route) {
    if (RouteType::IsRouteA(route)) return "ROUTE_A_END_NAME";
    return RouteType::IsRouteB(route) ? "ROUTE_B_END_NAME" : "BOTH_ROUTE_END_NAME";
}

MasterSet TicketNews::MastersFor(const CompleteTicketResult& result) {
    // These two are needed whatever the result holds: TellWhatComesNext looks up missions, and
    // TellPov searches the special stories before it checks the code.
    MasterSet masters = MasterSet::Of<Mission, StorySpecial>();
    if (HasRewards(result)) masters.Add(Reward::Masters());
    if (!result.StillCode.empty()) masters.Add<StillMst>();
    return masters;
}

// The conditions match those under which the steps below take their pictures. If a step starts to
// show a picture in another case, its package has to be added here for that case.
PackageSet TicketNews::PackagesFor(const CompleteTicketResult& result) {
    PackageSet packages;
    if (HasRewards(result)) packages.Add(Reward::Packages());
    if (!result.StillCode.empty()) packages.Add(PackageTextureStill);
    if (!result.PovStoryTicketCode.empty()) packages.Add(PackageTextureStorySpecial);
    if (!result.RouteAppealName.empty()) packages.Add(PackageTextureMission);
    return packages;
}

// The order of the calls is the order in which the views are added to the dialog.
void TicketNews::Tell(int lovePointMax, std::function<void()> purchasePov) {
    TellMissionRewards();
    if (_result.RouteClearBonusPresentItem) TellRouteClear(_read.Route, *_result.RouteClearBonusPresentItem);
    // The empty route makes TellRouteClear choose the name and the voice for both routes.
    for (const BonusItem& item : _result.BothRouteClearBonusPresentItem) TellRouteClear("", item);
    TellBothEndBonuses();
    TellLovePoints(lovePointMax);
    TellSavedStory();
    TellKeepsakes();
    TellClearBonuses();
    TellWhatComesNext();
    TellPov(std::move(purchasePov));
}

void TicketNews::TellMissionRewards() {
    // The lead of each page comes from the type, so without one no mission reward is told.
    if (!_result.CompletedMissionType) return;
    std::vector<Information> pages;
    for (const std::string& present : _result.MissionCompleteRewards) {
        Reward reward = Reward::OfPresent(present);
        // A present that gives no reward is passed over. All of them may drop out, hence the check
        // for pages before a view is added.
        if (!reward) continue;
        pages.push_back({.title = Localize("NEWS_MISSION_TITLE"),
                         .lead = CaptionText(*_result.CompletedMissionType),
                         .message = RewardLine(reward).GetPresentNameWithQt(),
                         .reward = reward,
                         .voice = _context.FindVoice(StoryVoices::ParameterMissionClear)});
    }
    if (!pages.empty()) _dialog.Add("RewardView", std::move(pages));
}

void TicketNews::TellRouteClear(const std::string& route, const BonusItem& item) {
    // The brackets join "_" and the route into a std::string first, so the section before them may
    // be a plain character constant. Route "x" would give the section's name followed by "_x".
    std::string section =
        route.empty() ? StoryVoices::BothRouteClear : StoryVoices::RouteClear + ("_" + route);
    _dialog.Add(
        "RewardView",
        {{.title = Localize("NEWS_ENDING_TITLE"),
          .lead = Localize("ROUTE_CLEARED_VARIABLE", Localize(GetEndingName(route)), item.GrantMessage),
          .message = RewardLine(item).name,
          .reward = item,
          .voice = _context.FindVoice(section)}});
}

// One view holds a page for each bonus. They carry no voice, unlike the pages of TellRouteClear.
void TicketNews::TellBothEndBonuses() {
    std::vector<Information> pages;
    for (const BonusItem& item : _result.BothEndBonuses) {
        pages.push_back({.title = Localize("NEWS_BONUS_TITLE"),
                         .lead = Localize("ROUTE_CLEARED", Localize("BOTH_ROUTE_END_NAME")),
                         .message = ToItemName(item),
                         .reward = item});
    }
    if (!pages.empty()) _dialog.Add("RewardView", std::move(pages));
}

void TicketNews::TellLovePoints(int lovePointMax) {
    const LovePoint& love = _result.LovePoint;
    if (!love.IsGained()) return;
    // The gain for B is passed before the gain for A, and the localized text has to count its
    // arguments in that order.
    Information page{.title = Localize("NEWS_LOVE_TITLE"),
                     .message = Localize("LOVE_POINT_GAIN_INFO", love.GainB, love.GainA)};
    if (love.IsGainedMaximumlly()) page.voice = _context.FindVoice(StoryVoices::ParameterGain);
    // The page carries only the title and the text; the view gets the points and their maximum
    // separately, once it has been added.
    _dialog.Add("LovePointView", {page}).Get<LovePointView>()->Set(love, lovePointMax);
}

void TicketNews::TellSavedStory() {
    // The secret story is known from the result, the premium one from the kind of story that was
    // read. When both apply, the secret texts win; the voice is the same.
    bool isSecret = !_result.SpecialStoryTicketCode.empty();
    if (!isSecret && _read.Kind != StoryKind::BonusPremium) return;
    _dialog.Add("FaceView",
                {{.title = Localize(isSecret ? "SECRET_END_TITLE" : "PREMIUM_END_TITLE"),
                  .message = Localize(isSecret ? "STORY_COMP_SECRET_SAVED" : "STORY_COMP_PREMIUM_SAVED"),
                  .picture = _context.Face(),
                  .voice = _context.FindVoice(StoryVoices::PremiumStoryComplete)}});
}

// The still, the letter, and the ending that she has not found.
void TicketNews::TellKeepsakes() {
    if (const std::string& still = _result.StillCode; !still.empty()) {
        _dialog.Add("StillView", {{.title = Localize("NEWS_STILL_TITLE"),
                                   .message = Masters::Row<StillMst>(still).still_name,
                                   .picture = PictureOf::StillThumbnail(still)}});
        // Asked for only when the ticket brought a still, so that the badges take it into account.
        CoreManager::Instance().UserBadge().RefreshRequest();
    }
    if (!_result.LetterCode.empty()) _dialog.Add("LetterView", {{.title = Localize("NEWS_LETTER_TITLE")}});
    if (const std::string& appeal = _result.RouteAppealName; !appeal.empty()) {
        // The name becomes part of the path: "x" leads to "route/clear/x.png" in the mission
        // package.
        _dialog.Add("RouteAppealView",
                    {{.title = Localize("NEWS_APPEAL_TITLE"),
                      .picture = PictureFile{PackageTextureMission, "route/clear/" + appeal + ".png"}}});
    }
}

void TicketNews::TellClearBonuses() {
    std::vector<Information> pages;
    // Both kinds of bonus go into the same list and so end up in one view.
    auto add = [&](const BonusItem& item, std::string title, std::string lead) {
        pages.push_back({.title = std::move(title),
                         .lead = std::move(lead),
                         .message = ToItemName(item),
                         .note = item.GrantMessage,
                         .reward = item});
    };
    for (const BonusItem& item : _result.InitItemCodes) {
        // The number is worked out before add puts the page in, so the first item gets 0 + 1 = 1
        // and the second 2. This loop has to come first, or the numbers would go on from the other
        // bonuses.
        add(item, Localize("CONGRATS_FOR_CLEAR"),
            Localize("CLEAR_BONUS_NUMBER_N", Localize("CLEAR_BONUS_NUMBER_FORMAT", int(pages.size()) + 1)));
    }
    for (const BonusItem& item : _result.TicketClearBonusPresentItem)
        add(item, Localize("NEWS_BONUS_TITLE"),
            Localize("GRANT_BONUS_AFTER_COMPLETE_STORY", _result.ChapterOrderNo));
    if (!pages.empty()) _dialog.Add("RewardView", std::move(pages));
}

// At the fork, the branches that are open to her; at another chapter's end, the next one.
void TicketNews::TellWhatComesNext() {
    if (_result.IsStoryEnded()) return;
    // A code without a mission maps to an empty option, which does not equal RouteSelect, so
    // unknown codes do not make a fork.
    bool isAtFork = std::ranges::any_of(_result.Missions, [](const std::string& code) {
        return Mission::Find(code).Map(&Mission::Type) == MissionType::RouteSelect;
    });
    // The fork goes before the chapter's end: if no branch is open there, nothing is told, not
    // even the next chapter's preview.
    if (isAtFork) {
        const char* message = StringKeyFromLovePoint(_result);
        if (!message) return;
        _dialog.Add("RouteView", {{.title = Localize("ROUTE_SELECT_TITLE"), .message = Localize(message)}});
    } else if (_result.IsChapterEnd()) {
        // The number is widened before 1 is added, so the sum cannot overflow an int. After
        // chapter 3 the title gets 4.
        _dialog.Add("FaceView",
                    {{.title = Localize("OUTLINE_CAPTION_FORMAT", int64_t{_result.ChapterOrderNo} + 1),
                      .message = _result.NextPreview,
                      .picture = _context.Face(),
                      .voice = _context.FindVoice(StoryVoices::Outline)}});
    }
}

void TicketNews::TellPov(std::function<void()> purchase) {
    auto story = Masters::FindBy<&StorySpecial::ticket_cd>(_result.PovStoryTicketCode);
    // Both are needed: a code without a row has no title or picture to show, and an empty code
    // offers nothing whatever the search found.
    if (_result.PovStoryTicketCode.empty() || !story) return;
    Information page{
        .title = Localize("POV_END_TITLE"),
        .message = Localize("POV_STORY_BUYABLE", story->title),
        .picture = PictureFile{PackageTextureStorySpecial, "his/" + story->special_story_cd + ".png"}};
    if (story->voice.visible) page.voice = story->voice.ToVoice();
    PovView& view = *_dialog.Add("PovView", {page}).Get<PovView>();
    // The page only offers the story. The click runs the callback that was given to Tell, and the
    // purchase itself is left to the caller.
    view.onClickPurchase.Subscribe(view, std::move(purchase));
}

}  // namespace rosarium
