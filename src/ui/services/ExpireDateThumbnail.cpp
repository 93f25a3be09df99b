/*
 * Puts a strip with the end date on an item's thumbnail. Compose with an item code clears the
 * node, waits for the shared load of the item master, looks up the end and hands it to the other
 * Compose, which makes the strip and calls Init. While a strip lives, its Update fits the text to
 * its height.
 */
#include "ui/services/ExpireDateThumbnail.h"

#include "core/net/Masters.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"

namespace rosarium {
namespace {

constexpr float textPart = 0.42f;  // of the strip's height

// All that this floor knows of an item.
struct ItemExpiry {
    static constexpr auto action = "item/mst";

    std::string item_cd;
    // A row without an end keeps 0, for which no strip is made.
    int64_t use_end = 0;

    const std::string& Code() const { return item_cd; }
    void Read(Fields& fields) { fields.Optional(NAMED(item_cd, use_end)); }
};

struct ExpiryDates {
    RoutineHandle loading;

    static Routine<> Load() { co_await Masters::Load<ItemExpiry>(); }
};

}  // namespace

REGISTER_COMPONENT(ExpireDateThumbnail);

void ExpireDateThumbnail::Describe(Description& d) { d.Has(MEMBERS(ExpireDateThumbnail, _text)); }

void ExpireDateThumbnail::Init(int64_t useEndedAt) {
    _text->SetText(UnixTime::LocalizeEnd("EXPIRE_DATE_THUMBNAIL_DATE_FORMAT", useEndedAt));
    Update();
}

void ExpireDateThumbnail::Update() {
    float size = GetNode().Size().y * textPart;
    TextStyle style = _text->Style();
    // The stored size is this same product, so the exact comparison holds and the style is set
    // just when the height changes. A strip 50 high gets text of 21.
    if (style.size == size) return;
    style.size = size;
    _text->SetStyle(style);
}

// One load serves all thumbnails that wait, and belongs to none of them.
Routine<> ExpireDateThumbnailFactory::CacheMaster() {
    Game& game = Game::Current();
    ExpiryDates& dates = game.Keep<ExpiryDates>();
    // A running load is joined; after one has ended, the next call starts another.
    if (!dates.loading.IsRunning())
        dates.loading = game.AllRoutines().Start(game.LastingRoot(), dates.Load());
    co_await dates.loading;
}

Routine<> ExpireDateThumbnailFactory::Compose(std::string itemCd, Ref<Node> target) {
    RemoveExistingThumbnail(*target);
    co_await CacheMaster();
    // The node can go during the wait, and the Ref is then empty.
    if (!target) co_return;
    // A thumbnail that shows another item by now has begun anew meanwhile.
    RemoveExistingThumbnail(*target);
    Compose(Masters::Row<ItemExpiry>(itemCd).use_end, *target);
}

void ExpireDateThumbnailFactory::Compose(int64_t useEndedAt, Node& target) {
    if (useEndedAt <= 0) return;
    Game::Current().Keep<Layouts>().Make<ExpireDateThumbnail>("ExpireDateThumbnail", target).Init(useEndedAt);
}

void ExpireDateThumbnailFactory::RemoveExistingThumbnail(Node& target) {
    for (ExpireDateThumbnail* strip : target.GetAllBelow<ExpireDateThumbnail>(true)) {
        // Direct children only: a thumbnail nested deeper in the target keeps its own strip.
        if (strip->GetNode().Parent() == &target) strip->GetNode().Destroy();
    }
}

}  // namespace rosarium
