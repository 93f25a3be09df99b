#pragma once

#include <string>

#include "engine/view/Label.h"
#include "ui/views/Rows.h"

namespace rosarium {

// A row for many lists: an icon of the app, a title, and a line below it.
struct SimpleItemData {
    std::string IconName;  // one of the app's drawings
    std::string Title;
    std::string Description;
    bool VisibleAttention = false;
    std::string Attention;
    float Height = 0;  // 0: as the layout has it
};

class SimpleListViewCell : public ListViewCell<SimpleItemData> {
  public:
    static void Describe(Description& d);

    void UpdateContent(const SimpleItemData& item) override;
    float WantedHeight(const SimpleItemData& item) override { return item.Height; }

  private:
    Ref<Image> _icomImage;
    Ref<Label> _titleLabel;
    Ref<Label> _descriptionLabel;
    Ref<Node> _line;
    Ref<Label> _attention;
};

}  // namespace rosarium
