#include "localgame/Marks.h"

#include <map>

namespace localgame {
namespace {

// Codes are texts or numbers, alone or in a list, bare or in a row of their own.
void CollectCodes(const Json& value, std::set<std::string>& codes) {
    if (value.IsArray()) {
        for (const Json& element : value.Elements()) CollectCodes(element, codes);
    } else if (value.IsObject()) {
        for (auto& [key, member] : value.Members()) CollectCodes(member, codes);
    } else if (!value.IsNull()) {
        codes.insert(value.As<std::string>().GetOrElse(value.Text()));
    }
}

}  // namespace

bool NoteSeen(Visit& visit, const std::string& action) {
    // The action, and the parameter that says what was seen.
    static const std::map<std::string, const char*> marks{
        {"appealcombinedsale/save", "appeal_combinedsale_cd"},
        {"card/read", "card_cd"},
        {"cardshop/read", "card_cd"},
        {"collect/appeal/save", "event_cd"},
        {"entryflash/read", "entryflash_cd"},
        {"event/appeal/save", "event_cd"},
        {"letter/read", "user_letter_id"},
        {"mypageframe/read", "mypageframe_cd"},
        {"news/read", "id"},
        {"privatenews/read", "private_news_cd"},
        {"specialvoice/read", "special_voice_list"},
        {"still/read", "still_cd"},
        {"story/readspecial", "ticket_cd"},
        {"tutorial/savefirstuse", "key_name"}};
    auto mark = marks.find(action);
    if (mark == marks.end()) return false;
    CollectCodes(visit.asked[mark->second], visit.player.seen[action]);
    return true;
}

}  // namespace localgame
