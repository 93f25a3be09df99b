#pragma once

#include "collection/album/AlbumShelf.h"
#include "collection/album/NewMark.h"
#include "foundations/Period.h"
#include "ui/Screen.h"
#include "ui/Send.h"
#include "ui/views/CharaFilter.h"

namespace rosarium::collection {

// How a collection treats the choice of a character.
struct CharaRule {
    bool takesSeasons = false;       // his later seasons count as his
    bool commonStartsOnAll = false;  // for a partner of the common route
    bool aloneOpensOnAll = false;    // the picker, when it has fewer than two to offer
};

// A collection whose lists the player narrows to one character. Its layout has a CharaFilter `_chara`.
class AlbumScreen : public Screen {
  public:
    static void Describe(Description& d);

  protected:
    explicit AlbumScreen(CharaRule rule) : _rule(rule) {}

    // For a subclass to add to.
    static ScreenPlan AlbumPlan(const char* title, Back back = Back::Through());

    // Offers those to whom something belongs. It starts on `chosen`, or else on her partner.
    void OfferCharas(std::vector<std::string> charaCodes, const std::string& partner,
                     std::string chosen = {});
    bool KeepsChara(const std::string& charaCode) const;

    // Lets the list follow the chosen character, whom each record names as its `chara_cd`.
    template <class T>
    void Shelve(AlbumShelf& shelf, std::vector<T> records) {
        PagedCollection& pages = shelf.Pages();
        pages.Filter<T>("chara", [this](const T& record) { return KeepsChara(record.chara_cd); });
        pages.Show(std::move(records));
        _chara->onChoose.Unsubscribe(pages);
        _chara->onChoose.Subscribe(pages, [&pages](const std::string&) { pages.ShowFromTop(); });
    }

    // Tells the server that she has looked at something new, and takes its mark away.
    static Routine<> FirstView(NewMark mark, User report);

    Ref<CharaFilter> _chara;

  private:
    CharaRule _rule;
};

inline bool IsPublished(int64_t now, int64_t start, int64_t end) {
    return InPeriod(now, start, end, PeriodEnd::InsideOrNone);
}

}  // namespace rosarium::collection
