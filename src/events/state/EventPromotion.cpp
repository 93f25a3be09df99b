/*
 * Builds the pop-ups for fevers and appeals and shows them one after another. NeedEvents loads the
 * event list first, since all later steps look events up by code. PrepareFever then gathers texts,
 * pictures and the action behind the banner, and Ask waits for the player. AnnounceFevers takes
 * its fevers from CheckFeverService and logs each one there, while an item's fever bypasses that
 * log and appeals are reported to the server instead.
 */
#include "events/state/EventPromotion.h"

#include <cmath>

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "core/IUIManager.h"
#include "events/state/EventFiles.h"
#include "events/state/EventManager.h"
#include "events/state/FamilyRow.h"
#include "events/state/FeverUtility.h"
#include "events/state/Formatter.h"
#include "events/state/PromoteModals.h"
#include "events/state/SceneMove.h"
#include "foundations/LanguageManager.h"
#include "foundations/Period.h"
#include "records/Banner.h"
#include "ui/Ask.h"
#include "ui/InputPause.h"

namespace rosarium::EventPromotion {
namespace {

// The values are indices into the three message arrays below: All is 0, User is 1, ItemUse is 2. A
// new value needs a text at the same place in each array.
enum class CharaMessageType { All, User, ItemUse };
using FeverContent = PromoteFeverModal::Content;

// "appeal_list" of "event/appeal/get" and "collect/appeal/get": one pop-up each.
struct AppealData {
    std::string event_cd;
    std::string modal_title;

