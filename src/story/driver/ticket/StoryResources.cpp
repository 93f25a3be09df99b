/*
 * Gathers the names that scenes need and finds the scenes ahead, breadth first. Both lean on
 * AddOnce, which keeps the order of first appearance; for scenes it compares addresses.
 */
#include "story/driver/ticket/StoryResources.h"

#include <algorithm>

namespace rosarium {
namespace {

template <class T>
void AddOnce(std::vector<T>& list, T value) {
    if (std::ranges::find(list, value) == list.end()) list.push_back(std::move(value));
}

void AddName(std::vector<std::string>& list, const std::string& name) {
    if (!name.empty()) AddOnce(list, name);
}

}  // namespace

void StoryResources::Add(const StoryScene& scene) {
    AddName(Backgrounds, scene.Background.ImageName);
    for (const Scenes::Character& character : scene.Characters) AddName(Characters, character.ImageName);
    scene.CutIn.ForEach([&](auto& cutIn) { AddName(CutIns, cutIn.ImageName); });
    scene.Speech.Voice.ForEach([&](auto& sound) { AddOnce(Voices, sound); });
    NeedsEffects = NeedsEffects || !scene.AnimationEffects.empty();
}

std::vector<const StoryScene*> ScenesAhead(const StoryTicket& ticket, const StoryScene& scene, size_t count) {
    std::vector<const StoryScene*> ahead{&scene};
    auto reach = [&](const std::string& code) {
        ticket.Find(code).ForEach([&](auto& next) { AddOnce(ahead, &next); });
    };
    // The list is its own queue, hence the index: reach may reallocate it. With count 3, a start S
    // with answers to A and B, and A leading to C, it grows to S, A, B, C and stops. S is then
    // removed, and a surplus from many answers is cut off.
    for (size_t i = 0; i < ahead.size() && ahead.size() <= count; ++i) {
        const StoryScene& from = *ahead[i];
        if (from.Choices.empty()) reach(from.NextSceneCode);
        for (const Scenes::SelectOption& option : from.Choices) reach(option.NextScene);
    }
    ahead.erase(ahead.begin());
    ahead.resize(std::min(ahead.size(), count));
    return ahead;
}

}  // namespace rosarium
