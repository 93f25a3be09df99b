#pragma once

#include <string>
#include <vector>

#include "foundations/Flag.h"
#include "foundations/Record.h"

namespace rosarium {

// The picture pages with which an event explains one of its screens.
struct Guide {
    struct SequenceData {
        std::string image_name;
        Flag is_scroll;

        void Read(Fields& fields) { fields.Optional("id, scroll", image_name, is_scroll); }
    };
    std::string Title;
    std::vector<SequenceData> SequenceDataList;

    void Read(Fields& fields) { fields.Optional("title, images", Title, SequenceDataList); }
};

// The page on which a partner shows the event's item.
struct ChangedPartnerGuide {
    std::string Title, Message;
    std::string CharaThumbnail, CharaMessageText;
    std::string ItemThumbnail, ItemDescription;

    void Read(Fields& fields) {
        fields.Optional("title, message", Title, Message);
        fields.Optional("chara_thumbnail, chara_message_text", CharaThumbnail, CharaMessageText);
        fields.Optional("item_thumbnail, item_description", ItemThumbnail, ItemDescription);
    }
};

}  // namespace rosarium
