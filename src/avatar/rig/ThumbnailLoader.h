#pragma once

#include <map>
#include <string>

#include "engine/layout/Reading.h"
#include "engine/view/Graphic.h"
#include "foundations/Using.h"

namespace rosarium {

// A player's face, as she last saved it: a square of 360 pixels, or of 180 for lists.
//
//     PlayerThumbnail { id: _avatar  size: 140 140  thumbnailType: large }      // small unless it says so
//
//     _avatar->Show(friendSearchCode);
//
// It is empty until the picture is here, and a silhouette when there is none. Only the newest call counts.
class PlayerThumbnail : public Image {
  public:
    enum class ThumbnailType { Small, Large };

    PlayerThumbnail() { SetShape(Shape::Covering); }
    static void Describe(Description& d);

    // To wait for; it always ends.
    RoutineHandle Show(const std::string& friendSearchCode);
    static std::string MakeURL(const std::string& friendSearchCode, ThumbnailType type);

  private:
    Routine<> Load(std::string url);

    ThumbnailType _thumbnailType = ThumbnailType::Small;
    RoutineHandle _loading;
};

// Fetches each picture once for all thumbnails of a screen or a dialog; the first of them adds it there.
class ThumbnailLoader : public Component {
  public:
    static ThumbnailLoader& Of(Node& node);
    // None when it could not be had, also the next time.
    Routine<SpriteRef> LoadSprite(std::string url);

  private:
    struct Fetched {
        RoutineHandle download;
        SpriteRef picture;
    };
    Routine<> Download(std::string url);

    std::map<std::string, Fetched> _memoryCache;
};

}  // namespace rosarium

template <>
struct engine::Words<rosarium::PlayerThumbnail::ThumbnailType> {
    using Type = rosarium::PlayerThumbnail::ThumbnailType;
    static constexpr std::pair<std::string_view, Type> all[] = {{"small", Type::Small},
                                                                {"large", Type::Large}};
};
