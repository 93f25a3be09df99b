/*
 * Puts a package's sprite into an image once it has been loaded, with at most one load under way.
 */
#include "assets/packages/Picture.h"

#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(Picture);

void Picture::Show(const PackageDataRequest& package, std::string path) {
    Clear();
    _loading = StartRoutine(Load(package.LoadSprite(std::move(path))));
}

void Picture::Clear() {
    // Stopped first, so that an older load cannot fill the place again.
    _loading.Stop();
    SetSprite(nullptr);
}

Routine<> Picture::Load(Routine<SpriteRef> loading) { SetSprite(co_await std::move(loading)); }

}  // namespace rosarium
