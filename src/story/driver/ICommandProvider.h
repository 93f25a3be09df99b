#pragma once

#include <memory>
#include <string>

#include "story/driver/INovelCommand.h"

namespace rosarium {

// Which answer it is, and where it leads.
struct SelectItemParam {
    int Id = 0;
    std::string SceneCode;
    std::string NextSceneCode;
};

struct SelectItemValue {
    std::string Text;
    SelectItemParam Parameter;
};

// Where a driver takes its commands from.
class ICommandProvider {
  public:
    virtual ~ICommandProvider() = default;
    // The reader has chosen. An answer that is not accepted yet comes again with every frame.
    virtual bool OnSelectChoices(const SelectItemValue& selectedItem) = 0;
    // The reader leaves the story.
    virtual void OnAbort(NovelContext& context) = 0;
    // Null when there is nothing to do now; the driver asks again in the next frame.
    virtual std::unique_ptr<INovelCommand> GetCommand(NovelContext& context) = 0;
};

}  // namespace rosarium
