#pragma once

#include <string>
#include <string_view>

#include "foundations/Option.h"

// Texts here are bytes as they come. None stands for an empty input, and for whatever cannot be taken apart:
// a wrong key, damaged bytes.
namespace rosarium {

namespace Crypt {
// AES in CBC mode; the key has 16, 24 or 32 bytes, the vector 16.
Option<std::string> Encrypt(std::string_view bytes, std::string_view key, std::string_view iv);
Option<std::string> Decrypt(std::string_view bytes, std::string_view key, std::string_view iv);
// The same, with the encrypted side in Base64.
Option<std::string> EncryptUTF8Base64(std::string_view text, std::string_view key, std::string_view iv);
Option<std::string> DecryptUTF8Base64(std::string_view text, std::string_view key, std::string_view iv);
// 16 random bytes.
std::string MakeIV();

// DES with a key of 8 bytes that is its vector too. Only for files that have always been written so.
Option<std::string> EncryptDes(std::string_view bytes, std::string_view key);
Option<std::string> DecryptDes(std::string_view bytes, std::string_view key);

std::string ToBase64(std::string_view bytes);
Option<std::string> FromBase64(std::string_view text);
}  // namespace Crypt

namespace Hash {
// 40 hexadecimal digits in lower case.
std::string MakeSHA1(std::string_view text);
}  // namespace Hash

namespace StringUtils {
// Random letters and digits.
std::string GeneratePassword(size_t length);
}  // namespace StringUtils

}  // namespace rosarium
