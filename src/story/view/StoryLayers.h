#pragma once

#include "engine/scene/Tween.h"
#include "engine/view/Camera.h"
#include "engine/view/Graphic.h"
#include "story/driver/LayerManager.h"

// The layers of a story, over the nodes of its StoryView.
namespace rosarium {

// How much of the story the device shows: as high as the screen, and on short ones as wide. There the feet of
// the characters are cut off, not their heads.
class ScalingLayer {
  public:
    explicit ScalingLayer(Canvas& canvas) : _canvas(canvas) { Optimize(); }

    engine::Rect Rect() const;
    void Optimize() { Fit(false); }
    // The whole height, for pictures that are wide enough.
    void Expand() { Fit(true); }
    // After the screen has changed its shape. Tells how far up the ground has gone.
    float Refit();

  private:
    bool GetIsOblong() const;
    void Fit(bool expands);

    Canvas& _canvas;
    bool _expands = false;
    float _ground = 0;
};

class ScreenLayer : public MasterLayer {
  public:
    ScreenLayer(Node& node, const ScalingLayer& scaling) : _node(node), _scaling(scaling) {}

    engine::Rect Rect() const override { return _scaling.Rect(); }
    Vector3 GetPosition() const override { return _node.LocalPosition(); }
    void SetPosition(Vector3 position) override { _node.SetLocalPosition(position); }
    Vector3 GetScale() const override { return _node.Scale(); }
    void SetScale(Vector3 scale) override { _node.SetScale(scale); }
    Vector3 GetRotation() const override { return _node.Rotation(); }
    void Show() override { _node.SetActive(true); }
    void Hide() override { _node.SetActive(false); }

  private:
    Node& _node;
    const ScalingLayer& _scaling;
};

// A place for a character or a cut-in.
class PictureLayer : public ImageLayer {
  public:
    PictureLayer(std::string name, float origin, Node& parent)
        : _name(std::move(name)), _origin(origin, 0), _parent(parent) {}

    const std::string& Name() const override { return _name; }
    Vector3 Origin() const override { return _origin; }

  protected:
    Node& ImageParent() override { return _parent; }

  private:
    std::string _name;
    Vector3 _origin;
    Node& _parent;
};

class BackgroundLayer : public PictureLayer, public virtual IBackgroundLayer {
  public:
    BackgroundLayer(Node& node, ScalingLayer& scaling) : PictureLayer("bg", 0, node), _scaling(scaling) {}

    void OptimizeAspect() override { _scaling.Optimize(); }
    void ExpandAspect() override { _scaling.Expand(); }
    void SetImage(IImageLoader& loader) override;
    void Show() override;
    void Hide() override;
    void Clear() override;
    void ApplyColorProperty() override;

  private:
    void DropIfCovered();
    void DropBefore();

    ScalingLayer& _scaling;
    bool _isShown = false;
    Ref<Node> _before;  // the last picture, until the present one covers it
};

// A colour over everything below it.
class CoverLayer : public ColorLayer {
  public:
    CoverLayer(std::string name, Fill& fill) : _name(std::move(name)), _fill(fill) {}

    const std::string& Name() const override { return _name; }
    engine::Rect Rect() const override { return _fill.GetNode().LocalRect(); }
    Vector3 GetPosition() const override { return _fill.GetNode().LocalPosition(); }
    void Show() override { _fill.GetNode().SetActive(true); }
    void Hide() override { _fill.GetNode().SetActive(false); }

  protected:
    Fill& GetFill() { return _fill; }
    // A colour that is not to be seen costs no drawing.
    static void SetColor(Fill& fill, Color color) {
        fill.SetColor(color);
        fill.GetNode().SetActive(color.a > 0);
    }

  private:
    std::string _name;
    Fill& _fill;
};

// For flashes.
class ScreenFader : public CoverLayer {
  public:
    using CoverLayer::CoverLayer;

  protected:
    void ApplyColorProperty() override;
};

// Darkens by brightness, lightens with a colour. It comes and goes softly.
class FilterLayer : public CoverLayer {
  public:
    using CoverLayer::CoverLayer;

    void Show() override { GlideTo(_color); }
    void Hide() override { GlideTo(_color.WithAlpha(0)); }
    void ResetColor() override {
        Hide();
        _color = Color::Clear();
    }
    void SetBrightness(float brightness) override {
        brightness < 1 ? Filter({0, 0, 0, 1 - brightness}) : Hide();
    }
    // By half, whatever the ratio.
    void SetSaturation(Color color, float ratio) override {
        ratio > 0 ? Filter(color.WithAlpha(0.5f)) : Hide();
    }
    void UnsetSaturation() override { Hide(); }

  protected:
    void ApplyColorProperty() override {}  // it has no opacity and no tones of its own

  private:
    void Filter(Color color) {
        _color = color;
        Show();
    }
    void GlideTo(Color color);

    Color _color = Color::Clear();  // also while it is hidden
    Color _target = Color::Clear();
    Tween::Handle _gliding;
};

class EffectLayer : public ILayer {
  public:
    EffectLayer(std::string name, Node& node) : _name(std::move(name)), _node(node) {}

    const std::string& Name() const override { return _name; }
    engine::Rect Rect() const override { return _node.LocalRect(); }
    Vector3 GetPosition() const override { return {}; }
    void Show() override { _node.SetActive(true); }
    void Hide() override { _node.SetActive(false); }

  private:
    std::string _name;
    Node& _node;
};

}  // namespace rosarium
