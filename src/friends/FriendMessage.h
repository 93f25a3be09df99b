/*
 * Holds one message as the server sends it, and makes the request that lists them; checkDelete is
 * not read from the server but is the tick on the history page.
 */
#pragma once

#include <string>

#include "core/store/UserConfig.h"
#include "foundations/Record.h"

namespace rosarium::friends {

struct FriendMessage {
    enum class SenderType { Friend, Me, Other };
    enum class Key { Received, All };

    int64_t user_social_id = 0;
    std::string nickname;  // of the other player, whoever has written
    std::string friend_search_code;
    std::string message_text;
    int64_t send_date = 0;
    SenderType sender_type = SenderType::Friend;
    bool checkDelete = false;

    // The parameters of "friendmessage/list".
    static JsonValue::Object ListOf(Key key) {
        JsonValue::Object parameters{{"message_key", int(key)}};
        // The mask is sent only while the setting is off; otherwise the key is left out.
        if (!UserConfig::FixedPhraseMessageDispFlg.Get()) parameters.emplace_back("greeting_mask_flg", 1);
        return parameters;
    }

    void Read(Fields& fields) {
        fields.Optional(
            NAMED(user_social_id, nickname, friend_search_code, message_text, send_date, sender_type));
        // An event's id lands in the same field, so the pages work with one id.
        fields.Optional("scenario_event_user_social_id", user_social_id);
    }
};

}  // namespace rosarium::friends
