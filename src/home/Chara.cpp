/*
 * Joins each character of the master with the player's story status and the server's time, and
 * answers from the result what is released, cleared or voiced. CreateList needs two passes,
 * because the other seasons of a character can be found only once all characters exist.
 */
#include "home/Chara.h"

#include <algorithm>

#include "assets/packages/Packages.h"
#include "records/Seasons.h"

namespace rosarium {

// isStoryRelease is declared before the two members that read it, so it is set first. With a
// story_start of 100, time 100 counts as released; at 99 the chapter stays 0 and isClear false,
// whatever the status says.
Chara::Chara(const CharaMst& master, const CharaStoryStatus& status, int64_t serverTimestamp)
    : CharaMst(master),
      isStoryRelease(serverTimestamp >= story_start),
      clear_a_flg(status.clear_a_flg),
      clear_b_flg(status.clear_b_flg),
      select_flg(status.select_flg),
      currentChapterNo(isStoryRelease ? status.current.chapter_no : 0),
      isClear(isStoryRelease && status.current.clear_flg == 1) {}

std::vector<Chara> Chara::CreateList(const Replies& replies) {
    Table<&CharaStoryStatus::chara_cd> statuses(
        replies["story/status"].GetAsArray<CharaStoryStatus>("chara_list"));
    std::vector<Chara> all;
    for (const CharaMst& master : Masters::All<CharaMst>()) {
        // A character without a status gets the defaults: no ending reached and not selected.
        all.emplace_back(master, statuses.Find(master.chara_cd).GetOrElse(CharaStoryStatus()),
                         replies.Timestamp());
    }
    for (Chara& chara : all) chara.SetSeasonChara(all);
    return all;
}

std::string Chara::OutlineImageName() const {
    if (clear_a_flg == 1) return clear_b_flg == 1 ? "both_cleared.png" : "only_a_cleared.png";
    return clear_b_flg == 1 ? "only_b_cleared.png" : "not_cleared.png";
}

Option<Voice> Chara::getVoiceInfo(int index) const {
    if (index < 0 || index >= std::ssize(select.voice_list)) return {};
    return select.voice_list[index].ToVoice();
}

Routine<std::string> Chara::LoadMovieURL(std::string charaCd) {
    Json movie = co_await PackageTextureCharaSelection.LoadJsonAsDictionary(charaCd + "/movie.json");
    co_return movie.GetAsString("url");
}

void Chara::SetSeasonChara(const std::vector<Chara>& charaAll) {
    SeasonCharaList = OtherSeasonsOf(*this, charaAll);
}

bool Chara::IsStoryReleaseSeasonChara() const {
    return std::ranges::any_of(SeasonCharaList, &Chara::isStoryRelease);
}

}  // namespace rosarium
