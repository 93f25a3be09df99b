#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "records/CharaMst.h"

namespace rosarium {

// A character whose route the player may read again.
struct StrategyChara : CharaMst {
    enum class Type { Selected, NotSelected, NotDerivered };  // the last: his story has not come out yet

    StrategyChara() = default;
    // `selectedChara` are those who have been her partner.
    StrategyChara(const CharaMst& master, const std::vector<std::string>& selectedChara, int64_t time);

    Type ShowType = Type::NotDerivered;
    bool HasSeason = false;  // another season of his has come out
    std::vector<StrategyChara> SeasonCharaList;

    void SetSeasonChara(const std::vector<StrategyChara>& charaAll);
    bool CheckSeasonCharaShowType(Type showType) const;
};

// The screens between which reading a route again goes.
enum class StrategyStorySceneId {
    ChapterSelect,
    PlayStory,
    CompleteTicket,
    PovStoryPlay,
    PovCompleteTicket,
    PremiumCompleteTicket,
};

// For the screen that plays a story from his point of view.
struct CollectionPovPlaySceneParam {
    std::string CharaCode;
    std::string ChapterCode;
    std::string TicketCode;
    bool IsFirstPlay = false;  // it has just been bought
    StrategyStorySceneId CompleteSceneId = StrategyStorySceneId::ChapterSelect;
};

// For the screens after such a story, and after a premium one.
struct CollectionPovCompleteParam {
    std::string CharaCode;
    std::string ChapterVoiceCharaCode;
    std::string TicketCode;
    bool IsFirstPlay = false;
};

}  // namespace rosarium
