#include "localgame/StoryScript.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <map>
#include <optional>
#include <ranges>
#include <stdexcept>

#include "localgame/StoryWords.h"

namespace localgame {

using rosarium::Json;
using rosarium::JsonValue;

namespace {

// Values of one scene only, laid over what the stage says.
using Once = JsonValue::Object;

// Where a story is over.
constexpr std::string_view end = "end";

int64_t Whole(const std::string& number) { return static_cast<int64_t>(ReadNumber(number)); }

void Apply(const Once& once, JsonValue& to) {
    for (auto& [key, value] : once) to[key] = value;
}

struct Actor {
    std::string who;
    std::string expression = "no";
    bool isInFront = false;
};

// What stays as it is from message to message.
struct Stage {
    std::map<int, Actor> actors{};  // by place
    std::string background{};
    std::string view{};  // the end of a wide background at which the view has stopped
    std::vector<std::string> scroll{};
    bool isBare = false;  // the background has gone
    std::string filter{};
    std::string color{};
    std::string cutin{};

    // What a reader would see jump if he came here from another stage. An expression may differ: it changes
    // anyway.
    std::string Look() const {
        std::string look =
            fmt::format("{}{}{} {} {}", background, view, isBare ? " (gone)" : "", filter + color, cutin);
        for (auto& [place, actor] : actors) look += fmt::format(" {}@{}", actor.who, place);
        return look;
    }
};

struct Answer {
    std::string text;
    std::string place;
};

struct Scene {
    int line;
    JsonValue body;
    std::string next{};  // a place; empty: the scene below
    std::vector<Answer> answers{};
};

struct Place {
    std::optional<Stage> stage{};  // as the first reader brings it
    std::optional<size_t> scene{};
    int line = 0;
};

std::string_view Trim(std::string_view text) {
    constexpr std::string_view wide = "\u3000";
    while (text.starts_with(' ') || text.starts_with(wide))
        text.remove_prefix(text.front() == ' ' ? 1 : wide.size());
    while (text.ends_with(' ') || text.ends_with('\r')) text.remove_suffix(1);
    return text;
}

class Compiler {
  public:
    Compiler(const std::string& code, const Json& names) : _code(code), _names(names) {}
    CompiledStory Compile(std::string_view script);

  private:
    void Read(std::string_view line);
    void Direct(Words words);
    void Act(const std::string& who, Words& words);
    void Say(std::string_view line);
    void Speak(std::string_view name, std::string_view manner);
    void FinishScene();
    void OpenPlace(const std::string& name);
    void ArriveAt(const std::string& name);
    void Leave(const std::string& name);
    void Offer(std::string_view line);
    JsonValue WriteActors();
    JsonValue WriteTicket();

    void Chapter(Words& words) { _chapter = words.TakeFirst("the chapter"); }
    void Next(Words& words) { _next = words.TakeFirst("the next ticket"); }
    void Mission(Words&) { _hasMission = true; }
    void Background(Words& words);
    void Music(Words& words);
    void Sound(Words& words);
    void Cutin(Words& words);
    void Title(Words& words);
    void Filter(Words& words) {
        _stage.filter = TakeOneOf(words, {{"light", "shiro"}, {"dark", "kuro"}, {"off", ""}});
    }
    void Color(Words& words) {
        _stage.color = TakeOneOf(words, {{"mono", "mono"}, {"sepia", "sepia"}, {"off", ""}});
    }
    void Flash(Words&) { _once.emplace_back("flash_flg", 1); }
    void Shake(Words& words);
    void Window(Words& words);
    void Effect(Words& words) { FillSlot(words, "flip", "stop", {"x", "y", "z"}); }
    void Popup(Words& words) { FillSlot(words, "popup", "", {"x", "y"}); }
    void FillSlot(Words& words, const char* kind, const char* off, std::initializer_list<const char*> axes);
    void Auto(Words& words) { _once.emplace_back("auto_play_duration", words.TakeNumber().value_or(0)); }
    void Wait(Words& words);

    static std::string TakeOneOf(Words& words, const std::map<std::string_view, const char*>& known);
    std::optional<std::string> TakeExpression(Words& words) const;
    std::string Find(const char* kind, const std::string& name) const;
    bool Knows(const char* list, std::string_view name) const;
    std::optional<int> PlaceOf(const std::string& who) const;
    std::string SceneCode(size_t index) const { return fmt::format("{}_{:03}", _code, index + 1); }
    std::string SceneAt(const std::string& place);

