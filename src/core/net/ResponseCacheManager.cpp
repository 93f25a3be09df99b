#include "core/net/ResponseCacheManager.h"

#include "core/net/DictionaryFileCache.h"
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
    MasterAPICache() : DictionaryFileCache(File()) {}
    static std::filesystem::path File() {
        auto* platform = Game::Current().Find<Platform>();
        return platform ? platform->folders.persistent / "Cache002.txt" : std::filesystem::path();
    }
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
    Option<std::string> current = UserConfig::MasterAPIHash.Get();
    for (const RequestParam& param : request.RequestParams) {
        if (versions.GetAsStringOption(VersionKeyGen(param)) != current) continue;
        std::string text = Cache().GetData(ActionCacheKeyGen(param));
        if (!text.empty()) known.push_back({param.ActionName, text == "null" ? Json() : Json::Parse(text)});
    }
    return known;
}

void ResponseCacheManager::Save(const Response& response, const std::vector<RequestParam>& asked) {
    if (!response.IsMasterApi()) return;
    for (const RequestParam& param : asked) {
        if (!param.ApiParameters.empty() || param.ActionName == notCached) return;
    }
    JsonValue versions = Versions();
    for (const RequestParam& param : asked) {
        versions[VersionKeyGen(param)] = response.MasterHash();
        Json data = response.GetData(param.ActionName);
        Cache().SetData(ActionCacheKeyGen(param), data.IsNull() ? "null" : data.Text());
    }
    CustomPrefs::Instance().SetString(metakey, versions.Text());
    CustomPrefs::Instance().Flush();
    Cache().Save();
}

void ResponseCacheManager::DeleteCacheAll() { CustomPrefs::Instance().DeleteKey(metakey); }

}  // namespace rosarium
