/*
 * Chooses what the event's characters say at a given timing. First a speaker is settled: the
 * character asked for, the partner, or, before the route branches, one of the route's characters
 * in turn. Then the speaker's lines for that timing are gathered, and the caller gets all of them,
 * the first or a random one. The last speaker is kept for the whole game, while a VoiceController
 * remembers the last line for its own screen only.
 */
#include "events/scenario/Voices.h"

#include <algorithm>

#include "engine/scene/Game.h"
#include "events/state/Lookup.h"
#include "foundations/Random.h"

namespace rosarium::scenario {
namespace {

using EventChara = ScenarioEvent::EventChara;

// Across all screens, so that the next one begins with another.
struct LastSpeaker {
    size_t charaIndex = 0;
};

Option<EventChara> GetRandomEventChara(const std::vector<EventChara>& charas) {
    // An empty list would make the remainder below divide by zero, and a single character would
    // leave the range 1 to 0, which the distribution does not allow.
    if (charas.empty()) return {};
    if (charas.size() == 1) return charas.front();

    size_t& last = Game::Current().Keep<LastSpeaker>().charaIndex;
    // Steps on by 1 to size - 1 places, so the same place never comes twice running in a list of
    // the same size. With three characters and last at 1, the step is 1 or 2 and leads to 2 or 0.
    last = (last + std::uniform_int_distribution<size_t>(1, charas.size() - 1)(Random())) % charas.size();
    return charas[last];
}

Option<EventChara> SpeakerOf(const ScenarioEvent& event, const UserStatus& status,
                             const std::string& charaCode) {
    // Each call here moves the turn on, even if the chosen character turns out to have no line.
    if (charaCode.empty() && !status.IsBranched())
        return GetRandomEventChara(
            AllWith(event.event_chara, &EventChara::event_route_cd, status.event_route_cd));

    for (const EventChara& chara : event.event_chara) {
        bool isPartner = chara.chara_cd == status.chara_cd && chara.event_chara_cd == status.event_chara_cd;
        // Without a code both of the partner's codes must match; with one, the first character
        // bearing it is taken.
        if (charaCode.empty() ? isPartner : chara.chara_cd == charaCode) return chara;
    }
    return {};
}

Option<Voice> AnyOf(const std::vector<Voice>& voices) {
    if (auto voice = Sample(voices)) return *voice;
    return {};
}

}  // namespace

std::string_view VoiceIdentification::ChapterTiming(const UserStatus& status) {
    if (status.IsReadingChapter(1)) return TIMING_CHAPTER_1;
    if (status.IsReadingChapter(2)) return TIMING_CHAPTER_2;
    // SelectVoice takes this empty timing as a sign to stay silent.
    return status.IsReadingChapter(3) ? TIMING_CHAPTER_3 : "";
}

std::vector<Voice> VoiceIdentification::VoicesOf(const EventChara& chara, std::string_view timing) {
    std::vector<Voice> voices;
    for (const EventChara::Voice& row : AllWith(chara.voice_list, &EventChara::Voice::voice_timing, timing))
        voices.push_back({row.voice_cd, row.sheet, chara.chara_cd, row.message_text});
    return voices;
}

std::vector<Voice> VoiceIdentification::FindAllVoicesByTiming(const ScenarioEvent& event,
                                                              const UserStatus& status,
                                                              std::string_view timing,
                                                              const std::string& charaCode) {
    Option<EventChara> speaker = SpeakerOf(event, status, charaCode);
    return speaker ? VoicesOf(*speaker, timing) : std::vector<Voice>();
}

Option<Voice> VoiceIdentification::FindVoiceByTiming(const ScenarioEvent& event, const UserStatus& status,
                                                     std::string_view timing, const std::string& charaCode) {
    std::vector<Voice> voices = FindAllVoicesByTiming(event, status, timing, charaCode);
    // Takes the first line in the record's order, so only the speaker can vary here, not the line.
    if (voices.empty()) return {};
    return voices.front();
}

Option<Voice> VoiceIdentification::RandomRouteVoice(const ScenarioEvent& event, const std::string& routeCode,
                                                    std::string_view timing) {
    std::vector<EventChara> charas = AllWith(event.event_chara, &EventChara::event_route_cd, routeCode);
    // The character is drawn before the line, so having more lines does not make a character more
    // likely to speak.
    if (auto chara = Sample(charas)) return AnyOf(VoicesOf(*chara, timing));
    return {};
}

Option<Voice> VoiceController::SelectVoice(const ScenarioEvent& event, const UserStatus& status,
                                           std::string_view timing) {
    // Leaves _prevVoice as it was, so the line before a silent moment is still not repeated after
    // it.
    if (timing.empty()) return {};
    std::vector<Voice> voices = VoiceIdentification::FindAllVoicesByTiming(event, status, timing);
    std::vector<Voice> others = voices;
    std::erase_if(others, [this](const Voice& voice) { return voice.SoundName() == _prevVoice; });

    // When the only line is the one just heard, the others are empty and that line is played again
    // rather than none.
    Option<Voice> voice = AnyOf(others.empty() ? voices : others);
    // Finding no line clears the memory, so the next choice leaves nothing out.
    _prevVoice = voice ? voice->SoundName() : "";
    return voice;
}

}  // namespace rosarium::scenario
