/*
 * Loads a page of the site into the dialog. For a movie, the music is paused from Start until
 * Destroyed.
 */
#include "ui/dialogs/DownloadWebViewModal.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "core/net/WWWClientConf.h"

namespace rosarium {

REGISTER_COMPONENT(DownloadWebViewModal);

void DownloadWebViewModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(DownloadWebViewModal, _page));
}

void DownloadWebViewModal::Start() {
    Modal::Start();
    // Reads what Fill has stored, so Fill has to come before Start.
    _page->LoadURL(WWWClientConf::Instance().webviewSiteUrl + _content.path);
    if (!_content.isMovie) return;
    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    // The voice is ended, while the music is only paused and can go on in Destroyed.
    sound.Stop(SoundChannelKind::Voice);
    sound.Pause(SoundChannelKind::Bgm, true);
}

// Not on closing: a page can also lead to another scene.
void DownloadWebViewModal::Destroyed() {
    if (_content.isMovie) CoreManager::Instance().Sound().Pause(SoundChannelKind::Bgm, false);
}

}  // namespace rosarium
