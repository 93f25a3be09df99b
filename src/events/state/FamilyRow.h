#pragma once

#include "assets/packages/PackageDataRequest.h"
#include "events/state/EventFamily.h"

namespace rosarium {

// The names that differ between the three families of events, where what is done with them does not.
struct FamilyRow {
    const PackageDataRequest& package;  // with a folder for each event
    const char* mypageAction;           // of ActionRunner
    const char* mypageScene;
    const char* bonusListScene;
    const char* historyScene;
    const char* rankingScene;
    const char* helpFolder;  // on the web-page site
    const char* helpBgm;     // the scene under which the event lists that page's music
    const char* bannerAction;
    const char* appealSaveAction;
    const char* textPrefix;  // of the keys that each family has a text of its own for

    // "FEVER_SCHEDULE_RANGE_FORMAT" is "COLLECT_EVENT_FEVER_SCHEDULE_RANGE_FORMAT" in the collect event.
    std::string Key(const char* rest) const { return std::string(textPrefix) + rest; }
};

const FamilyRow& RowOf(EventFamily family);

}  // namespace rosarium
