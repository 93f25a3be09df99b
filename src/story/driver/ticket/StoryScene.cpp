#include "story/driver/ticket/StoryScene.h"

#include <fmt/format.h>

#include <algorithm>

namespace rosarium {
namespace Scenes {
namespace {

// "1_aoi_school_front_smile" names a body and, behind its fourth part, an expression.
size_t EndOfBody(const std::string& name) {
    size_t end = std::string::npos;
    for (int part = 0; part < 4; ++part) {
        end = name.find('_', part == 0 ? 0 : end + 1);
        if (end == std::string::npos) break;
    }
    return end;
}

std::string ExpressionOf(const std::string& path) {
    std::string name = path.substr(path.rfind('/') + 1);
    name.resize(std::min(name.size(), name.rfind('.')));
    size_t end = EndOfBody(name);
    return end >= name.size() - 1 ? "no" : name.substr(end + 1);
}

// A sheet and a cue name a sound only together.
Option<std::string> SoundName(const std::string& sheet, const std::string& code) {
    if (sheet.empty() || code.empty()) return {};
    return sheet + "/" + code;
}

std::vector<Json> Objects(const Json& json, std::string_view key) {
    std::vector<Json> list = json.GetAsArray<Json>(key);
    return std::ranges::all_of(list, &Json::IsObject) ? list : std::vector<Json>();
}

// None when one of them cannot be read.
template <class T>
Option<std::vector<T>> ReadAll(const std::vector<Json>& list, Option<T> (*read)(const Json&)) {
    std::vector<T> result = SelectSome(list, read);
    if (result.size() < list.size()) return {};
    return result;
}

// Only values up to the last one of the enumeration.
template <class T>
Option<T> ReadEnum(const Json& json, std::string_view key, T last) {
    return json.GetAsPositiveIntOption(key)
        .Filter([&](int value) { return value <= last; })
        .Map([](int value) { return static_cast<T>(value); });
}

ImagePosition PositionNamed(const std::string& name) {
    if (name == "left") return ImagePosition::LeftFit;
    if (name == "right") return ImagePosition::RightFit;
    return ImagePosition::Origin;
}

Option<Background> ReadBackground(const Json& json) {
    auto image = json.GetAsStringOption("img_hash");
    if (!image) return {};
    Background background{"/" + *image, json.GetAsString("base_color")};
    background.Effect = ReadEnum(json, "effect", Background::SlowZoomOut).GetOrElse(Background::None);
    background.ScrollVelocity = {json.GetAsFloat("scroll_x", 0), -json.GetAsFloat("scroll_y", 0)};
    std::string from = json.GetAsString("init_position"), to = json.GetAsString("move_direction");
    if (!from.empty() && !to.empty())
        background.MovementVector =
            MovementVector{PositionNamed(from), PositionNamed(to), json.GetAsFloat("move_duration", 0.5f)};
    return background;
}

Option<Character> ReadCharacter(const Json& json) {
    auto position = json.GetAsIntOption("position_type");
    auto code = json.GetAsStringOption("chara_cd");
    auto image = json.GetAsStringOption("main_chara_img");
    auto zOrder = json.GetAsIntOption("z_order");
    if (!ExistsAll(position, code, image, zOrder)) return {};
    return Character{
        .PositionId = *position,
        .Code = *code,
        .ImageName = image->substr(0, EndOfBody(*image)),
        .Effect = static_cast<Character::EffectType>(
            json.GetAsPositiveIntOption("chara_effect").GetOrElse(Character::Show)),
        .ExpressionName = ExpressionOf(json.GetAsString("changed_face_img")),
        .ZOrder = *zOrder,
        .ShakePattern = json.GetAsInt("shake_pattern", 0),
        .ShakeCount = json.GetAsInt("shake_count", 0),
        .Blink = json.GetAsInt("face_blink_flg", 1) > 0,
    };
}

Option<Bgm> ReadBgm(const Json& json) {
    return ReadEnum(json, "bgm_effect", Bgm::Stop).Map([&](auto effect) {
        return Bgm{json.GetAsString("bgm_sheet") + "/" + json.GetAsString("bgm_cd"), effect,
                   static_cast<float>(json.GetAsInt("bgm_delay", 0))};
    });
}

Option<Se> ReadSe(const Json& json) {
    return ReadEnum(json, "se_effect", Se::Loop).Map([&](auto effect) {
        return Se{SoundName("BUILDIN_SE", json.GetAsString("se_sound_cd")).GetOrElse(""), effect};
    });
}

Speech ReadSpeech(const Json& json) {
    auto isFull = [](const std::string& text) { return !text.empty(); };
    return {json.GetAsStringOption("story_text"), json.GetAsStringOption("name_window_text").Filter(isFull),
            SoundName(json.GetAsString("voice_sheet"), json.GetAsString("voice_cd"))};
}

ScreenEffect ReadScreenEffect(const Json& json) {
    ScreenEffect effect{.WillFlash = json.GetAsInt("flash_flg", 0) == 1};
    std::string filter = json.GetAsString("filter"), color = json.GetAsString("change_color");
    if (filter == "shiro") effect.Filter = FilterType::Whiteness;
    if (filter == "kuro") effect.Filter = FilterType::Darkness;
    if (color == "mono") effect.ChangeColor = ChangeColorType::Monochrome;
    if (color == "sepia") effect.ChangeColor = ChangeColorType::Sepia;
    if (int shake = json.GetAsInt("shake", 0)) effect.Shake = static_cast<ShakeType>(shake);
    return effect;
}

Option<TextWindowShake> ReadTextWindowShake(const Json& json) {
    float seconds = json.GetAsFloat("textwindow_shake_sec", 0);
    if (json.GetAsInt("textwindow_shake_flg", 0) != 1 || seconds == 0) return {};
    return TextWindowShake{static_cast<float>(json.GetAsInt("textwindow_shake_max_width", 0)),
                           static_cast<float>(json.GetAsInt("textwindow_shake_max_height", 0)), seconds};
}

Option<Title> ReadTitle(const Json& json) {
    Title title{json.GetAsString("frontispiece_title"), json.GetAsString("frontispiece_subtitle")};
    if (title.Main.empty() && title.Sub.empty()) return {};
    return title;
}

Option<CutIn> ReadCutIn(const Json& json) {
    std::string image = json.GetAsString("cut_in_file");
    if (image.empty()) return {};
    return CutIn{image, static_cast<CutIn::EffectType>(json.GetAsInt("cut_in_effect", 0))};
}

constexpr int kSlots = 3;  // of sprite animations, and as many of pop-ups

Option<AnimationEffect> ReadAnimation(const Json& json, int slot) {
    std::string key = fmt::format("flip_{}_", slot);
    std::string code = json.GetAsString(key + "effect_cd");
    if (code.empty()) return {};
    if (code == "stop") return AnimationEffect{slot};
    auto place = [&](const char* axis) {
        return static_cast<float>(json.GetAsInt(key + "position_" + axis, 0));
    };
    return AnimationEffect{slot, code, {place("x"), place("y"), place("z")}};
}

Option<AnimationEffect> ReadPopup(const Json& json, int slot) {
    std::string key = fmt::format("popup_{}_", slot);
    int channel = slot + kSlots;
    auto code = json.GetAsStringOption(key + "effect_cd");
    if (!code) return {};
    if (code->empty()) return AnimationEffect{channel};
    auto x = json.GetAsIntOption(key + "position_x"), y = json.GetAsIntOption(key + "position_y");
    if (!ExistsAll(x, y)) return {};
    return AnimationEffect{channel, code, {static_cast<float>(*x), static_cast<float>(*y)}};
}

std::vector<AnimationEffect> ReadAnimationEffects(const Json& json) {
    std::vector<AnimationEffect> effects;
    for (auto read : {ReadAnimation, ReadPopup})
        for (int slot = 1; slot <= kSlots; ++slot)
            read(json, slot).ForEach([&](auto& effect) { effects.push_back(effect); });
    return effects;
}

Option<SelectOption> ReadOption(const Json& json) {
    auto id = json.GetAsPositiveIntOption("answer_no");
    auto text = json.GetAsStringOption("answer_word");
    auto next = json.GetAsStringOption("next_scene_cd");
    if (!ExistsAll(id, text, next)) return {};
    return SelectOption{*id, *text, *next};
}

std::vector<SelectOption> ReadChoices(const Json& json) {
    if (json.GetAsInt("selection_view_flg", 0) == 0) return {};
    return ReadAll(Objects(json, "answers"), ReadOption).GetOrElse(std::vector<SelectOption>());
}

}  // namespace
}  // namespace Scenes

Option<StoryScene> StoryScene::Create(const Json& json) {
    using namespace Scenes;
    auto code = json.GetAsStringOption("scene_cd");
    auto next = json.GetAsStringOption("next_scene_cd");
    auto characters = ReadAll(Objects(json, "characters"), ReadCharacter);
    auto background = ReadBackground(json["background"]);
    if (!ExistsAll(code, next, characters, background)) return {};
    return StoryScene{
        .Code = *code,
        .NextSceneCode = *next,
        .AutoPlayWaitSeconds = json.GetAsFloat("auto_play_duration", 0),
        .Effect = ReadScreenEffect(json),
        .TextWindowShake = ReadTextWindowShake(json),
        .Speech = ReadSpeech(json),
        .Characters = *characters,
        .Background = *background,
        .Bgm = ReadBgm(json),
        .Se = ReadSe(json),
        .AnimationEffects = ReadAnimationEffects(json),
        .Choices = ReadChoices(json),
        .CutIn = ReadCutIn(json),
        .Title = ReadTitle(json),
    };
}

}  // namespace rosarium
