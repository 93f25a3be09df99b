/*
 * Fills the heading shared by news posts and personal notices: ribbon, date, title and new mark.
 * Both Show methods set every part again, so one heading can be given new content time after time.
 */
#include "home/NewsHeading.h"

#include "engine/scene/Description.h"

namespace rosarium::home {

REGISTER_COMPONENT(NewsHeading);

void NewsHeading::Describe(Description& d) {
    d.Has(MEMBERS(NewsHeading, _event, _important, _other, _personal, _date, _newMark, _headline));
}

void NewsHeading::Show(const News::Post& post) {
    switch (post.Category) {
        case NewsCategory::Event: ShowRibbon(_event); break;
        case NewsCategory::Important: ShowRibbon(_important); break;
        case NewsCategory::Other: ShowRibbon(_other); break;
    }
    _date->SetText(PublishDateString(post.Start));
    _newMark->SetActive(!post.Readed);
    _headline->SetText(post.Title);
}

void NewsHeading::Show(const PrivateNotice& notice) {
    ShowRibbon(_personal);
    _date->SetText(PublishDateString(notice.StartedAt));
    // Set explicitly, because a post shown here before may have left the mark on.
    _newMark->SetActive(false);
    _headline->SetText(notice.Title);
}

// Expects one of the four ribbons. They are compared by the node they point to, and the other
// three are hidden, so no ribbon from earlier content remains.
void NewsHeading::ShowRibbon(const Ref<Node>& ribbon) {
    for (const Ref<Node>& each : {_event, _important, _other, _personal})
        each->SetActive(each.Get() == ribbon.Get());
}

}  // namespace rosarium::home
