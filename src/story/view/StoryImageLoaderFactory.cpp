/*
 * Loads story pictures on demand and ahead of time. Create gives out a loader that starts at once;
 * when IsLoading turns false, its Place makes a hidden node, or returns null if nothing was found.
 * Prepare goes through the coming scenes in a routine of its own and uploads their textures. Both
 * ways get characters through LoadCharacter, which keeps the latest packs in _characters.
 */
#include "story/view/StoryImageLoaderFactory.h"

#include <algorithm>

#include "assets/packages/AssetPack.h"
#include "assets/packages/Packages.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/view/Stage.h"
#include "story/view/CharacterImage2D.h"
#include "story/view/RawImage2D.h"

namespace rosarium {

REGISTER_COMPONENT(StoryImageLoaderFactory);

namespace {

// So many characters are kept that nobody may see at the moment: two scenes' worth.
constexpr size_t roomForCharacters = 4;

class ImageLoader : public IImageLoader {
  public:
    explicit ImageLoader(std::string imageName) : _name(std::move(imageName)) {}
    // Load fills in members of the loader, so it ends when the loader is thrown away.
    ~ImageLoader() override { _loading.Stop(); }
    bool IsLoading() const override { return _loading.IsRunning(); }

  protected:
    const std::string _name;
    RoutineHandle _loading;
};

class CharacterImageLoader : public ImageLoader {
  public:
    CharacterImageLoader(StoryImageLoaderFactory& factory, std::string imageName)
        : ImageLoader(std::move(imageName)) {
        _loading = factory.StartRoutine(Load(factory));
    }
    INovelImage* Place(Node& parent) override {
        // Null also while the pack is still loading, so wait for IsLoading to turn false.
        TemplateRef figure = _pack ? _pack->FindTemplate(_name) : nullptr;
        if (!figure) return nullptr;
        Node& node = figure->Make(parent);
        // The image answers Name() from its node, so the node takes the name it was asked for by.
        node.SetName(_name);
        node.SetActive(false);
        if (auto* image = node.Get<CharacterImage2D>()) return image;
        // A template without a CharacterImage2D leaves nothing behind in the parent.
        node.Destroy();
        return nullptr;
    }

  private:
    Routine<> Load(StoryImageLoaderFactory& factory) { _pack = co_await factory.LoadCharacter(_name); }

    std::shared_ptr<AssetPack> _pack;
};

class RawImageLoader : public ImageLoader {
  public:
    RawImageLoader(Component& owner, Package package, std::string imageName, float preferedHeight)
        : ImageLoader(std::move(imageName)), _preferedHeight(preferedHeight) {
        // The package moves into the routine, which goes on after the constructor has returned.
        _loading = owner.StartRoutine(Load(std::move(package)));
    }
    INovelImage* Place(Node& parent) override {
        return _sprite ? &RawImage2D::Make(parent, _name, _sprite, _preferedHeight) : nullptr;
    }

  private:
    Routine<> Load(Package package) { _sprite = co_await package.LoadSprite(_name); }

    float _preferedHeight;
    SpriteRef _sprite;
};

// Once the graphics card has it, its first frame doesn't wait for that.
void Upload(const SpriteRef& picture) {
    Renderer* renderer = Game::Current().Keep<Stage>().GetRenderer();
    if (renderer && picture) renderer->Upload(*picture->texture);
}

void Upload(AssetPack& pack, const std::string& character) {
    TemplateRef figure = pack.FindTemplate(character);
    if (!figure) return;
    // Walks the template itself, so no figure has to be made for it.
    for (Image* image : figure->Root().GetAllBelow<Image>(true)) Upload(image->GetSprite());
}

}  // namespace

std::unique_ptr<IImageLoader> StoryImageLoaderFactory::Create(const std::string& packageName,
                                                              const std::string& imageName,
                                                              float preferedHeight) {
    // The package name chooses the kind of loader; any other name gives null. Only single pictures
    // use preferedHeight, as a character's size comes from his template.
    if (packageName == "chara") return std::make_unique<CharacterImageLoader>(*this, imageName);
    if (packageName == "bg")
        return std::make_unique<RawImageLoader>(*this, NotPackageTextureStoryBg, imageName, preferedHeight);
    if (packageName == "cutin")
        return std::make_unique<RawImageLoader>(*this, PackageTextureStoryCutin, imageName, preferedHeight);
    return nullptr;
}

Routine<std::shared_ptr<AssetPack>> StoryImageLoaderFactory::LoadCharacter(std::string imageName) {
    std::shared_ptr<AssetPack> pack = co_await PackageTemplateStoryChara.LoadAssetPack(imageName);
    if (!pack) co_return nullptr;
    // A pack that is already kept moves to the end instead of standing there twice. From A B C D,
    // asking for B gives A C D B, and then E drops A.
    std::erase(_characters, pack);
    // Dropping gives up only this share: a loader that still holds the pack keeps it alive.
    if (_characters.size() >= roomForCharacters) _characters.erase(_characters.begin());
    _characters.push_back(pack);
    co_return pack;
}

void StoryImageLoaderFactory::Prepare(const StoryTicket& ticket, const StoryScene& present) {
    std::vector<StoryResources> next;
    // The names are gathered before the routine starts, so it needs neither the ticket nor the
    // scene later.
    for (const StoryScene* scene : ScenesAhead(ticket, present)) next.emplace_back().Add(*scene);
    // The older list is given up where it stands; what it has loaded by then stays in _characters.
    _preparing.Stop();
    _preparing = StartRoutine(Prepare(std::move(next)));
}

Routine<> StoryImageLoaderFactory::Prepare(std::vector<StoryResources> next) {
    for (const StoryResources& scene : next) {
        for (const std::string& name : scene.Backgrounds) {
            SpriteRef picture = co_await NotPackageTextureStoryBg.LoadSprite(name);
            Upload(picture);
        }
        for (const std::string& name : scene.Characters) {
            // These take up room in _characters too: with more than four different characters
            // ahead, the first are pushed out again.
            std::shared_ptr<AssetPack> pack = co_await LoadCharacter(name);
            // A character without a pack is passed over, and the rest still gets its turn.
            if (pack) Upload(*pack, name);
        }
        for (const std::string& name : scene.CutIns) {
            SpriteRef picture = co_await PackageTextureStoryCutin.LoadSprite("/cutin/" + name);
            Upload(picture);
        }
    }
}

}  // namespace rosarium
