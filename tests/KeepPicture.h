#pragma once

#include <string>
#include <string_view>

// Keeps what a test has drawn, for the eye, as build/pictures/NAME.png. Where over a hundredth of it looks
// different from what was drawn there last, ./test names the picture, and the former one stays in
// build/pictures/former/ until the next time. So each picture of a run needs a name of its own.
void KeepPicture(const std::string& name, std::string_view png);
