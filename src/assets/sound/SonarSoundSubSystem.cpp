/*
 * Plays sounds on five channels that are made once, and tells CompletionDelegate when a sound is
 * over. A name leads through _sheets to a sound file; Play then takes a channel of the right kind,
 * and Prepare may have had the file read beforehand. Update, run in the Deliver phase, finds the
 * channels that fell silent, while Stop and Play report at once what they cut off. The flag
 * isHeard marks a sound whose end is still to be told, and is cleared or handed over before the
 * delegate is called, so that no end is told twice.
 */
#include "assets/sound/SonarSoundSubSystem.h"

#include <algorithm>

#include "assets/InnerPath.h"
#include "core/Const.h"
#include "core/CoreManager.h"
#include "engine/base/Log.h"
#include "platform/Platform.h"

namespace rosarium {
namespace {

constexpr const char* BuildInCueSheetNames[] = {Const::CueSeetName_BUILDIN_SE, Const::CueSeetName_BUILDIN_BGM,
                                                Const::CueSeetName_BUILDIN_VOICE};

struct SonarCueInfo {
    std::string_view CueSheet;
    std::string_view Cue;
};

// "SHEET/cue", with exactly one slash.
Option<SonarCueInfo> ReadCueInfo(std::string_view sourceName) {
    size_t slash = sourceName.find('/');
    if (slash == sourceName.npos || sourceName.find('/', slash + 1) != sourceName.npos) return {};
    // "BUILDIN_BGM/1001" has its slash at 11, which gives the sheet "BUILDIN_BGM" and the cue
    // "1001"; "a/b/c" was turned away above.
    return SonarCueInfo{sourceName.substr(0, slash), sourceName.substr(slash + 1)};
}

float InSeconds(int milliseconds) { return static_cast<float>(milliseconds) / 1000; }

void SetFades(SoundPlayer& player, const SoundFadeSetting& setting) {
    SoundFadeKind kind = setting.FadeKind;
    if (kind == SoundFadeKind::FadeInOut || kind == SoundFadeKind::FadeInOnly)
        player.fadeIn = InSeconds(setting.FadeInTime);
    if (kind == SoundFadeKind::FadeInOut || kind == SoundFadeKind::FadeOutOnly)
        player.fadeOut = InSeconds(setting.FadeOutTime);
}

}  // namespace

SonarSoundSubSystem& CoreManager::Sound() { return SonarSoundSubSystem::Instance(); }

SonarSoundSubSystem::SonarSoundSubSystem() {
    Game& game = Game::Current();
    using enum SoundChannelKind;
    // One channel for music, two each for effects and voices: two effects can sound together, a
    // third takes over one of them. Each kind needs at least one, since FindSoundSource relies on
    // it. The list must not grow later, because Play holds a reference into it while it works.
    for (SoundChannelKind kind : {Bgm, Se, Se, Voice, Voice}) {
        _channels.push_back({kind, game.Keep<Platform>().sound->MakePlayer()});
    }
    for (const char* name : BuildInCueSheetNames) AddCueSheet(name);
    game.At(Game::Phase::Deliver, [this] { Update(); });
}

// --- playing ---

bool SonarSoundSubSystem::SonarSoundChannel::IsPlaying() const {
    // Preparing counts as well; otherwise Update would report a sound as ended while its file is
    // still being read, and its channel would pass for free.
    return player.State() == SoundState::Preparing || player.State() == SoundState::Playing;
}

void SonarSoundSubSystem::Play(SoundChannelKind channelKind, const std::string& sourceName, bool doLoop,
                               Option<SoundFadeSetting> fadeSetting) {
    auto info = ReadCueInfo(sourceName);
    if (!info) return;
    std::string cue(info->Cue);
    const SoundFile* sound = FindSound(sourceName);
    if (!sound) {
        LOG_WARNING("[{}] は登録されていません。", sourceName);
        // Update tells of this cue in a later frame, not within this call.
        _missing.emplace_back(Game::Current().Time().Frame(), cue);
        return;
    }
    SonarSoundChannel& channel = FindSoundSource(channelKind);
    // The same music goes on instead of beginning anew, and the new call's loop and fades are not
    // applied. Only the cue is compared, not the sheet.
    if (channelKind == SoundChannelKind::Bgm && channel.IsPlaying() && channel.cue == cue) {
        return channel.player.Pause(false);
    }
    // What it played fades out as it was told to, while the new sound begins.
    channel.player.Stop();
    bool wasHeard = std::exchange(channel.isHeard, true);
    std::string lastCue = std::exchange(channel.cue, std::move(cue));
    channel.source = sourceName;
    if (fadeSetting) SetFades(channel.player, *fadeSetting);
    channel.player.loop = doLoop;
    channel.player.SetVolume(_volume.Loudness(channelKind));
    // Prepared bytes serve one playing: extract takes them out, and the next one goes back to the
    // file unless Prepare is called anew. Without bytes the file is played directly.
    auto prepared = _prepared.extract(sourceName);
    auto bytes = prepared ? prepared.mapped().Take() : nullptr;
    channel.player.Play(bytes ? SoundFile(std::move(bytes)) : *sound);
    channel.lastPlayTime = Game::Current().Time().Now();
    // Last, since whoever hears it may play something else, or take the sheet away.
    if (wasHeard) TellEnd(lastCue);
}

std::string SonarSoundSubSystem::Music() const {
    for (const SonarSoundChannel& channel : _channels) {
        if (channel.kind == SoundChannelKind::Bgm && channel.IsPlaying()) return channel.source;
    }
    return {};
}

void SonarSoundSubSystem::Prepare(const std::vector<std::string>& soundNames) {
    decltype(_prepared) next;
    for (const std::string& name : soundNames) {
        const SoundFile* sound = FindSound(name);
        // A reading that was already asked for moves over with its result; what stays behind in
        // _prepared is dropped at the end.
        if (auto known = _prepared.extract(name)) {
            next.insert(std::move(known));
        } else if (sound) {
            // The worker gets its own copy of the SoundFile, since the sheet may be gone before it
            // reads.
            next[name] = Game::Current().Keep<Platform>().workers->Run(
                [sound = *sound] { return std::make_shared<const std::string>(ReadSound(sound)); });
        }
    }
    _prepared = std::move(next);
}

// One that is free, else the one that has played for longest.
SonarSoundSubSystem::SonarSoundChannel& SonarSoundSubSystem::FindSoundSource(SoundChannelKind kind) {
    SonarSoundChannel* oldest = nullptr;
    for (SonarSoundChannel& channel : _channels) {
        if (channel.kind != kind) continue;
        if (!channel.IsPlaying()) return channel;
        // With voices begun at 3.0 and 5.0, a third takes the channel of the one from 3.0.
        if (!oldest || channel.lastPlayTime < oldest->lastPlayTime) oldest = &channel;
    }
    return *oldest;
}

void SonarSoundSubSystem::Stop(SonarSoundChannel& channel, bool immediately) {
    if (immediately) channel.player.fadeOut = 0;
    channel.player.Stop();
    // Clearing isHeard here keeps Update from reporting the same end again once the channel is
    // silent. The delegate hears of it now, even if the sound still fades out.
    if (std::exchange(channel.isHeard, false)) TellEnd(channel.cue);
}

// Both the cue and the delegate may be replaced by what it does.
void SonarSoundSubSystem::TellEnd(std::string cue) {
    if (OnCompletionDelegate delegate = CompletionDelegate) delegate(cue);
}

void SonarSoundSubSystem::Update() {
    for (SonarSoundChannel& channel : _channels) {
        if (!channel.IsPlaying() && std::exchange(channel.isHeard, false)) TellEnd(channel.cue);
    }
    uint64_t frame = Game::Current().Time().Frame();
    // Entries are added in frame order, so the oldest stands in front. A cue missed in frame 120
    // is told from frame 121 on. If the delegate asks for a missing sound again, that entry
    // carries the present frame and waits, so the loop comes to an end.
    while (!_missing.empty() && _missing.front().first < frame) {
        std::string cue = std::move(_missing.front().second);
        _missing.erase(_missing.begin());
        TellEnd(std::move(cue));
    }
}

// --- stopping and asking ---

template <class Condition>
void SonarSoundSubSystem::StopIf(SoundChannelKind kind, bool immediately, Condition condition) {
    for (SonarSoundChannel& channel : _channels) {
        if (channel.kind == kind && channel.IsPlaying() && condition(channel)) Stop(channel, immediately);
    }
}

void SonarSoundSubSystem::Stop(SoundChannelKind channelKind, bool stopImmediately) {
    StopIf(channelKind, stopImmediately, [](const SonarSoundChannel&) { return true; });
}

void SonarSoundSubSystem::Stop(SoundChannelKind channelKind, const std::string& sourceName,
                               bool stopImmediately) {
    auto info = ReadCueInfo(sourceName);
    auto first = std::ranges::find_if(_channels, [&](const SonarSoundChannel& channel) {
        // Only the first channel with this cue is stopped, whatever its sheet; a name that can't
        // be read matches none.
        return channel.kind == channelKind && channel.IsPlaying() && info && channel.cue == info->Cue;
    });
    if (first != _channels.end()) Stop(*first, stopImmediately);
}

void SonarSoundSubSystem::StopLoop(SoundChannelKind channelKind, bool stopImmediately) {
    StopIf(channelKind, stopImmediately,
           [](const SonarSoundChannel& channel) { return channel.player.loop; });
}

void SonarSoundSubSystem::Pause(SoundChannelKind channelKind, bool sw) {
    for (SonarSoundChannel& channel : _channels) {
        if (channel.kind == channelKind) channel.player.Pause(sw);
    }
}

template <class Condition>
bool SonarSoundSubSystem::HasPlaying(SoundChannelKind kind, Condition condition) const {
    return std::ranges::any_of(_channels, [&](const SonarSoundChannel& channel) {
        return channel.kind == kind && channel.IsPlaying() && condition(channel);
    });
}

bool SonarSoundSubSystem::IsPlaying(SoundChannelKind channelKind) const {
    return HasPlaying(channelKind, [](const SonarSoundChannel&) { return true; });
}

bool SonarSoundSubSystem::IsPlaying(SoundChannelKind channelKind, const std::string& soundName) const {
    auto info = ReadCueInfo(soundName);
    return HasPlaying(channelKind,
                      [&](const SonarSoundChannel& channel) { return info && channel.cue == info->Cue; });
}

void SonarSoundSubSystem::SonarSoundVolume::Changed(SoundChannelKind kind) {
    for (SonarSoundChannel& channel : sound._channels) {
        if (channel.kind == kind) channel.player.SetVolume(Loudness(kind));
    }
}

// --- cue sheets ---

const SoundFile* SonarSoundSubSystem::FindSound(const std::string& sourceName) const {
    auto info = ReadCueInfo(sourceName);
    auto sheet = info ? _sheets.find(info->CueSheet) : _sheets.end();
    if (sheet == _sheets.end()) return nullptr;
    auto cue = sheet->second.find(info->Cue);
    // The pointer leads into _sheets and is good only until that sheet is replaced or removed.
    return cue == sheet->second.end() ? nullptr : &cue->second;
}

bool SonarSoundSubSystem::IsSoundAvailable(const std::string& soundName) const {
    return FindSound(soundName);
}

SonarSoundSubSystem::AddCueSheetStatus SonarSoundSubSystem::AddCueSheet(const std::string& cueSheetName) {
    CueSheet sheet;
    // The name may come from the server, and has to stay in this folder.
    auto name = InnerPath(cueSheetName);
    if (name == cueSheetName && name->find('/') == name->npos) {
        // With the error code, a folder that is not there gives no files instead of an exception,
        // and the empty sheet is then turned away as CueFileNotFound.
        std::error_code missing;
        auto folder = Game::Current().Keep<Platform>().folders.content / "sound" / *name;
        for (auto& file : std::filesystem::directory_iterator(folder, missing)) {
            // The cue is the file name without its ending: "1001.ogg" becomes "1001".
            if (file.path().extension() == ".ogg") sheet[file.path().stem()] = file.path();
        }
    }
    return AddCueSheet(cueSheetName, std::move(sheet));
}

SonarSoundSubSystem::AddCueSheetStatus SonarSoundSubSystem::AddCueSheet(const std::string& cueSheetName,
                                                                        CueSheet sheet) {
    if (_sheets.contains(cueSheetName)) return AddCueSheetStatus::AlreadyRegistered;
    if (sheet.empty()) {
        LOG_WARNING("there is no cue sheet {}", cueSheetName);
        return AddCueSheetStatus::CueFileNotFound;
    }
    _sheets[cueSheetName] = std::move(sheet);
    return AddCueSheetStatus::Success;
}

void SonarSoundSubSystem::ReplaceCueSheet(const std::string& cueSheetName, CueSheet sheet) {
    // Unlike AddCueSheet this checks nothing: it also takes a new name or an empty sheet.
    _sheets[cueSheetName] = std::move(sheet);
}

void SonarSoundSubSystem::RemoveCueSheet(const std::string& cueSheetName) { _sheets.erase(cueSheetName); }

void SonarSoundSubSystem::RemoveAllCueSheet() {
    // The prefix alone decides, so a sheet put under such a name by ReplaceCueSheet stays too.
    std::erase_if(_sheets, [](auto& entry) { return !entry.first.starts_with("BUILDIN_"); });
}

}  // namespace rosarium
