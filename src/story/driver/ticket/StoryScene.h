/*
 * Holds the data of one scene as a ticket gives it: pictures, sound, text, effects and answers.
 * Read fills a scene from the fields of its row, and the larger parts have a Read of their own. An
 * Option marks what a scene may go without, while Effect, Speech and Background are there in every
 * scene and say by their own values whether anything is to happen. Scenes point to each other by
 * code, not by position, and StoryTicket follows these codes.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "foundations/Record.h"
#include "story/driver/ImagePosition.h"

namespace rosarium {

// What a scene of a story is made of. The numbers are those of the tickets.
namespace Scenes {

struct MovementVector {
    ImagePosition Start = ImagePosition::Origin;
    ImagePosition End = ImagePosition::Origin;
    float Duration = 0;
};

struct Background {
    // Counted from 0, so a scene without a change of background has the value None; SlowZoomOut is
    // 5.
    enum EffectType : int { None, Show, Hide, FadeIn, FadeOut, SlowZoomOut };

    std::string ImageName;
    std::string BaseColor;
    EffectType Effect = None;
    // The type is written with its namespace because the member takes the same name, which from
    // then on means the member inside this struct.
    Option<Scenes::MovementVector> MovementVector;
    Vector2 ScrollVelocity;

    void Read(Fields& fields);
};

struct Character {
    // The order is part of the ticket format: from Show = 1 the values count on, so Jump is 15 and
    // SlideToRight 18. A value put in between would shift all that follow it.
    enum EffectType : int {
        Show = 1,
        Hide,
        FadeIn,
        FadeOut,
        RightSlideIn,
        LeftSlideIn,
        TopSlideIn,
        BottomSlideIn,
        RightSlideOut,
        LeftSlideOut,
        TopSlideOut,
        BottomSlideOut,
        ZoomIn,
        ZoomOut,
        Jump,
        SlideToCenter,
        SlideToLeft,
        SlideToRight,
    };

    int PositionId = 0;  // 1 in the middle, 2 to the left, 3 to the right
    std::string Code;
    std::string ImageName;
    EffectType Effect = Show;
    std::string ExpressionName;
    int ZOrder = 0;
    int ShakePattern = 0;
    int ShakeCount = 0;
    bool Blink = true;

    void Read(Fields& fields);
};

struct Bgm {
    enum BgmEffect : int { Play = 1, FadeIn, FadeOut, Stop };

    std::string SoundSourceName;
    BgmEffect Effect = Play;
    int DelaySecondsToStart = 0;

    // False for FadeOut and Stop: a scene can have a Bgm and still start no music.
    bool WillBePlayed() const { return Effect == Play || Effect == FadeIn; }
};

struct Se {
    enum SeEffect : int { Play = 1, Stop, Loop };

    std::string SoundSourceName;  // empty: all that sound
    SeEffect Effect = Play;
};

struct Speech {
    Option<std::string> Text;
    Option<std::string> Speaker;
    Option<std::string> Voice;  // the sound's name

    // One of the three is enough, so a voice without text or speaker counts too.
    bool NeedsWindow() const { return Text || Speaker || Voice; }
};

struct CutIn {
    // Show to SlideOutToBottom have the numbers 1 to 12 as in Character::EffectType, but here
    // there is also a 0, and it is the default.
    enum EffectType : int {
        None,
        Show,
        Hide,
        FadeIn,
        FadeOut,
        SlideInFromRight,
        SlideInFromLeft,
        SlideInFromTop,
        SlideInFromBottom,
        SlideOutToRight,
        SlideOutToLeft,
        SlideOutToTop,
        SlideOutToBottom,
    };

    std::string ImageName;
    EffectType Effect = None;
};

// A sprite animation or a pop-up on its channel; without a code it ends there.
struct AnimationEffect {
    int Channel = 0;
    Option<std::string> Effect;
    Vector3 Position;
};

enum class FilterType { Whiteness = 1, Darkness };
enum class ChangeColorType { Monochrome = 1, Sepia };
enum class ShakeType { Rotation = 1, ZoomUpDown, SlowZoomOut };

struct ScreenEffect {
    Option<FilterType> Filter;
    Option<ChangeColorType> ChangeColor;
    Option<ShakeType> Shake;
    bool WillFlash = false;
};

struct TextWindowShake {
    int MaxWidth = 0;
    int MaxHeight = 0;
    float Duration = 0;
};

struct Title {
    std::string Main;
    std::string Sub;
};

struct SelectOption {
    int Id = 0;
    std::string Text;
    std::string NextScene;

    void Read(Fields& fields);
};

}  // namespace Scenes

// One picture of a story with its text: all that is seen and heard then.
struct StoryScene {
    std::string Code;
    // Where the story goes unless an answer leads elsewhere. When it is empty or names no scene of
    // the ticket, the reading ends after this one.
    std::string NextSceneCode;
    float AutoPlayWaitSeconds = 0;
    Scenes::ScreenEffect Effect;
    Option<Scenes::TextWindowShake> TextWindowShake;
    Scenes::Speech Speech;
    std::vector<Scenes::Character> Characters;
    Scenes::Background Background;
    Option<Scenes::Bgm> Bgm;
    Option<Scenes::Se> Se;
    std::vector<Scenes::AnimationEffect> AnimationEffects;
    // Empty in a scene that asks nothing; StoryTicket::HasSelection goes by that.
    std::vector<Scenes::SelectOption> Choices;
    Option<Scenes::CutIn> CutIn;
    Option<Scenes::Title> Title;

    void Read(Fields& fields);
};

}  // namespace rosarium
