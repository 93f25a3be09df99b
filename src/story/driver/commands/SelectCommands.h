/*
 * Commands for the choices of a story: one asks the reader and holds the stream until the answer
 * is accepted, the other hands in a known answer without a dialog.
 */
#pragma once

#include "story/driver/ICommandProvider.h"

namespace rosarium {

// Lets the reader choose, and waits until the story has accepted the answer.
class SelectCommand : public INovelCommand {
  public:
    using Callback = std::function<void(const SelectItemValue&)>;

    SelectCommand(
        Option<std::string> charaCode, std::string message, std::vector<SelectItemValue> items,
        Callback onAccepted = [](auto&) {})
        : _charaCode(std::move(charaCode)),
          _message(std::move(message)),
          _items(std::move(items)),
          _onAccepted(std::move(onAccepted)) {}

    bool IsBusy() const override { return _isBusy; }
    // A tap cannot skip the choice, nor flush what runs beside it while this is the current
    // command.
    bool IsFlushable() const override { return false; }
    void Start(NovelContext& context) override;
    void Update(NovelContext& context) override;

  private:
    Option<std::string> _charaCode;
    std::string _message;
    // Kept as written: only the dialog gets texts with names filled in, the provider and the
    // callback get these.
    std::vector<SelectItemValue> _items;
    Callback _onAccepted;
    // Index into _items, none until the dialog has answered.
    Option<size_t> _selected;
    bool _isBusy = false;
};

// Gives an answer that the reader has given before.
class ForceSelectCommand : public INovelCommand {
  public:
    explicit ForceSelectCommand(SelectItemValue selectItem) : _selectItem(std::move(selectItem)) {}
    // The provider's reply is not looked at, so the answer is given just once.
    void Start(NovelContext& context) override { context.CommandProvider->OnSelectChoices(_selectItem); }

  private:
    SelectItemValue _selectItem;
};

}  // namespace rosarium
