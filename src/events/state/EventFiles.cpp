/*
 * Finds and loads an event's files in its family's package. Each relative path gets the event's
 * code in front, and the package does the loading. For the style and the guides, a coroutine
 * awaits the JSON and turns it into a record or none.
 */
#include "events/state/EventFiles.h"

#include <fmt/format.h>

#include "assets/packages/AssetPack.h"
#include "assets/packages/Packages.h"
#include "events/state/FamilyRow.h"

namespace rosarium {
namespace {

// These hold all that they need, so that they may outlive the EventFiles that began them.
Routine<Option<EventStyle>> ReadStyle(Routine<Json> loading) {
    Json file = co_await std::move(loading);
    // Anything but an object, such as a failed load that gives no object, counts as no style.
    if (!file.IsObject()) co_return {};
    co_return EventStyle(file);
}

Routine<Option<Guide>> ReadGuide(Routine<Json> loading, std::string key) {
    Json file = co_await std::move(loading);
    co_return file["guides"][key].As<Guide>().Filter(
        [](const Guide& guide) { return !guide.SequenceDataList.empty(); });
}

Routine<Option<ChangedPartnerGuide>> ReadPartnerGuide(Routine<Json> loading) {
    Json file = co_await std::move(loading);
    if (!file.IsObject()) co_return {};
    // A file without this section gives a default guide; none is left for a file that is no
    // object.
    co_return file["changed_partner_guide"].As<ChangedPartnerGuide>().GetOrElse(ChangedPartnerGuide());
}

}  // namespace

EventFiles::EventFiles(const EventRecord& event)
    : _package(&RowOf(event.family).package), _eventCode(event.event_cd) {}

std::string EventFiles::Path(std::string_view relative) const {
    // For the code "ev01", "common/logo.png" becomes "/ev01/common/logo.png".
    return fmt::format("/{}/{}", _eventCode, relative);
}

void EventFiles::Show(Picture& picture, std::string_view relative) const {
    picture.Show(*_package, Path(relative));
}

Routine<SpriteRef> EventFiles::LoadSprite(std::string_view relative) const {
    return _package->LoadSprite(Path(relative));
}

Routine<Json> EventFiles::LoadJson(std::string_view relative) const {
    return _package->LoadJsonAsDictionary(Path(relative));
}

Routine<Option<EventStyle>> EventFiles::LoadStyle() const { return ReadStyle(LoadJson("common/style.json")); }

Routine<Option<Guide>> EventFiles::LoadGuide(std::string key) const {
    // The key is moved into the coroutine, which uses it only after the file has arrived.
    return ReadGuide(LoadJson("common/guides/meta.json"), std::move(key));
}

Routine<Option<ChangedPartnerGuide>> EventFiles::LoadChangedPartnerGuide() const {
    return ReadPartnerGuide(LoadJson("common/changed_partner_guide/meta.json"));
}

}  // namespace rosarium
