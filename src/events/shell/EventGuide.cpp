/*
 * Shows an event's guide in a dialog and reports whether there was one to show. ShowEventGuide
 * picks the path by family: the scenario event goes through a stored list of read marks, so a kind
 * that was shown once is skipped, while the other families are not checked against that list. The
 * event's package is awaited before either helper loads a guide or its pictures.
 */
#include "events/shell/EventGuide.h"

#include "assets/packages/PackageSet.h"
#include "core/store/UserConfig.h"
#include "events/shell/GuideModals.h"
#include "events/state/EventFiles.h"
#include "events/state/ItemEvent.h"
#include "ui/Ask.h"
#include "ui/InputPause.h"

namespace rosarium {
namespace {

// By GuideKind.
constexpr const char* guideKeys[] = {"top",       "minigame",       "lovemission", "friend",
                                     "secretend", "change_partner", "mypage",      "touch_game"};

// The marks of the guides that were read are stored as one text: ",E01:0,E01:1".
namespace ScenarioEventGuideStorage {

std::string CreateGuideString(const EventRecord& event, GuideKind kind) {
    return fmt::format(",{}:{}", event.event_cd, static_cast<int>(kind));
}

bool IsReaded(const EventRecord& event, GuideKind kind) {
    // The added commas make the search match whole marks. With ",E01:0,E01:1" stored, the text
    // becomes ",,E01:0,E01:1," and ",E01:1," is found in it, whereas a stored "E01:10" does not
    // pass for "E01:1".
    std::string read = "," + UserConfig::ScenarioEventGuideStatus.Get() + ",";
    return read.find(CreateGuideString(event, kind) + ",") != std::string::npos;
}

// Appends without looking for a duplicate; ShowEventGuide has already turned back for a kind that
// is marked.
void Save(const EventRecord& event, GuideKind kind) {
    UserConfig::ScenarioEventGuideStatus.Set(UserConfig::ScenarioEventGuideStatus.Get() +
                                             CreateGuideString(event, kind));
}

}  // namespace ScenarioEventGuideStorage

Routine<bool> ShowPictureGuide(EventFiles files, GuideKind kind) {
    Option<Guide> guide = co_await files.LoadGuide(guideKeys[static_cast<size_t>(kind)]);
    if (!guide) co_return false;
    EventGuideModal::Content content{.title = guide->Title, .pages = {}};
    for (const Guide::SequenceData& page : guide->SequenceDataList) {
        content.pages.push_back(co_await files.LoadSprite("common/guides/" + page.image_name + ".png"));
    }
    co_await Ask<EventGuideModal>(content);
    co_return true;
}

Routine<bool> ShowPartnerGuide(EventFiles files, std::string itemName) {
    Option<ChangedPartnerGuide> guide = co_await files.LoadChangedPartnerGuide();
    if (!guide) co_return false;
    const std::string folder = "common/changed_partner_guide/";
    SpriteRef face = co_await files.LoadSprite(folder + guide->CharaThumbnail + ".png");
    SpriteRef item = co_await files.LoadSprite(folder + guide->ItemThumbnail + ".png");
    co_await Ask<ChangedPartnerGuideModal>(ChangedPartnerGuideModal::Content{*guide, itemName, face, item});
    co_return true;
}

}  // namespace

Routine<bool> ShowEventGuide(std::shared_ptr<const EventRecord> event, GuideKind kind) {
    bool isScenario = event->family == EventFamily::Scenario;
    if (isScenario && ScenarioEventGuideStorage::IsReaded(*event, kind)) co_return false;

    InputPause pause;
    EventFiles files(*event);
    co_await PackageSet{files.Package()}.Need();
    if (!isScenario && kind == GuideKind::Mypage) {
        bool hadPictures = event->family == EventFamily::Elect && co_await ShowPictureGuide(files, kind);
        // The cast relies on the condition above, which keeps the scenario event out of this
        // branch.
        std::string itemName = static_cast<const ItemEvent&>(*event).collect_item_name;
        // The partner guide is the left operand so that it is shown even after pictures; the other
        // way round, a true hadPictures would skip it.
        co_return co_await ShowPartnerGuide(files, itemName) || hadPictures;
    }
    if (!co_await ShowPictureGuide(files, kind)) co_return false;
    // Marked only once the guide has been closed. A guide that could not be loaded has returned
    // false before this, stays unmarked and is tried again next time.
    if (isScenario) ScenarioEventGuideStorage::Save(*event, kind);
    co_return true;
}

}  // namespace rosarium
