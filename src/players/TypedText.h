#pragma once

#include <string_view>

// What is wrong with a text that the player typed, as the key of a message; empty when nothing is.
namespace rosarium {

// The field is emptied after this one: she could not see what to take out.
inline constexpr std::string_view nicknameHasEmoji = "NICKNAME_CAUTION1";

std::string_view NicknameProblem(std::string_view name);
std::string_view IntroductionProblem(std::string_view introduction);
// For messages to friends, and those that go with a request.
std::string_view MessageProblem(std::string_view message);

}  // namespace rosarium
