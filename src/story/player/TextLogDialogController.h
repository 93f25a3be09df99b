#pragma once

#include "story/driver/NovelContext.h"
#include "ui/Modal.h"
#include "ui/views/List.h"

namespace rosarium {

// The backlog: everything that has been read, the newest at the end.
class TextLogDialogController : public Modal {
  public:
    static void Describe(Description& d);
    void SetTextLogRows(const NovelContext& context);

  private:
    Ref<List> _list;
};

// One message of the backlog. Its voice can be heard again.
class TextLogCell : public ListViewCell<TextLogRow> {
  public:
    static void Describe(Description& d);
    void UpdateContent(const TextLogRow& row) override;
    float WantedHeight(const TextLogRow& row) override;
    void PlayVoice();

  private:
    Ref<Node> _bar;
    Ref<Label> _name;
    Ref<Label> _message;
    Ref<Node> _voice;
};

}  // namespace rosarium
