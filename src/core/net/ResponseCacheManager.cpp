/*
 * Stores master answers in two places: a table in CustomPrefs that maps action and parameters to a
 * master hash, and a file cache with the data itself. Save fills both under the hash of the reply;
 * GetData answers only where both agree with the hash in UserConfig. Dropping the table is
 * therefore enough to make GetData return nothing.
 */
#include "core/net/ResponseCacheManager.h"

#include "core/net/DictionaryFileCache.h"
#include "core/net/Masters.h"
#include "core/store/CustomPrefs.h"
#include "core/store/UserConfig.h"
#include "engine/scene/Game.h"
#include "foundations/Crypt.h"
#include "platform/Platform.h"

namespace rosarium {
namespace {

// Entry of the store that tells from which masters each answer is.
constexpr const char* metakey = "w3Kt9QxB6nZr0LmV5cYp8Hs";
constexpr const char* notCached = "manifest/resource";

struct MasterAPICache : DictionaryFileCache {
    MasterAPICache() : MasterAPICache(Game::Current().Find<Platform>()) {}
    explicit MasterAPICache(const Platform* platform)
        : DictionaryFileCache(platform ? platform->folders.persistent / "Cache002.txt" : "",
                              platform ? platform->workers : nullptr) {}
};

MasterAPICache& Cache() { return Game::Current().Keep<MasterAPICache>(); }

std::string Parameters(const RequestParam& param) { return JsonValue(param.ApiParameters).Text(); }

std::string ActionCacheKeyGen(const RequestParam& param) {
    return "action_cache_20170612" + Hash::MakeSHA1(param.ActionName + Parameters(param));
}

std::string VersionKeyGen(const RequestParam& param) { return param.ActionName + "__" + Parameters(param); }

Json Versions() {
    std::string text = CustomPrefs::Instance().GetString(metakey);
    return text.empty() ? Json() : Json::Parse(text);
}

}  // namespace

std::vector<Response::Entry> ResponseCacheManager::GetData(const RequestData& request) {
    std::vector<Response::Entry> known;
    if (!request.IsMasterApi) return known;
    Json versions = Versions();
    std::string current = UserConfig::MasterAPIHash.Get();
    for (const RequestParam& param : request.RequestParams) {
        if (versions.GetAsStringOption(VersionKeyGen(param)) != current) continue;
        // The table may name an answer that the file does not yield; the action is then left out.
        if (auto data = Cache().GetData(ActionCacheKeyGen(param), current))
            known.push_back({param.ActionName, *data});
    }
    return known;
}

bool ResponseCacheManager::Knows(const char* action) {
    // The key has empty parameters, the only kind that Save writes.
    return Versions().GetAsStringOption(VersionKeyGen({action})) == UserConfig::MasterAPIHash.Get();
}

std::function<Option<Json>()> ResponseCacheManager::Reader(const char* action) {
    // The hash is read here, when the reader is made, not when it runs.
    return Cache().Reader(ActionCacheKeyGen({action}), UserConfig::MasterAPIHash.Get());
}

void ResponseCacheManager::Save(const Response& response, const std::vector<RequestParam>& asked) {
    if (!response.IsMasterApi() || response.MasterHash().empty()) return;
    for (const RequestParam& param : asked) {
        // One action with parameters, or notCached, keeps the whole reply out of the cache,
        // including the other actions in it.
        if (!param.ApiParameters.empty() || param.ActionName == notCached) return;
    }
    // Starts from the stored table, so actions that were not asked for this time keep their hash.
    JsonValue versions = Versions();
    for (const RequestParam& param : asked) {
        versions[VersionKeyGen(param)] = response.MasterHash();
        Cache().SetData(ActionCacheKeyGen(param), response.MasterHash(), response.GetData(param.ActionName));
    }
    CustomPrefs::Instance().SetString(metakey, versions.Text());
    CustomPrefs::Instance().FlushBeside();
    Cache().Save();
}

void ResponseCacheManager::DeleteCacheAll() {
    // The data file is left alone; a later Save writes to the same keys again.
    CustomPrefs::Instance().DeleteKey(metakey);
    Masters::Outdate();
}

}  // namespace rosarium
