#pragma once

#include <functional>
#include <string>
#include <vector>

#include "ui/look/PageArrows.h"
#include "ui/views/List.h"

namespace rosarium::rankings {

// A row of any ranking. What a ranking does not tell stays empty.
struct RankedPlayer {
    int64_t rank = 0;
    bool groupsRank = false;  // as 1,234
    std::string friendSearchCode, nickname;
    std::string caption;  // what the score counts
    int64_t score = 0;
    std::string charm;
    int64_t updatedAt = 0;
    std::string introduction, partnerCard, subPartnerCard;
};

using OpenPlayer = std::function<void(const std::string& friendSearchCode)>;

// The rank by the text of that key, or why there is none.
std::string GetRankingText(const char* format, int64_t rank, bool isTallied, bool isRankedIn);

// Ranked players in the server's order; a tap on one opens her.
class RankedList : public Component {
  public:
    static constexpr int MaxNumPerPage = 100;

    enum class Paging { None, Always, UnlessEmpty };

    static void Describe(Description& d);

    // From the first page on.
    void Show(std::vector<RankedPlayer> players, OpenPlayer open, Paging paging = Paging::Always);
    // Says that the ranking is being tallied, in place of rows and arrows.
    void ShowTallying();

  private:
    void ShowPage(int page);
    void OnChoose(int row);

    Ref<List> _list;
    Ref<PageArrows> _arrows;
    Ref<Node> _tallying;

    Rows _players, _page;
    int _perPage = MaxNumPerPage;
    OpenPlayer _open;
};

// The players who stand at the limits of the rewards, in a dialog.
Routine<> ShowBorderModal(std::vector<RankedPlayer> players, int64_t generatedAt, OpenPlayer open);

}  // namespace rosarium::rankings
