#include "core/store/UserIdentifier.h"

#include "core/store/Setting.h"
#include "core/store/StoreKeys.h"
#include "engine/base/Log.h"
#include "foundations/Crypt.h"

namespace rosarium {
namespace {

constexpr size_t uuidLength = 36;

bool IsUuid(const std::string& text) {
    return text.size() == uuidLength && text.find_first_not_of("0123456789ABCDEF-") == text.npos;
}

std::string NewUuid() {
    std::string bytes = Crypt::MakeIV();
    bytes[6] = static_cast<char>((bytes[6] & 0x0F) | 0x40);
    bytes[8] = static_cast<char>((bytes[8] & 0x3F) | 0x80);
    std::string uuid;
    for (size_t i = 0; i < bytes.size(); ++i)
        uuid += fmt::format("{}{:02X}", i == 4 || i == 6 || i == 8 || i == 10 ? "-" : "",
                            static_cast<uint8_t>(bytes[i]));
    return uuid;
}

// The player's only way back into the account may be a stored identity that cannot be read today.
void KeepUnreadable(const std::string& entry, const std::string& hidden) {
    std::string name = entry + ".unreadable";
    while (AppPreferences().Has(name)) name += "+";
    AppPreferences().SetString(name, hidden);
    LOG_ERROR("the identity of this installation cannot be read: it is kept, and a new one made");
}

}  // namespace

std::string UserIdentifier::GetUUID() {
    const auto& keys = Game::Current().Keep<StoreKeys>();
    std::string hidden = AppPreferences().GetString(keys.uuidEntry);
    auto stored = Crypt::DecryptUTF8Base64(hidden, keys.uuidKey, keys.uuidIv);
    if (stored.Exists(IsUuid)) return *stored;
    if (!hidden.empty()) KeepUnreadable(keys.uuidEntry, hidden);

    std::string made = NewUuid();
    AppPreferences().SetString(keys.uuidEntry,
                               Crypt::EncryptUTF8Base64(made, keys.uuidKey, keys.uuidIv).Get());
    AppPreferences().Save();
    return made;
}

}  // namespace rosarium
