/*
 * Walks the node tree for each camera, with one visitor that writes draw lists and another that
 * collects what lies under a point. Both share the rules for canvases, clipping and depth, so hits
 * come in drawing order and are reversed for taps. Once a frame, canvases are fitted and layouts
 * arranged; then, if something has changed, each screen camera is recorded anew and compared with
 * what it showed before, so that only the differing parts are drawn.
 */
#include "engine/view/Stage.h"

#include <algorithm>
#include <ranges>

#include "engine/view/Label.h"

namespace engine {
namespace {

// Draws what is walked over.
struct Drawing {
    Painter painter;

    bool Admits(Node&) { return true; }
    void Show(Node& node) {
        MeasureLetters(node);
        for (Visual* visual : node.Visuals()) {
            if (visual->IsActive()) visual->Draw(painter);
        }
    }
    void AfterChildren(Node& node) {
        // Undone in reverse, since the wrapper applied last must be taken off first.
        for (Visual* visual : std::views::reverse(node.Wrappers())) {
            if (visual->IsActive()) visual->AfterChildren(painter);
        }
    }
    // Clips and fades alone: of a node that the camera does not see, or for what is drawn apart from its
    // parents.
    void Wrap(Node& node) {
        MeasureLetters(node);
        for (Visual* visual : node.Wrappers()) {
            if (visual->IsActive()) visual->Draw(painter);
        }
    }
    // The value set at a canvas stays for the nodes walked after it, until the next canvas. Wrap
    // needs it too, as a canvas node out of view can have children in view.
    void MeasureLetters(Node& node) {
        if (node.GetCanvas()) painter.screen.letters = painter.screen.pixels * node.World().d;
    }
};

// Collects what lies under a point.
struct Hitting {
    Vector2 point;
    Camera& camera;
    std::vector<Stage::Hit>& hits;

