#pragma once

#include <string>
#include <vector>

#include "assets/packages/Picture.h"
#include "engine/input/Button.h"
#include "engine/scene/Tween.h"
#include "events/state/EventFiles.h"
#include "rankings/events/EventRanking.h"
#include "rankings/ranked/RankedList.h"
#include "ui/views/Tabs.h"

namespace rosarium::rankings {

// The panels of an event's ranking, one at a time. It knows no server and no rule of an event.
// It is the ElectEventRankingScenePresenter, and serves the other two families as well.
class EventRankingPresenter : public Component {
  public:
    enum class Category { Total, Route, Group };

    struct Ranking {
        Standing own;
        std::string paramLabel, rankLabel, rankValue;
        Option<PictureFile> chara;  // behind the standing; none: it is the total ranking
        std::string notice;
        bool isTallying = false;
        bool canShare = false;
        std::vector<RankedPlayer> players, borders;
        int64_t generatedAt = 0;
        RankedList::Paging paging = RankedList::Paging::Always;
        OpenPlayer open;
    };

    // Whose ranking a tap opens.
    struct VoteChara {
        PictureFile picture;
        std::string voteLabel, voteNum, rankLabel, rank;
        bool isRanking = false;  // high enough for his best reward
    };

    static void Describe(Description& d);

    // A single category needs no switch.
    void Init(const EventFiles& files, int categories);
    void OpenRanking(Ranking ranking);
    void OpenRouteSelect(std::vector<VoteChara> voteCharaList, bool showsNotice);
    void OpenGroupSelect(std::vector<VoteGroup> groups);

    Signal<Category> onCategory;
    Signal<int> onVoteChara;
    Signal<> onShare;

  private:
    void ShowPanel(Category category, bool hasSwitch);
    void ShowStanding();
    void CreateAnnounce(bool showsNotice);

    void OnSelectCategory(int index);
    void OnClickVoteChara(int index) { onVoteChara(index); }
    void OnClickShare() { onShare(); }
    Routine<> OpenBorderModal() { return ShowBorderModal(_shown.borders, _shown.generatedAt, _shown.open); }

    Ref<Picture> _bgImage, _headingLogo, _statusLogo, _statusBG;
    Ref<Node> _status, _switchRoom, _rankingListPanel, _routeSelectPanel, _rankingNotice, _announce;
    Ref<Label> _paramLabel, _paramValue, _parameterUpdatedDate, _rankLabel, _rankValue;
    Ref<Label> _messageText, _lastGeneratedDate;
    Ref<Button> _borderButton, _shareButton;
    Ref<Tabs> _buttonSetNormal, _buttonSetGroup;
    Ref<RankedList> _players;
    Ref<List> _tiles, _groups;

    int _categories = 1;
    Category _category = Category::Total;
    Ranking _shown;
    Tween::Handle _announcing;
};

}  // namespace rosarium::rankings
