#pragma once

#include "engine/animation/Animator.h"
#include "engine/scene/Tween.h"
#include "engine/view/Graphic.h"
#include "foundations/Using.h"
#include "story/driver/NovelImage.h"

namespace rosarium {

// A face with its eyes open and closed, as two sprites of one texture: `smile` and `smile_closed`.
struct CharacterExpression {
    std::string Name;
    SpriteRef Opened;
    SpriteRef Closed;
};

// A drawn character who blinks, changes his face and moves. He stands in stories, and wherever else a layout
// or a package puts him; until somebody says more he shows his first expression.
//
//     CharacterImage2D { expressions: no smile sad
//         + Animator { motions: Motions { Nod { _gesture { at: 0 0 0, 0.2 0 -20, 0.4 0 0 } } } }
//         Node { id: _place  Node { id: _gesture  Image { id: _body …  Image { id: _face … } } } }
//     }
class CharacterImage2D : public Component, public ICharacterImage, public IAnimator {
  public:
    static void Describe(Description& d);

    void SetExpression(const std::string& name) override;
    std::vector<std::string> ExpressionNames() const;
    void SetEyeBlink(bool enableEyeBlink) override;

    const std::string& Name() const override { return GetNode().Name(); }
    engine::Rect Rect() const override;
    Vector3 GetPosition() const override { return _place->LocalPosition(); }
    void SetPosition(Vector3 position) override;
    Vector3 GetScale() const override { return GetNode().Scale(); }
    // In relation to how large his template makes him.
    void SetScale(Vector3 scale) override { GetNode().SetScale({scale.Flat() * _originalScale, scale.z}); }
    Vector3 GetRotation() const override { return GetNode().Rotation(); }
    void SetRotation(Vector3 rotation) override { GetNode().SetRotation(rotation); }
    void SetUvScrollVelocity(Vector2) override {}
    void SetColorProperty(const ColorProperty& property) override;
    IAnimator* GetAnimator() override { return Get<Animator>() ? this : nullptr; }
    void Show() override { GetNode().SetActive(true); }
    void Hide() override { GetNode().SetActive(false); }
    void Clear() override { GetNode().Destroy(); }

    bool Play(const std::string& name) override { return Get<Animator>()->Play(name); }
    bool IsPlaying() const override { return Get<Animator>()->IsPlaying(); }
    void Stop() override { Get<Animator>()->Stop(); }

  protected:
    void Start() override { OpenEyes(); }

  private:
    static constexpr float TransitionSeconds = 0.1f;

    void OpenEyes();
    Routine<> Blink();
    Tween::Handle MixFaces(float from, float to);
    void ShowFace();
    void SetOriginalScale(Vector2 scale);

    Ref<Node> _place;  // where he stands, and how much room he takes; what he does there moves what is below
    Ref<Image> _body;
    Ref<Image> _face;
    std::vector<CharacterExpression> _expressions;
    Vector2 _originalScale{1, 1};

    size_t _expression = 0;
    SpriteRef _otherFace;  // what is mixed into the present one: closed eyes, or the face before
    float _otherRatio = 0;
    ColorProperty _colors;
    bool _blinks = true;
    RoutineHandle _blinking;
    Tween::Handle _mixing;
};

}  // namespace rosarium
