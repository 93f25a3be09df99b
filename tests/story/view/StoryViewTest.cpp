#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/Files.h"
#include "engine/view/SpriteFile.h"
#include "story/driver/ImagePosition.h"
#include "story/view/CharacterImage2D.h"
#include "story/view/RawImage2D.h"
#include "story/view/StoryView.h"
#include "tests/Play.h"

namespace rosarium {
namespace {

namespace fs = std::filesystem;

const fs::path program = fs::read_symlink("/proc/self/exe").parent_path();

std::shared_ptr<Texture> ReadTexture(const fs::path& file) {
    std::string bytes = ReadFile(file).value();
    return Texture::Create(DecodePicture(bytes).pixels);
}

struct StoryScreen : Play {
    explicit StoryScreen(Vector2 shape = phone) : Play(shape) {
        layouts.AddFolder(program / "content/layouts");
        view = Show("StoryView {}").Get<StoryView>();
    }

    struct Ready : IImageLoader {
        explicit Ready(std::function<INovelImage*(Node&)> place) : place(std::move(place)) {}
        bool IsLoading() const override { return false; }
        INovelImage* Place(Node& parent) override { return place(parent); }
        std::function<INovelImage*(Node&)> place;
    };

    void Background(const std::string& name) {
        Ready loader([&](Node& parent) {
            return &RawImage2D::Make(parent, name, ReadTexture(program / "content/backgrounds" / name), 1334);
        });
        Put("bg", loader, ImagePosition::Origin);
    }
    void Character(const std::string& layer, const std::string& name) {
        fs::path folder = program / "localgame/figures" / name;
        auto sprites = std::make_shared<SpriteFile>(folder / "sprites.txt");
        auto figure = layouts.Read(ReadFile(folder / (name + ".ui")).value(), name,
                                   [sprites](std::string_view sprite) { return sprites->Find(sprite); });
        Ready loader([&](Node& parent) {
            auto& character = figure->Make<CharacterImage2D>(parent);
            character.GetNode().SetName(name);
            return &character;
        });
        Put(layer, loader, ImagePosition::Origin);
    }
    void Put(const std::string& name, IImageLoader& loader, ImagePosition position) {
        auto* layer = view->Layers().Find<IImageLayer>(name);
        layer->SetImage(loader);
        layer->SetPosition(position.GetRealPosition(view->Layers().MasterLayer().Rect(),
                                                    layer->Origin().Flat(), layer->Rect()));
        layer->Show();
    }

    Ref<StoryView> view;
};

// Heads stay on the screen and feet below it, whatever its shape; two characters don't hide each other's
// faces.
TEST(StoryView, PlacesCharactersOnEveryScreen) {
    for (auto& [name, shape] : {std::pair("phone", Play::phone), std::pair("tall", Play::tallPhone),
                                std::pair("tablet", Play::tablet)}) {
        SCOPED_TRACE(name);
        StoryScreen screen(shape);
        screen.Background("palace_garden_moonlight.jpg");
        screen.Character("left", "2_yorin_court_front");
        screen.Character("right", "4_eito_court_front");
        screen.Frame(2);
        screen.Picture(std::string("story-") + name);

        Camera& camera = screen.stage.ScreenCamera();
        auto corner = [&](const char* layer, const char* part, int index) {
            auto* image =
                dynamic_cast<Component*>(screen.view->Layers().Find<IImageLayer>(layer)->GetImage());
            return camera.ToScreen(image->GetNode().Find(part)->WorldCorners()[index]);
        };
        for (const char* layer : {"left", "right"}) {
            EXPECT_LT(corner(layer, "_body", 0).y, 0);
            EXPECT_LT(corner(layer, "_body", 1).y, shape.y * 0.95f);
            EXPECT_GT(corner(layer, "_body", 1).y, shape.y * 0.75f);
            EXPECT_GT(corner(layer, "_face", 0).x, 0);
            EXPECT_LT(corner(layer, "_face", 2).x, shape.x);
        }
        EXPECT_LT(corner("left", "_face", 2).x, corner("right", "_face", 0).x);
    }
}

}  // namespace
}  // namespace rosarium
