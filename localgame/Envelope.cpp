#include "localgame/Envelope.h"

#include <openssl/evp.h>

#include <memory>
#include <optional>

namespace localgame {
namespace {

std::string FromBase64(std::string_view text) {
    if (text.empty() || text.size() % 4) return {};
    std::string bytes(text.size() / 4 * 3, '\0');
    int length =
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                        reinterpret_cast<const unsigned char*>(text.data()), static_cast<int>(text.size()));
    if (length < 0) return {};
    bytes.resize(static_cast<size_t>(length) - (text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0));
    return bytes;
}

std::optional<std::string> Decrypt(const std::string& bytes, std::string_view key, const std::string& iv) {
    if (key.size() != 16 || iv.size() != 16) return std::nullopt;
    auto data = [](auto& text) { return reinterpret_cast<const unsigned char*>(text.data()); };
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                           EVP_CIPHER_CTX_free);
    std::string plain(bytes.size() + 16, '\0');
    auto* out = reinterpret_cast<unsigned char*>(plain.data());
    int length = 0, rest = 0;
    bool good = EVP_DecryptInit_ex(cipher.get(), EVP_aes_128_cbc(), nullptr, data(key), data(iv)) &&
                EVP_DecryptUpdate(cipher.get(), out, &length, data(bytes), static_cast<int>(bytes.size())) &&
                EVP_DecryptFinal_ex(cipher.get(), out + length, &rest);
    if (!good) return std::nullopt;
    plain.resize(static_cast<size_t>(length + rest));
    return plain;
}

std::string ReadUuid(const Json& header, std::string_view key) {
    std::string uuid = header.GetAsString("uuid");
    if (header.GetAsInt("request_encrypt_type", 0) == 2)
        uuid = Decrypt(FromBase64(uuid), key, FromBase64(header.GetAsString("iv"))).value_or("");
    if (uuid.empty()) throw Refusal{"0002", "PlatformAuthError", "The identifier cannot be read."};
    return uuid;
}

}  // namespace

Envelope ReadEnvelope(std::string_view body, std::string_view key) {
    Json json = Json::Parse(body);
    if (!json["header"].IsObject() || !json["requests"].IsArray())
        throw Refusal{"0101", "ParametersError", "A request has a header and requests."};
    Envelope envelope{ReadUuid(json["header"], key), {}};
    for (const Json& request : json["requests"].Elements())
        envelope.actions.push_back({request.GetAsString("action"), request["data"]});
    return envelope;
}

}  // namespace localgame
