/*
 * Loads one picture of the event, renders it into an image file through a temporary capture object
 * and passes that file on with the text.
 */
#include "events/shell/EventShare.h"

#include "core/services/AppShareSheet.h"
#include "engine/layout/Layouts.h"
#include "ui/Ask.h"
#include "ui/InputPause.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/views/TemporaryTextureCapture.h"

namespace rosarium {

Routine<> ShareEventPicture(EventScreen& screen, std::string text, std::string path) {
    InputPause pause;
    SpriteRef picture = co_await screen.Files().LoadSprite(path);
    auto& capture = Game::Current().Keep<Layouts>().Make<SingleImageTextureCapture>("EventShareCapture",
                                                                                    screen.GetNode());
    // The capture takes the picture's own size, so the shared image does not depend on the
    // screen's.
    if (picture) capture.Get<TemporaryTextureCapture>()->SetPixels(picture->Size());
    std::string file = picture ? capture.Capture(picture) : "";
    capture.GetNode().Destroy();
    // An empty path stands for a missing picture as well as for a failed capture, so one message
    // covers both.
    if (file.empty())
        co_await Ask<MessageDialog>({.title = "COLLECT_EVENT_SHARE", .message = "GACHA_RESULT_SHARE_FAILED"});
    else
        AppShareSheet::ShareImage(text, file);
}

}  // namespace rosarium
