#pragma once

#include <memory>
#include <string>

#include "story/driver/ColorProperty.h"

namespace engine {
class Node;
}

namespace rosarium {

// Plays a character's own movements, named Nod, Surprise, Collision, Roll, Pitching, Shock and Shake: around
// the place where the character stands or is being moved to, and back to it.
class IAnimator {
  public:
    virtual ~IAnimator() = default;
    // From the beginning. False when there is no movement of that name.
    virtual bool Play(const std::string& name) = 0;
    virtual bool IsPlaying() const = 0;
    virtual void Stop() = 0;
};

// A picture of a story: a character, a background, a cut-in. A component on a node of its own, hidden until
// shown.
class INovelImage {
  public:
    virtual ~INovelImage() = default;
    virtual const std::string& Name() const = 0;  // under which it was loaded
    virtual engine::Rect Rect() const = 0;        // in its own coordinates
    virtual Vector3 GetPosition() const = 0;
    virtual void SetPosition(Vector3 position) = 0;
    virtual Vector3 GetScale() const = 0;
    virtual void SetScale(Vector3 scale) = 0;
    virtual Vector3 GetRotation() const = 0;  // degrees
    virtual void SetRotation(Vector3 rotation) = 0;
    virtual void SetUvScrollVelocity(Vector2 velocity) = 0;  // in pictures a second
    virtual void SetColorProperty(const ColorProperty& property) = 0;
    virtual IAnimator* GetAnimator() { return nullptr; }
    virtual void Show() = 0;
    virtual void Hide() = 0;
    virtual void Clear() = 0;  // destroys it
};

class ICharacterImage : public INovelImage {
  public:
    virtual void SetExpression(const std::string& name) = 0;  // the first one when there is none of that name
    virtual void SetEyeBlink(bool enableEyeBlink) = 0;
};

// A picture on its way from its package. Dropping it stops the load.
class IImageLoader {
  public:
    virtual ~IImageLoader() = default;
    // Ends always; what cannot be read is missing.
    virtual bool IsLoading() const = 0;
    // The picture, on a new node below the parent. Null when it is missing.
    virtual INovelImage* Place(Node& parent) = 0;
};

class AbstractImageLoaderFactory {
  public:
    virtual ~AbstractImageLoaderFactory() = default;
    // `preferedHeight` is what the picture should measure on the screen, 0 its own size. Null for an unknown
    // package.
    virtual std::unique_ptr<IImageLoader> Create(const std::string& packageName, const std::string& imageName,
                                                 float preferedHeight) = 0;
};

}  // namespace rosarium
