#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "records/CharaMst.h"

namespace rosarium {

// "chara_list" of "story/status": how far the player has come with one character.
struct CharaStoryStatus {
    struct Current {
        int64_t chapter_no = 0;  // 0: no route is under way
        int64_t clear_flg = 0;
        void Read(Fields& fields) { fields.Optional(NAMED(chapter_no, clear_flg)); }
    };

    std::string chara_cd;
    int64_t clear_a_flg = 0;
    int64_t clear_b_flg = 0;
    int64_t select_flg = 0;
    Current current;

    void Read(Fields& fields) {
        fields.Optional(NAMED(chara_cd, clear_a_flg, clear_b_flg, select_flg, current));
    }
};

// A character as the choice of a partner offers him. PictureOf.h has his pictures.
struct Chara : CharaMst {
    Chara() = default;
    Chara(const CharaMst& master, const CharaStoryStatus& status, int64_t serverTimestamp);
    // All of the loaded master, with what "story/status" says of them and each with his other seasons.
    static std::vector<Chara> CreateList(const Replies& replies);

    bool isStoryRelease = false;
    int64_t clear_a_flg = 0;
    int64_t clear_b_flg = 0;
    int64_t select_flg = 0;
    // These two only once his story is released.
    int64_t currentChapterNo = 0;
    bool isClear = false;
    std::vector<Chara> SeasonCharaList;

    bool IsAfterSeason2() const { return season > 1; }
    bool IsSelected() const { return select_flg == 1; }
    bool hasInterruptionData() const { return currentChapterNo != 0; }
    // The map of his route, with the endings that the player has reached.
    std::string OutlineImageName() const;
    Option<Voice> getVoiceInfo(int index) const;
    // Of a later season; relative to the site of the web pages. Needs PackageTextureCharaSelection.
    static Routine<std::string> LoadMovieURL(std::string charaCd);

    void SetSeasonChara(const std::vector<Chara>& charaAll);
    bool IsStoryReleaseSeasonChara() const;
};

// The choice of a partner in the first run.
namespace ChangePartnerConfig {

constexpr auto TutorialCharaCd = "12";  // congratulates at its end
constexpr auto TutorialVoiceSheet = "VOICE_COMMON";
constexpr auto TutorialVoiceCd = "12235";

namespace TutorialIDList {
constexpr int TUTORIAL_PROLOGUE_8 = 1007;
constexpr int TUTORIAL_PROLOGUE_SKIP = 1100;
constexpr int TUTORIAL_END = 9999;
}  // namespace TutorialIDList

}  // namespace ChangePartnerConfig
}  // namespace rosarium
