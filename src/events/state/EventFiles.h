#pragma once

#include <string>
#include <string_view>

#include "assets/packages/Picture.h"
#include "engine/layout/Template.h"
#include "events/state/EventRecord.h"
#include "events/state/EventStyle.h"
#include "events/state/Guide.h"

namespace rosarium {

// The pictures and small files that an event brings along, in its own folder of its family's package. The
// package has to be loaded; what is missing reads as none. It is every family's AssetsLoader.
//
//     EventFiles(event).Show(*_logo, "common/logo.png");
//     Option<EventStyle> style = co_await EventFiles(event).LoadStyle();
class EventFiles {
  public:
    explicit EventFiles(const EventRecord& event);

    const PackageDataRequest& Package() const { return *_package; }
    std::string Path(std::string_view relative) const;

    PictureFile File(std::string_view relative) const { return {*_package, Path(relative)}; }
    // A partner's face, by the code of his route or that under which he stands for election.
    PictureFile PartnerSelectThumbnail(const std::string& code) const {
        return File("scenes/partner_select/thumbnails/" + code + ".png");
    }

    void Show(Picture& picture, std::string_view relative) const;
    Routine<SpriteRef> LoadSprite(std::string_view relative) const;
    Routine<Json> LoadJson(std::string_view relative) const;

    Routine<Option<EventStyle>> LoadStyle() const;
    // One without pages is none.
    Routine<Option<Guide>> LoadGuide(std::string key) const;
    Routine<Option<ChangedPartnerGuide>> LoadChangedPartnerGuide() const;
    Routine<Json> LoadSampleAvatarMetaData() const { return LoadJson("common/sample_avatars/meta.json"); }
    Routine<Json> LoadVoteModalMetaData() const { return LoadJson("common/meta.json"); }

  private:
    const PackageDataRequest* _package;
    std::string _eventCode;
};

}  // namespace rosarium
