#pragma once

#include <string>

#include "assets/packages/PackageDataRequest.h"
#include "engine/scene/Object.h"
#include "engine/view/Graphic.h"

namespace rosarium {

// Where a picture lies.
struct PictureFile {
    PackageDataRequest package;
    std::string path;

    Routine<SpriteRef> Load() const { return package.LoadSprite(path); }
};

// An image whose picture lies in a package:
//
//     _thumbnail->Show(PackageTextureItem, "thumbnail/" + item.item_cd + ".png");
//
// The place is empty until the picture is here, and stays so when there is none. Only the newest call counts.
class Picture : public Image {
  public:
    static void Describe(Description& d) { Image::Describe(d); }

    void Show(const PackageDataRequest& package, std::string path);
    void Show(const PictureFile& file) { Show(file.package, file.path); }
    // To wait for: the last call's loading. It always ends, also when the picture is missing or nobody wants
    // it any more.
    const RoutineHandle& Loading() const { return _loading; }
    void Clear();

  private:
    Routine<> Load(Routine<SpriteRef> loading);

    RoutineHandle _loading;
};

}  // namespace rosarium
