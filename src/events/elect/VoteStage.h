#pragma once

#include <string>
#include <vector>

#include "assets/sound/Voice.h"
#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "events/shell/FamilyScreens.h"
#include "story/view/TouchGameImageLoader.h"

namespace rosarium::elect {

// The partner on the vote event's first page, in the look that the player's votes for him have reached: his
// place, dress, face, effect and lines.
class VoteStage : public Component {
  public:
    static constexpr float VOICE_WAIT_SEC = 10;

    static void Describe(Description& d);

    // He whom she has chosen, or anybody; unseen until FadeInChara.
    Routine<> Prepare(ElectEventScene& scene);
    Routine<> FadeInChara();
    // After a vote: when his look has another effect now, he leaves and comes back in it.
    Routine<> LevelupChara();

    void PlayHighestVoice();
    void PlayNextVoice();
    // Whether he goes on to his next line by himself.
    void SetTalkative(bool isTalkative) { _isTalkative = isTalkative; }

  protected:
    void Update() override;

  private:
    // As it stands here, he is at rest.
    struct Pose {
        float x = 95;  // right of the middle
        float scale = 1;
        float opacity = 1;
        float groundScale = 1;
    };

    int Votes() const;
    Option<const ElectEvent::Pattern&> Pattern() const;
    bool IsLevelupEffectPattern() const;
    Routine<> InitCharacter();
    void InitEffect(const ElectEvent::Pattern& pattern);
    void InitVoices();
    void PlayVoice(size_t index);
    Routine<> Move(Pose from, Pose to, Ease ease);
    void Strike(const Pose& pose);

    Ref<Picture> _routeImage, _logoImage;
    Ref<TouchGameImageLoader> _imageLoader;
    Ref<Node> _effects;
    Ref<Label> _voiceMessageText, _charaName;

    Ref<ElectEventScene> _scene;
    std::string _currVoteCharaCd;
    int32_t _currCharaEffectCd = 0;
    Ref<Node> _charaEffect;
    std::vector<Voice> _voiceList;
    size_t _voiceIdx = 0;
    float _voiceWaitSec = VOICE_WAIT_SEC;
    bool _isTalkative = false;
};

}  // namespace rosarium::elect