    void Read(Fields& fields) { fields.Optional(NAMED(event_cd, modal_title)); }
};

constexpr auto announcerFace = "2/thumbnail/common.png";

// What he says, by CharaMessageType.
constexpr const char* scenarioMessages[] = {
    "SCENARIO_EVENT_PROMOTE_FEVER_MODAL_CHARA_MESSAGE_TEXT",
    "SCENARIO_EVENT_PROMOTE_PRIVATE_FEVER_MODAL_CHARA_MESSAGE_TEXT",
    "SCENARIO_EVENT_PROMOTE_PRIVATE_FEVER_MODAL_CHARA_MESSAGE_TEXT_2"};
constexpr const char* storyMessages[] = {"COLLECT_EVENT_PROMOTE_FEVER_MODAL_CHARA_MESSAGE_STORY",
                                         "COLLECT_EVENT_PROMOTE_PRIVATE_FEVER_MODAL_CHARA_MESSAGE_STORY",
                                         "COLLECT_EVENT_PROMOTE_PRIVATE_FEVER_MODAL_CHARA_MESSAGE_STORY_2"};
constexpr const char* minigameMessages[] = {
    "COLLECT_EVENT_PROMOTE_FEVER_MODAL_CHARA_MESSAGE_MINIGAME",
    "COLLECT_EVENT_PROMOTE_PRIVATE_FEVER_MODAL_CHARA_MESSAGE_MINIGAME",
    "COLLECT_EVENT_PROMOTE_PRIVATE_FEVER_MODAL_CHARA_MESSAGE_MINIGAME_2"};

// The screen has just had its user reply, so the masters on the device can be trusted.
Routine<> NeedEvents(EventFamily family) {
    // Any family but Scenario loads the collect list alone. A caller that holds Elect must turn it
    // into Collect before it asks EventManager::Find, which would otherwise look among the
    // ElectEvent masters.
    auto events =
        family == EventFamily::Scenario ? MasterSet::Of<ScenarioEvent>() : MasterSet::Of<CollectEvent>();
    // Callers look events up without checking the load again, so a failure goes to EndRoutine
    // rather than back to them.
    if (!co_await Masters::Load(events)) co_await EndRoutine();
}

// Row gives no option to test, so outside the scenario family the code must already be known to be
// in the loaded list. ShowAppeals checks that with Find, and PrepareFever gets its fevers from
// events that were found.
EventFamily HomeFamilyOf(EventFamily family, const std::string& eventCode) {
    return family == EventFamily::Scenario ? family : Masters::Row<CollectEvent>(eventCode).HomeFamily();
}

Routine<> Enter(EventFamily family, std::string eventCode, Component& caller) {
    co_return SceneMove::EnterEvent(family, eventCode, caller);
}

// The code comes by value because the coroutine waits for the server and must not depend on the
// caller's string.
Routine<> OpenSale(std::string eventCode) {
    // Input is shut before the wait, so that taps during the load start nothing else. It is opened
    // again below when the event is gone from the new list, because no change of scene follows
    // then.
    UIManager::Instance().InputNG();
    if (!co_await CollectEventManager::SetUp()) co_return;
    // The event is looked up only after SetUp, by its code, since the load may have brought a
    // different list.
    auto event = Masters::Find<CollectEvent>(eventCode);
    if (!event) co_return UIManager::Instance().InputOK();
    SceneMove::MoveToCombinedsaleScene(*event);
}

// The banner with which the home screen leads into that event.
Routine<SpriteRef> LoadHomeBanner(EventFamily family, std::string eventCode) {
    Replies replies = co_await Call(User("banner/list"));
    if (!replies) co_await EndRoutine();
    for (const Banner& banner : Banner::All(replies["banner/list"], Banner::HomeList)) {
        // The action name alone would match the banner of any event of this family, so the code in
        // its parameters has to match too.
        bool leadsThere = banner.Scene.Name == RowOf(family).mypageAction &&
                          banner.Scene.Param.GetAsString("code") == eventCode;
        // The period is held against the time of this very reply. The first banner that fits wins,
        // and without one the result is null, which PrepareFever has to handle.
        if (leadsThere && InPeriod(replies.Timestamp(), banner.Start, banner.End, PeriodEnd::InsideOrNone)) {
            co_return co_await banner.File().Load();
        }
    }
    co_return nullptr;
}

FeverContent FeverTexts(EventFamily family, const Fever& fever, CharaMessageType type, int64_t now) {
    FeverContent content;
    content.feverMessage = fever.fever_text;
    // The remaining time is worked out once, when the content is built: an end at 10000 and a now
    // of 2800 give 7200 seconds. The key takes the family's prefix, so the scenario event and the
    // collect event each have their own format.
    content.limitText = Formatter::FormatRemainingTime(
        RowOf(family).Key("PROMOTE_FEVER_MODAL_REMAINING_TIME_FORMAT"), fever.ended_at - now);
    size_t line = static_cast<size_t>(type);
    if (family == EventFamily::Scenario) {
        content.title = Localize("SCENARIO_EVENT_PROMOTE_FEVER_MODAL_TITLE");
        content.charaMessage = Localize(scenarioMessages[line], fever.fever_grant_parameter);
    } else if (fever.type == FeverType::Story) {
        content.title = Localize("COLLECT_EVENT_PROMOTE_FEVER_MODAL_TITLE_STORY");
        // The coefficient is a float but the text gets a whole number. In the default rounding
        // mode halves go to the even neighbour, so 1.5 and 2.5 both become 2.
        content.charaMessage = Localize(storyMessages[line], std::llrint(fever.coefficient_story));
    } else if (fever.type == FeverType::Minigame) {
        content.title = Localize("COLLECT_EVENT_PROMOTE_FEVER_MODAL_TITLE_MINIGAME");
        content.charaMessage = Localize(minigameMessages[line], std::llrint(fever.coefficient_minigame));
    }
    return content;
}

// A collect event's fever for everybody advertises the event's sale; all others lead into their event.
Routine<FeverContent> PrepareFever(EventFamily family, Fever fever, CharaMessageType type, int64_t now) {
    FeverContent content = FeverTexts(family, fever, type, now);
    std::string code = fever.event_cd;
    // The home family decides which event screen opens and which home banner fits. The lookup of
    // the event further down stays with the given family, because that is the list NeedEvents has
    // loaded.
    EventFamily home = HomeFamilyOf(family, code);
    bool isCollect = family != EventFamily::Scenario;
    if (isCollect && !fever.is_user_fever) {
        content.note = Localize("EVENT_PROMOTE_FEVER_MODAL_TO_SHOP");
        // The code is captured by copy, since the click comes after this routine has ended and its
        // locals are gone.
        content.onClickBanner = [code](Component&) { return OpenSale(code); };
    } else {
        content.note = Localize("EVENT_PROMOTE_FEVER_MODAL_TO_EVENT");
        content.onClickBanner = [home, code](Component& caller) { return Enter(home, code, caller); };
    }

    EventFiles files(EventManager::Find(family, code).Get());
    // The sprites below come out of these packages, so all of them must be on the device before
    // the first LoadSprite.
    co_await PackageSet{PackageTextureChara, PackageTextureBanner, files.Package()}.Need();
    content.face = co_await PackageTextureChara.LoadSprite(announcerFace);
    // A collect fever of the player's own leads into the event and so borrows the banner that does
    // the same on the home screen. The others use a picture from the event's own package.
    if (isCollect && fever.is_user_fever)
        content.banner = co_await LoadHomeBanner(home, code);
    else
        content.banner = co_await files.LoadSprite("common/fever_appiel.png");
    // The note says where the banner leads, so it goes when there is no banner to tap.
    if (!content.banner) content.note.clear();
    co_return content;
}

}  // namespace

Routine<> AnnounceFevers(EventFamily family, UserStatus status) {
    InputPause pause;
    co_await NeedEvents(family);
    // The constructor already looks up the events and gathers the running fevers, so it must come
    // after NeedEvents.
    FeverUtility::CheckFeverService fevers(family, status);
    // Check is called once and returns a list of its own, so the saves inside the loop do not
    // change which fevers are still to come.
    for (const Fever& fever : fevers.Check()) {
        auto type = fever.is_user_fever ? CharaMessageType::User : CharaMessageType::All;
        FeverContent content = co_await PrepareFever(family, fever, type, status.Timestamp);
        // It is saved after the content is ready, so a failed load does not count as an
        // announcement, and before Ask, because a player who follows the banner does not come back
        // here.
        fevers.SaveShowModalLog(fever);
        co_await Ask<PromoteFeverModal>(content);
    }
}

Routine<> AnnounceItemFever(EventFamily family, std::string eventCode, std::string feverCode, int64_t endedAt,
                            int64_t now) {
    InputPause pause;
    // Fevers of vote events are read from the collect list, the only one that NeedEvents loads for
    // them.
    if (family == EventFamily::Elect) family = EventFamily::Collect;
    co_await NeedEvents(family);
    // The result is empty when either the event or the fever code is missing from the masters, and
    // then there is nothing to show.
    auto fever = EventManager::Find(family, eventCode).FlatMap([&](const EventRecord& event) {
        return event.PrivateFever(feverCode, now, endedAt);
    });
    if (!fever) co_return;
    FeverContent content = co_await PrepareFever(family, *fever, CharaMessageType::ItemUse, now);
    co_await Ask<PromoteFeverModal>(content);
}

Routine<> ShowAppeals(EventFamily family, Json appealGet) {
    for (const Json& row : appealGet["appeal_list"].Elements()) {
        const AppealData appeal = row.As<AppealData>().GetOrElse(AppealData());
        // The pause belongs to one turn of the loop, so it is renewed for each appeal.
        InputPause pause;
        co_await NeedEvents(family);
        const std::string& code = appeal.event_cd;
        auto event = EventManager::Find(family, code);
        // An appeal for an event that the list lacks is passed over without being reported as
        // shown.
        if (!event) continue;
        EventFiles files(*event);
        co_await PackageSet{files.Package()}.Need();
        PromoteModal::Content content{.headerText = appeal.modal_title,
                                      .picture = co_await files.LoadSprite("common/share.png"),
                                      .family = HomeFamilyOf(family, code),
                                      .eventCode = code};
        // The server is told before the pop-up opens, because a player who follows it into the
        // event never returns to this line. If the call fails, the pop-up is not shown.
        if (!co_await Call(User(RowOf(family).appealSaveAction, {{"event_cd", code}}))) co_await EndRoutine();
        co_await Ask<PromoteModal>(content);
    }
}

}  // namespace rosarium::EventPromotion
