#include "ui/dialogs/DownloadWebViewModal.h"

namespace rosarium {

REGISTER_COMPONENT(DownloadWebViewModal);

}  // namespace rosarium
