/*
 * Encrypts and decrypts byte strings through OpenSSL, and offers Base64, SHA-1 and random texts
 * beside that. The AES and DES functions all end in RunCipher, which checks the lengths, runs the
 * cipher and gives none on any failure. AesFor picks the AES variant by the key's length, while
 * RunDes builds its key from three copies of the given one. The Base64 variants wrap the AES ones
 * and pass a none through. No state is kept between calls.
 */
#include "foundations/Crypt.h"

#include <fmt/format.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <random>

#include "engine/base/Log.h"

namespace rosarium {
namespace {

enum class Direction { Decrypt, Encrypt };

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

Option<std::string> RunCipher(const EVP_CIPHER* cipher, std::string_view input, std::string_view key,
                              std::string_view iv, Direction direction) {
    // An empty input is none in both directions, although the cipher itself would turn an empty
    // text into a block of padding.
    if (input.empty()) return {};
    // The null check must come first, as the vector's length is asked of the cipher. A null cipher
    // means that AesFor knows no variant for the key's length.
    if (!cipher || iv.size() != static_cast<size_t>(EVP_CIPHER_get_iv_length(cipher))) {
        LOG_ERROR("no cipher has a key of {} bytes and a vector of {}", key.size(), iv.size());
        return {};
    }
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                            EVP_CIPHER_CTX_free);
    // Padding can add up to a whole block: 16 bytes encrypted with AES become 32. The surplus is
    // cut off below.
    std::string output(input.size() + EVP_MAX_BLOCK_LENGTH, '\0');
    int length = 0, rest = 0;
    // The steps depend on their order: Update sets the length at which Final goes on writing. When
    // decrypting, Final also checks the padding, where a wrong key or damaged bytes can show.
    if (!EVP_CipherInit_ex(context.get(), cipher, nullptr, Bytes(key), Bytes(iv),
                           direction == Direction::Encrypt) ||
        !EVP_CipherUpdate(context.get(), Bytes(output), &length, Bytes(input),
                          static_cast<int>(input.size())) ||
        !EVP_CipherFinal_ex(context.get(), Bytes(output) + length, &rest))
        return {};
    output.resize(static_cast<size_t>(length + rest));
    return output;
}

const EVP_CIPHER* AesFor(std::string_view key) {
    switch (key.size()) {
        case 16: return EVP_aes_128_cbc();
        case 24: return EVP_aes_192_cbc();
        case 32: return EVP_aes_256_cbc();
        default: return nullptr;
    }
}

// Three rounds with one key are plain DES, which the library itself no longer offers.
Option<std::string> RunDes(std::string_view bytes, std::string_view key, Direction direction) {
    // The key is passed as the vector too, so the check of the vector's length also turns away any
    // key that is not 8 bytes long. Tripled, 8 bytes make the 24 that this cipher takes.
    return RunCipher(EVP_des_ede3_cbc(), bytes, fmt::format("{0}{0}{0}", key), key, direction);
}

}  // namespace

Option<std::string> Crypt::Encrypt(std::string_view bytes, std::string_view key, std::string_view iv) {
    return RunCipher(AesFor(key), bytes, key, iv, Direction::Encrypt);
}

Option<std::string> Crypt::Decrypt(std::string_view bytes, std::string_view key, std::string_view iv) {
    return RunCipher(AesFor(key), bytes, key, iv, Direction::Decrypt);
}

Option<std::string> Crypt::EncryptUTF8Base64(std::string_view text, std::string_view key,
                                             std::string_view iv) {
    return Encrypt(text, key, iv).Map(ToBase64);
}

Option<std::string> Crypt::DecryptUTF8Base64(std::string_view text, std::string_view key,
                                             std::string_view iv) {
    return FromBase64(text).FlatMap([&](const std::string& bytes) { return Decrypt(bytes, key, iv); });
}

// Encrypt does not put the vector into its output, so the caller has to keep it for Decrypt.
// Without random bytes this throws instead of returning the zeros.
std::string Crypt::MakeIV() {
    std::string iv(16, '\0');
    if (RAND_bytes(Bytes(iv), 16) != 1) throw std::runtime_error("no random bytes");
    return iv;
}

Option<std::string> Crypt::EncryptDes(std::string_view bytes, std::string_view key) {
    return RunDes(bytes, key, Direction::Encrypt);
}

Option<std::string> Crypt::DecryptDes(std::string_view bytes, std::string_view key) {
    return RunDes(bytes, key, Direction::Decrypt);
}

std::string Crypt::ToBase64(std::string_view bytes) {
    // Every 3 bytes begun take 4 signs, and one more byte holds the zero that EVP_EncodeBlock
    // writes at the end. For 4 bytes that is 9, of which 8 remain after the resize.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(
        static_cast<size_t>(EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size()))));
    return text;
}

Option<std::string> Crypt::FromBase64(std::string_view text) {
    std::string bytes(text.size() / 4 * 3, '\0');
    int length =
        text.size() % 4 ? -1 : EVP_DecodeBlock(Bytes(bytes), Bytes(text), static_cast<int>(text.size()));
    if (length < 0) return {};
    // EVP_DecodeBlock counts the padding as decoded bytes, so one is taken off for each closing
    // "=": "QQ==" yields 3, of which 1 is kept.
    bytes.resize(static_cast<size_t>(length) - (text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0));
    return bytes;
}

std::string Hash::MakeSHA1(std::string_view text) {
    std::array<unsigned char, 20> digest;
    EVP_Digest(text.data(), text.size(), digest.data(), nullptr, EVP_sha1(), nullptr);
    // Two digits a byte, with a leading zero where needed; without it 0x0a would shorten the text.
    return fmt::format("{:02x}", fmt::join(digest, ""));
}

std::string StringUtils::GeneratePassword(size_t length) {
    constexpr std::string_view PASSWORD_CHARS =
        "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
    std::random_device device;
    // Both bounds are included, hence the size less one.
    std::uniform_int_distribution<size_t> pick(0, PASSWORD_CHARS.size() - 1);
    std::string password(length, ' ');
    for (char& sign : password) sign = PASSWORD_CHARS[pick(device)];
    return password;
}

}  // namespace rosarium
