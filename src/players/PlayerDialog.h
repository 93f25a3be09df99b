#pragma once

#include <memory>
#include <string>
#include <vector>

#include "avatar/rig/ThumbnailLoader.h"
#include "engine/input/TextField.h"
#include "foundations/Option.h"
#include "purchase/ValueChanges.h"
#include "ui/Ask.h"

namespace rosarium {

// A question or a report about a player, or about what she wrote. Title, buttons and the names of facts are
// keys; all else stands as it is given, so nothing that a player typed is ever looked up.
class PlayerDialog : public Modal {
  public:
    static void Describe(Description& d);

    enum Answer { No, Yes };
    struct Fact {
        std::string name, value;
    };
    struct Who {
        std::string friend_search_code;
        std::string nickname;
        std::vector<Fact> facts;  // up to three
        std::string line;
    };
    struct GoldChange {
        int64_t before = 0, after = 0;
    };
    struct Content {
        std::string title;
        Option<Who> who;
        std::string sentence;
        std::string quote;
        std::shared_ptr<std::string> input;  // what the field begins with; it follows what she types
        std::string caution;
        std::string note;
        Option<GoldChange> gold;
        std::string yes;  // empty: a report, which can only be closed
        std::string no;
        bool needsAnswer = false;        // no close button, and a tap beside it does nothing
        bool ignoresTapsBeside = false;  // but the close button is there
        bool destroys = false;           // what she agrees to cannot be undone
    };
    void Fill(const Content& content);

  protected:
    void Start() override;

  private:
    void ShowWho(const Who& who);
    void FollowInput(std::shared_ptr<std::string> text);

    Ref<Node> _close, _who, _quoteWell;
    Ref<ValueChanges> _gold;
    Ref<PlayerThumbnail> _avatar;
    std::vector<Ref<Node>> _wells;
    Ref<Label> _name, _line, _sentence, _quote, _caution, _note;
    Ref<TextField> _input;
    bool _ignoresTapsBeside = false;
};

// True when she has agreed.
Routine<bool> Agrees(PlayerDialog::Content question);
Routine<> Tell(PlayerDialog::Content report);

// Puts a player's ID on the clipboard, and says so.
Routine<> CopyID(std::string id, std::string messageKey = "ID_COPY_MESSAGE");

}  // namespace rosarium
