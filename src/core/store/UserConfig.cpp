#include "core/store/UserConfig.h"

#include <fmt/format.h>

namespace rosarium {
namespace {

const UserConfig::Text completeTicketKey{"complete_ticket_result_key"},
    completeTicketResult{"complete_ticket_result"};

UserConfig::Text CharaName(std::string_view code) {
    return UserConfig::Text(fmt::format("chara_mst_chara_name_{}", code));
}
UserConfig::Flag SecretEnd(int character) {
    return UserConfig::Flag(fmt::format("scenario_event_secret_end_is_open_{}", character));
}

}  // namespace

std::string UserConfig::GetCharaMstCharaName(std::string_view charaCode) {
    return CharaName(charaCode).Get();
}
void UserConfig::SetCharaMstCharaName(std::string_view charaCode, const std::string& name) {
    CharaName(charaCode).Set(name);
}

std::string UserConfig::GetCompleteTicketResult(std::string_view key) {
    return completeTicketKey.Get() == key ? completeTicketResult.Get() : "";
}
void UserConfig::SetCompleteTicketResult(const std::string& key, const std::string& rawResult) {
    completeTicketKey.Set(key);
    completeTicketResult.Set(rawResult);
}

bool UserConfig::GetScenarioEventSecretEndIsOpen(int character) { return SecretEnd(character).Get(); }
void UserConfig::SetScenarioEventSecretEndIsOpen(int character) { SecretEnd(character).Set(true); }
void UserConfig::DeleteScenarioEventSecretEndIsOpen() {
    for (int character = -1; character < 20; ++character) SecretEnd(character).Delete();
}

}  // namespace rosarium
