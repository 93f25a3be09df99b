#pragma once

#include <fmt/format.h>

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "localgame/StoryScript.h"
#include "localgame/StoryWords.h"

// How a script becomes a ticket: line by line, with a stage that remembers what nobody has changed.
namespace localgame::script {

using rosarium::Json;
using rosarium::JsonValue;

// Values of one scene only, laid over what the stage says.
using Once = JsonValue::Object;

// Where a story is over.
inline constexpr std::string_view end = "end";

inline void Apply(const Once& once, JsonValue& to) {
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
    bool isBare = false;     // the background has gone
    std::string picture{};   // a full one, in place of all that
    bool isCovered = false;  // whoever stands here has gone behind it
    std::string filter{};
    std::string color{};
    std::string cutin{};

    // What a reader would see jump if he came here from another stage. An expression may differ: it changes
    // anyway.
    std::string Look() const {
        std::string look = fmt::format("{}{}{} {} {} {}", background, view, isBare ? " (gone)" : "",
                                       filter + color, cutin, picture);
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
    JsonValue WriteBackground();
    JsonValue WriteActors();
    JsonValue WriteTicket();

    void Chapter(Words& words) { _chapter = words.TakeFirst("the chapter"); }
    void Next(Words& words) { _next = words.TakeFirst("the next ticket"); }
    void Mission(Words&) { _hasMission = true; }
    void Dress(Words& words) { _dress = words.TakeFirst("the dress"); }
    void Background(Words& words);
    void Picture(Words& words);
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
    std::string _dress = "drawing";  // what everybody wears
    bool _hasMission = false, _hasMusic = false;
    std::vector<Scene> _scenes;
    std::map<std::string, Place> _places;
    bool _isReached = true;  // does the reader come to what follows?

    Stage _stage;
    Once _once, _backgroundOnce;
    std::map<int, Once> _actorsOnce;
    std::map<int, int> _moves;  // to another place when the scene is over; 0: away
    std::string _speaker;       // of the last message
    std::string _face;          // which the last message would show beside a choice
};

}  // namespace localgame::script
