#include "localgame/Actions.h"

namespace localgame {

const ActionTable& UserActions() {
    static const ActionTable actions = [] {
        ActionTable all;
        for (ActionTable table : {EntryActions(), StoryActions()}) all.merge(table);
        return all;
    }();
    return actions;
}

}  // namespace localgame