    // One active wrapper that refuses the point shuts out the node with everything below it,
    // because the walk then skips the whole branch.
    bool Admits(Node& node) {
        return std::ranges::all_of(node.Wrappers(),
                                   [&](Visual* v) { return !v->IsActive() || v->Admits(point); });
    }
    void Show(Node& node) {
        for (Visual* visual : node.Visuals()) {
            Graphic* graphic = visual->AsGraphic();
            if (graphic && graphic->IsActive() && graphic->TakesTaps() && graphic->Covers(point)) {
                hits.push_back({graphic, &camera, point});
            }
        }
    }
    void AfterChildren(Node&) {}
    void Wrap(Node&) {}
};

View ViewOf(Camera& camera) {
    return {.world = camera.Seen(), .target = camera.Target(), .clear = camera.Background()};
}

// All pixels that this part of the world touches.
Rect PixelsOf(Camera& camera, Rect part) {
    if (part.Empty()) return {};
    Vector2 corner = camera.ToScreen({part.x, part.y}), end = camera.ToScreen({part.Right(), part.Top()});
    // Rounds outwards, so that pixels touched only in part are included: from 10.2 to 20.1 gives
    // 10 to 21, a width of 11.
    float left = std::floor(corner.x), bottom = std::floor(corner.y);
    return {left, bottom, std::ceil(end.x) - left, std::ceil(end.y) - bottom};
}

}  // namespace

Stage::Stage() {
    Game::Current().At(Game::Phase::Draw, [this] { DrawFrame(); });
}

// Made late, since cameras report to the stage, which must stand by then.
Camera& Stage::ScreenCamera() {
    if (!_screenCamera) {
        _screenCamera = Game::Current().LastingRoot().AddChild("ScreenCamera").Add<Camera>();
        _screenCamera->SetBackground(Color::Hex(0x000000));
    }
    return *_screenCamera;
}

// Forgetting the shown views and marking a change makes the next frame start afresh. The size
// comes last, so listeners to onResized already find the new display and renderer.
void Stage::SetDisplay(Display* display) {
    _display = display;
    _renderer = display ? std::make_unique<Renderer>(*display) : nullptr;
    Game::Current().MarkChanged();
    _shown.clear();
    if (display) SetScreenSize({float(display->Width()), float(display->Height())});
}

void Stage::SetUnseen(bool isUnseen) {
    _isUnseen = isUnseen;
    Game::Current().MarkChanged();
    _shown.clear();
}

void Stage::SetScreenSize(Vector2 pixels) {
    if (pixels == _screenSize) return;
    _screenSize = pixels;
    Game::Current().MarkChanged();
    // Canvases are fitted before the signal, so listeners see them in their new shape.
    FitCanvases();
    onResized();
}

void Stage::Add(Camera& camera) {
    if (std::ranges::find(_cameras, &camera) == _cameras.end()) _cameras.push_back(camera);
}

std::vector<Camera*> Stage::CamerasInOrder() {
    std::erase_if(_cameras, [](auto& camera) { return !camera; });
    std::vector<Camera*> cameras;
    for (auto& camera : _cameras) {
        if (camera->IsActive()) cameras.push_back(camera.Get());
    }
    // Pictures that others may show come first.
    std::ranges::stable_sort(cameras, [](Camera* a, Camera* b) {
        // False sorts before true, so a camera with a target and depth 5 still precedes a screen
        // camera of depth -1. Equal depths keep the order in which the cameras were added.
        return std::pair(!a->Target(), a->Depth()) < std::pair(!b->Target(), b->Depth());
    });
    return cameras;
}

void Stage::FitCanvases() {
    std::erase_if(_canvases, [](auto& canvas) { return !canvas; });
    for (auto& canvas : _canvases) canvas->Fit();
}

template <class Visitor>
void Stage::Walk(Camera& camera, Visitor& visitor) {
    for (Node* root : Game::Current().Roots()) WalkBelow(*root, camera, Within::NoCanvas, visitor);
}

// Most nodes have no children, and cost no call here.
template <class Visitor>
void Stage::WalkBelow(Node& parent, Camera& camera, Within parentWithin, Visitor& visitor) {
    for (auto& child : parent.Children()) {
        Node& node = *child;
        if (!node.IsActiveInTree()) continue;
        Within within = parentWithin;
        // A canvas decides for its whole branch, until a canvas further down decides anew.
        if (Canvas* canvas = node.GetCanvas()) {
            within = &canvas->GetCamera() == &camera ? Within::OwnCanvas : Within::OtherCanvas;
        }
        // What belongs to no canvas is for the cameras that a scene has set up.
        bool seen =
            within == Within::OwnCanvas || (within == Within::NoCanvas && &camera != _screenCamera.Get());
        if (seen) {
            // Without an area the node's branch cannot be seen or hit, so it is skipped. A node
            // that is not for this camera is still walked through, since a canvas below it may be.
            if (node.World().Determinant() == 0 || !visitor.Admits(node)) continue;
            // A node out of view still applies its clips and fades, because its children may stand
            // in view.
            camera.Shows(node) ? visitor.Show(node) : visitor.Wrap(node);
        }
        if (seen && node.SortsByDepth()) {
            WalkByDepth(node, camera, visitor);
        } else if (!node.Children().empty()) {
            WalkBelow(node, camera, within, visitor);
        }
        // Follows each Show and Wrap above, so what a visitor sets up for a branch is put back
        // before the next sibling.
        if (seen) visitor.AfterChildren(node);
    }
}

// Draws the nodes below top from the greatest depth to the least, ignoring their nesting. As a
// node is then torn from its parents, their wrappers are applied anew around it. Those of top
// itself are left to WalkBelow, which has them open during this call.
template <class Visitor>
[[gnu::noinline]] void Stage::WalkByDepth(Node& top, Camera& camera, Visitor& visitor) {
    std::vector<Node*> nodes, above;
    auto collect = [&](auto& self, Node& parent) -> void {
        for (auto& child : parent.Children()) {
            if (!child->IsActiveInTree() || child->World().Determinant() == 0) continue;
            if (!visitor.Admits(*child)) continue;
            // A node out of view is left out, but its children are still looked at.
            if (camera.Shows(*child)) nodes.push_back(child.get());
            self(self, *child);
        }
    };
    collect(collect, top);
    std::ranges::stable_sort(nodes, [](Node* a, Node* b) { return a->WorldDepth() > b->WorldDepth(); });
    for (Node* node : nodes) {
        above.clear();
        for (Node* parent = node->Parent(); parent != &top; parent = parent->Parent())
            above.push_back(parent);
        // With A below top, B in A and the node in B, the list is B, A. Read backwards it wraps A,
        // then B; read forwards it closes B, then A.
        for (auto parent = above.rbegin(); parent != above.rend(); ++parent) visitor.Wrap(**parent);
        visitor.Show(*node);
        visitor.AfterChildren(*node);
        for (Node* parent : above) visitor.AfterChildren(*parent);
    }
}

std::vector<Stage::Hit> Stage::Under(Vector2 screen, uint32_t layers) {
    std::vector<Hit> hits;
    for (Camera* camera : CamerasInOrder()) {
        if (!camera->Target()) Under(*camera, camera->ToWorld(screen), layers, hits);
    }
    std::ranges::reverse(hits);
    return hits;
}

// Appends in drawing order, topmost last; the other overload reverses the list once all cameras
// are through.
void Stage::Under(Camera& camera, Vector2 world, uint32_t layers, std::vector<Hit>& hits) {
    std::vector<Hit> found;
    Hitting hitting{world, camera, found};
    Walk(camera, hitting);
    for (Hit& hit : found) {
        // Bit n of the mask stands for layer n: a mask of 4 lets only layer 2 pass.
        if (layers >> hit.graphic->GetNode().Layer() & 1) hits.push_back(hit);
    }
}

void Stage::Record(Camera& camera, DrawList& list) {
    list.Clear();
    Rect seen = camera.Seen();
    // Pixels per world unit, taken from the height and used for both axes: 1334 pixels over a view
    // 667 high give 2.
    float pixels = camera.PixelSize().y / seen.height;
    Drawing drawing{{list, {{seen.x, seen.y}, pixels, pixels}}};
    Walk(camera, drawing);
}

void Stage::Draw(Camera& camera) {
    if (!GetRenderer()) return;
    // Drawing straight to the screen makes the noted views outdated, so the next frame must not
    // compare with them.
    if (!camera.Target()) _shown.clear();
    Record(camera, _list);
    _renderer->Draw(_list, ViewOf(camera));
}

void Stage::DrawFrame() {
    FitCanvases();
    Game::Current().ArrangeNow();
    // The order of these tests matters. A put-off frame returns before the change is taken, so the
    // change waits for the next one. Without a renderer the change is taken all the same, which is
    // why SetDisplay and SetUnseen mark a new one.
    if (std::exchange(_isPutOff, false) || !Game::Current().TakeChanged() || !GetRenderer()) return;
    _renderer->BeginFrame();
    Game::Current().Keep<Texts>().painter.BeginFrame();
    // Where nothing looks different, the window may have lost its picture: then all is drawn.
    _renderer->ChangeOnly(ReplaceShown());
    for (const ShownView& view : _shown) view.Draw(*_renderer);
    _renderer->EndFrame();
    ++_drawnFrames;
}

// Draws what others may show, and notes what the screen shall show. Gives the parts of it that change.
std::vector<Rect> Stage::ReplaceShown() {
    std::vector<Rect> changed;
    size_t views = 0;
    for (Camera* camera : CamerasInOrder()) {
        if (camera->Target()) {
            Draw(*camera);
            continue;
        }
        if (views == _shown.size()) _shown.emplace_back();
        Record(*camera, _list);
        View view = ViewOf(*camera);
        // The last frame must not show through, but a scene's cameras may lie below the screen's own.
        if (views == 0 && !view.clear) view.clear = Color::Hex(0x000000);
        // The screen's own camera clears only when it is the first; otherwise it would wipe out
        // the scene below it.
        if (views > 0 && camera == _screenCamera.Get()) view.clear.reset();
        for (Rect part : _shown[views++].Replace(_list, view)) AddPart(changed, PixelsOf(*camera, part));
    }
    // If fewer cameras draw than before, what the missing ones left behind can be anywhere, so the
    // whole screen counts as changed.
    if (views == _shown.size()) return changed;
    _shown.resize(views);
    return {{0, 0, _screenSize.x, _screenSize.y}};
}

}  // namespace engine
