/*
 * Finds out which scenario event an item is to count for. GetItemModalType decides whether the
 * question is needed, and OpenEventSelectModal asks it: it takes the codes of the events on offer,
 * pairs them with their banners and shows these in a dialog. The dialog answers with a place in
 * the list of choices, which is turned back into an event code at the end.
 */
#include "economy/items/status/ItemEventSelectUtil.h"

#include <algorithm>

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "assets/packages/Picture.h"
#include "economy/items/status/UserItem.h"
#include "events/state/FeverUtility.h"
#include "events/state/Lookup.h"
#include "records/Banner.h"
#include "ui/Ask.h"
#include "ui/Send.h"
#include "ui/views/List.h"

namespace rosarium::ItemEventSelectUtil {
namespace {

struct EventChoice {
    std::string eventCd;
    Banner banner;
    bool isChosen = false;
};

class ItemEventSelectCell : public ListViewCell<EventChoice> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(ItemEventSelectCell, _banner, _mark)); }

    void UpdateContent(const EventChoice& choice) override {
        _banner->Show(choice.banner.File());
        _mark->SetActive(choice.isChosen);
    }

  private:
    Ref<Picture> _banner;
    Ref<Node> _mark;
};
REGISTER_COMPONENT(ItemEventSelectCell);

// Answers with the place of the choice.
class ItemEventSelectController : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(ItemEventSelectController, _list, _next, SelectEvent));
    }

    using Content = std::vector<EventChoice>;
    void Fill(const Content& choices) {
        _choices = choices;
        _list->Show(_choices);
    }

    // The button does not matter: the answer is the chosen place, or `dismissed` while nothing is
    // chosen.
    int AnswerOf(int button) const override { return _chosen; }

  private:
    // A second tap takes the choice back.
    void SelectEvent(int index) {
        // With place 2 chosen, a tap on 2 gives `dismissed`, and a tap on 0 moves the choice
        // there.
        _chosen = index == _chosen ? dismissed : index;
        // Marks are set anew for all rows, so at most one is on. The list is then shown again to
        // bring them to the cells.
        for (int i = 0; i < int(_choices.size()); ++i) _choices[i].isChosen = i == _chosen;
        _list->Show(_choices);
        _next->SetInteractable(_chosen != dismissed);
    }

    Content _choices;
    int _chosen = dismissed;
    Ref<List> _list;
    Ref<Button> _next;
};
REGISTER_COMPONENT(ItemEventSelectController);

std::vector<std::string> EventsToOffer(const UserStatus& status, bool isFeverClock) {
    FeverUtility::CheckFeverService fevers(EventFamily::Scenario, status);
    std::vector<std::string> codes;
    for (const UserStatus::Scenario& event : status.scenarioStatus) {
        // A fever counts whether the player's own status reports it or it is among the running
        // ones of the family.
        bool isInFever = event.IsFever() || FirstWith(fevers.Running(), &Fever::event_cd, event.event_cd);
        // Events in a fever drop out for a fever clock alone; other items may still go to them.
        if (event.IsEntry() && !(isFeverClock && isInFever)) codes.push_back(event.event_cd);
    }
    return codes;
}

}  // namespace

ModalType GetItemModalType(std::string_view itemCategoryCd, std::string_view itemParentCategoryCd,
                           const UserStatus& status) {
    using namespace items::ItemBoxConfig;
    bool isForEvent = itemCategoryCd == CategoryCdScenarioEventParameterItem ||
                      itemParentCategoryCd == ParentCategoryCdScenarioFeverItem;
    // One entered event leaves nothing to choose, and none leaves nothing to offer, so the
    // question starts at two.
    auto entered = std::ranges::count_if(status.scenarioStatus, &UserStatus::Scenario::IsEntry);
    return isForEvent && entered > 1 ? ModalType::SelectEvent : ModalType::ItemConsume;
}

Routine<Option<std::string>> OpenEventSelectModal(UserStatus status, bool isFeverClock) {
    InputPause pause;
    Replies replies = co_await Send(User("banner/list"));
    std::vector<Banner> banners =
        Banner::Make(replies["banner/list"], Banner::EventList, replies.Timestamp());
    std::vector<EventChoice> choices;
    for (const std::string& event : EventsToOffer(status, isFeverClock)) {
        // An event without a banner that leads to its page is not offered, since the banner is all
        // that a cell shows. The choices keep the order of the status.
        for (const Banner& banner : banners) {
            if (banner.Scene.Name == "scenarioevent_mypage" &&
                banner.Scene.Param.GetAsString("code") == event)
                choices.push_back({event, banner});
        }
    }
    // The cells show pictures from this package, so it has to be there before the dialog opens.
    co_await PackageSet{PackageTextureBanner}.Need();
    int chosen = co_await Ask<ItemEventSelectController>(choices);
    // Has to be checked before the place is used as an index.
    if (chosen == dismissed) co_return std::nullopt;
    co_return choices[chosen].eventCd;
}

}  // namespace rosarium::ItemEventSelectUtil
