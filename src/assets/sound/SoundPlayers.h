#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "foundations/Using.h"

namespace rosarium {

// The music of a scene. A scene that has the same as the one before lets it go on.
class SonarSoundPlayer : public Component {
  public:
    static void Describe(Description& d);

    int CueSheetName = 1001;  // the number of a built-in piece
    bool IsLoop = true;
    bool AutoPlay = true;
    bool Restart = false;
    std::string SoundPath;

    // For a scene that decides itself when its music begins.
    void Play();
    void ReStart() { Start(); }
    // What SoundPath names.
    void PlayBgm();

  protected:
    void Start() override;
};

// A sound effect that events of a layout can play.
class SimpleSePlayer : public Component {
  public:
    static void Describe(Description& d);

    void PlaySe(std::string seCode);
    void Stop();
    const std::string& LastSeCode() const { return _lastSeCode; }

  private:
    bool _loop = false;
    bool _once = false;
    std::string _lastSeCode;
};

}  // namespace rosarium