    std::string _code;
    const Json& _names;
    std::vector<std::string> _faults;
    int _line = 0;

    std::string _chapter, _next;
    bool _hasMission = false, _hasMusic = false;
    std::vector<Scene> _scenes;
    std::map<std::string, Place> _places;
    bool _isReached = true;  // does the reader come to what follows?

    Stage _stage;
    Once _once, _backgroundOnce;
    std::map<int, Once> _actorsOnce;
    std::map<int, int> _moves;  // to another place when the scene is over; 0: away
};

CompiledStory Compiler::Compile(std::string_view script) {
    std::string message;
    auto read = [&] {
        if (!message.empty()) Read(message);
        message.clear();
    };
    for (int number = 1; !script.empty(); ++number) {
        size_t length = std::min(script.find('\n'), script.size());
        std::string_view line = script.substr(0, length);
        script.remove_prefix(std::min(length + 1, script.size()));
        std::string_view text = Trim(line);
        if (text.starts_with("//")) continue;
        if (!message.empty() && text.data() != line.data() && !text.empty()) {
            message.append("\\n").append(text);  // an indented line goes on with the message above
            continue;
        }
        read();
        _line = number;
        message = text;
    }
    read();
    if (_isReached && !_scenes.empty()) _scenes.back().next = "end";
    JsonValue ticket = WriteTicket();
    return {std::move(ticket), std::move(_faults)};
}

void Compiler::Read(std::string_view line) {
    try {
        if (line.starts_with('@'))
            Direct(Words(line.substr(1)));
        else if (line.starts_with("= "))
            OpenPlace(std::string(Trim(line.substr(2))));
        else if (line.starts_with("-> "))
            Leave(std::string(Trim(line.substr(3))));
        else if (line.starts_with("? "))
            Offer(line.substr(2));
        else
            Say(line);
    } catch (const std::runtime_error& error) {
        _faults.push_back(fmt::format("{}: {}", _line, error.what()));
    }
}

void Compiler::Direct(Words words) {
    static const std::map<std::string, void (Compiler::*)(Words&), std::less<>> directions{
        {"chapter", &Compiler::Chapter}, {"next", &Compiler::Next},
        {"mission", &Compiler::Mission}, {"background", &Compiler::Background},
        {"music", &Compiler::Music},     {"sound", &Compiler::Sound},
        {"cutin", &Compiler::Cutin},     {"title", &Compiler::Title},
        {"filter", &Compiler::Filter},   {"color", &Compiler::Color},
        {"flash", &Compiler::Flash},     {"shake", &Compiler::Shake},
        {"window", &Compiler::Window},   {"effect", &Compiler::Effect},
        {"popup", &Compiler::Popup},     {"auto", &Compiler::Auto},
        {"wait", &Compiler::Wait}};
    std::string name = words.TakeFirst("the direction");
    if (auto direction = directions.find(name); direction != directions.end())
        (this->*direction->second)(words);
    else if (_names["who"][name].IsObject())
        Act(name, words);
    else
        throw std::runtime_error(fmt::format("'@{}' is neither a direction nor anyone's name", name));
    if (!words.IsEmpty())
        throw std::runtime_error(fmt::format("not understood: {}", fmt::join(words.Left(), " ")));
}

void Compiler::Background(Words& words) {
    constexpr int show = 1, hide = 2, fadeOut = 4;
    int effect = words.Take(backgroundWords).value_or(show);
    _backgroundOnce.emplace_back("effect", effect);
    auto pan = words.TakeBehind("pan", 3);
    auto scroll = words.TakeBehind("scroll", 2);
    if (auto color = words.TakeBehind("color", 1); !color.empty())
        _backgroundOnce.emplace_back("base_color", color[0]);
    if (!words.IsEmpty()) {
        _stage.background = words.TakeFirst("the picture");
        _stage.view.clear();
        _stage.scroll.clear();
    }
    _stage.isBare = effect == hide || effect == fadeOut;
    if (!scroll.empty()) _stage.scroll = scroll;
    if (pan.empty()) return;
    _stage.view = pan[1];
    _backgroundOnce.emplace_back("init_position", pan[0]);
    _backgroundOnce.emplace_back("move_duration", ReadNumber(pan[2]));
}

void Compiler::Music(Words& words) {
    constexpr int fadeIn = 2, fadeOut = 3;
    bool isOff = words.Take("off");
    _once.emplace_back("bgm_effect", words.Take(musicWords).value_or(isOff ? fadeOut : fadeIn));
    if (isOff) return;
    if (auto delay = words.TakeBehind("after", 1); !delay.empty())
        _once.emplace_back("bgm_delay", Whole(delay[0]));
    _once.emplace_back("bgm_sheet", "BUILDIN_BGM");
    _once.emplace_back("bgm_cd", Find("music", words.TakeFirst("the piece")));
    _hasMusic = true;
}

void Compiler::Sound(Words& words) {
    constexpr int play = 1, stop = 2, loop = 3;
    bool isOff = words.Take("off");
    _once.emplace_back("se_effect", isOff ? stop : words.Take("loop") ? loop : play);
    if (!isOff || !words.IsEmpty())
        _once.emplace_back("se_sound_cd", Find("sounds", words.TakeFirst("the sound")));
}

void Compiler::Cutin(Words& words) {
    constexpr int fadeIn = 3, fadeOut = 4;
    bool isOff = words.Take("off");
    int effect = words.Take(cutinWords).value_or(isOff ? fadeOut : fadeIn);
    std::string picture = isOff ? std::exchange(_stage.cutin, "") : words.TakeFirst("the picture");
    if (picture.empty()) throw std::runtime_error("no picture is cut in");
    if (!isOff) _stage.cutin = picture;
    _once.emplace_back("cut_in_file", picture + ".png");
    _once.emplace_back("cut_in_effect", effect);
}

void Compiler::Title(Words& words) {
    _once.emplace_back("frontispiece_title", words.TakeFirst("the title"));
    if (!words.IsEmpty()) _once.emplace_back("frontispiece_subtitle", words.TakeFirst("the line below"));
}

void Compiler::Shake(Words& words) {
    auto kind = words.Take(shakeWords);
    if (!kind) throw std::runtime_error("shake how? turn, pulse or grow");
    _once.emplace_back("shake", *kind);
}

void Compiler::Window(Words& words) {
    auto shake = words.TakeBehind("shake", 3);
    if (shake.empty()) throw std::runtime_error("a window can shake SECONDS WIDTH HEIGHT");
    _once.emplace_back("textwindow_shake_flg", 1);
    _once.emplace_back("textwindow_shake_sec", ReadNumber(shake[0]));
    _once.emplace_back("textwindow_shake_max_width", Whole(shake[1]));
    _once.emplace_back("textwindow_shake_max_height", Whole(shake[2]));
}

// "1 petals 0 100" starts something in slot 1, "1 off" ends it.
void Compiler::FillSlot(Words& words, const char* kind, const char* off,
                        std::initializer_list<const char*> axes) {
    std::string slot = words.TakeFirst("the slot");
    if (slot != "1" && slot != "2" && slot != "3") throw std::runtime_error("slots are 1, 2 and 3");
    auto key = [&](std::string_view last) { return fmt::format("{}_{}_{}", kind, slot, last); };
    if (words.Take("off")) {
        _once.emplace_back(key("effect_cd"), off);
        return;
    }
    _once.emplace_back(key("effect_cd"), words.TakeFirst("the effect"));
    for (auto axis : axes)
        _once.emplace_back(key("position_") + axis, static_cast<int64_t>(words.TakeNumber().value_or(0)));
}

void Compiler::Wait(Words& words) {
    if (auto seconds = words.TakeNumber()) _once.emplace_back("auto_play_duration", *seconds);
    FinishScene();
}

void Compiler::Act(const std::string& who, Words& words) {
    constexpr int center = 1, fadeIn = 3;
    auto old = PlaceOf(who);
    int place = words.Take(placeWords).value_or(old.value_or(center));
    Actor actor = old ? _stage.actors.extract(*old).mapped() : Actor{who};
    if (auto expression = TakeExpression(words)) actor.expression = *expression;
    if (words.Take("in-front")) actor.isInFront = true;
    if (auto [there, isFree] = _stage.actors.try_emplace(place, actor); !isFree)
        throw std::runtime_error(fmt::format("{} stands there already", there->second.who));

    Once& once = _actorsOnce[place];
    if (!old) once.emplace_back("chara_effect", fadeIn);
    if (auto entrance = words.Take(entranceWords)) once.emplace_back("chara_effect", *entrance);
    if (auto exit = words.Take(exitWords)) {
        once.emplace_back("chara_effect", *exit);
        _moves[place] = 0;
    }
    if (auto slide = words.Take(slideWords)) {
        once.emplace_back("chara_effect", *slide);
        _moves[place] = *slide - slideWords.at("slide-center") + center;
    }
    if (words.Take("stare")) once.emplace_back("face_blink_flg", 0);
    if (auto gesture = words.Take(gestureWords)) {
        once.emplace_back("shake_pattern", *gesture);
        once.emplace_back("shake_count", static_cast<int64_t>(words.TakeNumber().value_or(1)));
    }
}

// "ソレイ「…」" or "ソレイ(smile joy)「…」" is spoken, everything else is told.
void Compiler::Say(std::string_view line) {
    size_t quote = line.find("「");
    if (quote != line.npos && quote > 0 && line.ends_with("」")) {
        std::string_view head = line.substr(0, quote);
        size_t bracket = std::min(head.find('('), head.size());
        Speak(head.substr(0, bracket), head.substr(bracket));
        line.remove_prefix(quote);
    }
    _once.emplace_back("story_text", line);
    FinishScene();
}

void Compiler::Speak(std::string_view name, std::string_view manner) {
    _once.emplace_back("name_window_text", name);
    std::string who;
    for (auto& [id, person] : _names["who"].Members())
        if (person.GetAsString("name") == name) who = id;
    if (who.empty() && !Knows("others", name))
        throw std::runtime_error(fmt::format("nobody is called '{}'", name));
    if (manner.empty()) return;

    Words words(manner.substr(1, manner.size() - 2));
    if (auto expression = TakeExpression(words)) {
        auto place = PlaceOf(who);
        if (!place) throw std::runtime_error(fmt::format("{} is not on the stage", name));
        _stage.actors[*place].expression = *expression;
    }
    if (words.IsEmpty()) return;
    std::string mood = words.TakeFirst("the voice");
    if (who.empty() || !Knows("voices", mood) || !words.IsEmpty())
        throw std::runtime_error(fmt::format("{} cannot say it '{}'", name, manner));
    _once.emplace_back("voice_sheet", _names["who"][who].GetAsString("voice_sheet"));
    _once.emplace_back("voice_cd", who + "_" + mood);
}

void Compiler::FinishScene() {
    if (!_isReached) throw std::runtime_error("nobody comes here: a place (= name) should begin it");
    if (_stage.background.empty()) throw std::runtime_error("the first message needs a background");
    if (!_hasMusic) throw std::runtime_error("the first message needs music");

    JsonValue background{{"img_hash", _stage.background + ".jpg"}, {"effect", _stage.isBare ? 2 : 0}};
    if (!_stage.view.empty())
        Apply({{"init_position", _stage.view}, {"move_direction", _stage.view}, {"move_duration", 0.0}},
              background);
    if (!_stage.scroll.empty())
        Apply({{"scroll_x", ReadNumber(_stage.scroll[0])}, {"scroll_y", ReadNumber(_stage.scroll[1])}},
              background);
    Apply(std::exchange(_backgroundOnce, {}), background);

    JsonValue scene{
        {"scene_cd", SceneCode(_scenes.size())}, {"next_scene_cd", ""}, {"background", background}};
    scene["characters"] = WriteActors();
    if (!_stage.filter.empty()) scene["filter"] = _stage.filter;
    if (!_stage.color.empty()) scene["change_color"] = _stage.color;
    if (!_stage.cutin.empty()) Apply({{"cut_in_file", _stage.cutin + ".png"}, {"cut_in_effect", 1}}, scene);
    Apply(std::exchange(_once, {}), scene);
    _scenes.push_back({_line, std::move(scene)});
}

JsonValue Compiler::WriteActors() {
    JsonValue::Array characters;
    for (auto& [place, actor] : _stage.actors) {
        Json person = _names["who"][actor.who];
        std::string drawing = person.GetAsString("drawing");
        JsonValue character{{"position_type", place},
                            {"chara_cd", person.GetAsString("code")},
                            {"main_chara_img", drawing},
                            {"changed_face_img", fmt::format("{}_{}.png", drawing, actor.expression)},
                            {"z_order", actor.isInFront ? 1 : 0}};
        Apply(_actorsOnce[place], character);
        characters.push_back(std::move(character));
    }
    _actorsOnce.clear();
    for (auto [from, to] : std::exchange(_moves, {})) {
        auto actor = _stage.actors.extract(from);
        if (to) _stage.actors[to] = actor.mapped();
    }
    return characters;
}

void Compiler::OpenPlace(const std::string& name) {
    if (!_once.empty() || !_actorsOnce.empty() || !_backgroundOnce.empty())
        throw std::runtime_error("directions belong to the message below them: put them behind the place");
    Place& place = _places[name];
    if (place.scene) throw std::runtime_error(fmt::format("there are two places '{}'", name));
    if (_isReached) ArriveAt(name);
    if (!place.stage) throw std::runtime_error(fmt::format("no way leads to '{}'", name));
    _stage = *place.stage;
    place.scene = _scenes.size();
    _isReached = true;
}

void Compiler::ArriveAt(const std::string& name) {
    Place& place = _places[name];
    if (place.line == 0) place.line = _line;
    if (!place.stage) place.stage = _stage;
    if (name != end && place.stage->Look() != _stage.Look())
        throw std::runtime_error(fmt::format("whoever comes to '{}' from here sees{}, from elsewhere{}", name,
                                             _stage.Look(), place.stage->Look()));
}

void Compiler::Leave(const std::string& name) {
    if (!_isReached || _scenes.empty()) throw std::runtime_error("nobody comes here");
    _scenes.back().next = name;
    ArriveAt(name);
    _isReached = false;
}

// "? What the player may answer -> where that leads"
void Compiler::Offer(std::string_view line) {
    size_t arrow = line.find("->");
    if (arrow == line.npos || _scenes.empty())
        throw std::runtime_error("an answer stands below a message: ? TEXT -> PLACE");
    std::string place(Trim(line.substr(arrow + 2)));
    _scenes.back().answers.push_back({std::string(Trim(line.substr(0, arrow))), place});
    ArriveAt(place);
    _isReached = false;
}

std::string Compiler::SceneAt(const std::string& name) {
    const Place& place = _places[name];
    if (name == end) return "";
    if (place.scene && *place.scene < _scenes.size()) return SceneCode(*place.scene);
    _faults.push_back(fmt::format("{}: there is no message at '{}'", place.line, name));
    return "";
}

JsonValue Compiler::WriteTicket() {
    int number = 0;  // unique in the ticket: a stored answer is found again by it
    JsonValue::Array scenes;
    for (size_t i = 0; i < _scenes.size(); ++i) {
        auto& [line, body, next, answers] = _scenes[i];
        body["next_scene_cd"] = next.empty() ? SceneCode(i + 1) : SceneAt(next);
        JsonValue::Array options;
        for (auto& [text, place] : answers)
            options.push_back(
                {{"answer_no", ++number}, {"answer_word", text}, {"next_scene_cd", SceneAt(place)}});
        if (!options.empty()) Apply({{"selection_view_flg", 1}, {"answers", options}}, body);
        scenes.push_back(std::move(body));
    }
    return {{"ticket_cd", _code},
            {"story_chapter_cd", _chapter},
            {"next_ticket_cd", _next},
            {"mission_flg", _hasMission ? 1 : 0},
            {"scenes", std::move(scenes)}};
}

std::string Compiler::TakeOneOf(Words& words, const std::map<std::string_view, const char*>& known) {
    for (auto& [word, value] : known)
        if (words.Take(word)) return value;
    throw std::runtime_error(
        fmt::format("one of these should stand here: {}", fmt::join(std::views::keys(known), ", ")));
}

std::optional<std::string> Compiler::TakeExpression(Words& words) const {
    for (auto& [word, expression] : _names["expressions"].Members())
        if (words.Take(word)) return expression.As<std::string>().GetOrElse("");
    return std::nullopt;
}

std::string Compiler::Find(const char* kind, const std::string& name) const {
    if (auto found = _names[kind].GetAsStringOption(name)) return *found;
    throw std::runtime_error(fmt::format("'{}' is not among the {}", name, kind));
}

bool Compiler::Knows(const char* list, std::string_view name) const {
    auto known = _names.GetAsArray<std::string>(list);
    return std::ranges::find(known, name) != known.end();
}

std::optional<int> Compiler::PlaceOf(const std::string& who) const {
    for (auto& [place, actor] : _stage.actors)
        if (actor.who == who) return place;
    return std::nullopt;
}

}  // namespace

CompiledStory CompileStory(const std::string& ticketCode, std::string_view script, const Json& names) {
    return Compiler(ticketCode, names).Compile(script);
}

}  // namespace localgame
