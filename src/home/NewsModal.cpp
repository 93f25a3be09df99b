/*
 * Shows a post or a notice inside a web page and reports it to the server as read. Fill sets the
 * heading, the address and the script; Start then loads that address, so Fill must come first.
 */
#include "home/NewsModal.h"

#include "core/net/WWWClientConf.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "ui/ForemostCanvasController.h"

namespace rosarium::home {
namespace {

// Nobody waits for it, and it goes out also when the modal is closed at once.
void ReadNewsAPICall(User action) {
    // The action is a parameter and not a capture: captures die with the lambda when this function
    // returns, while parameters live on in the coroutine's frame.
    auto tell = [](User action) -> Routine<> { co_await Call(std::move(action)); };
    (void)ForemostCanvasController::Instance().StartRoutine(tell(std::move(action)));
}

}  // namespace

REGISTER_COMPONENT(NewsModal);

void NewsModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(NewsModal, _heading, _idText, _page));
}

void NewsModal::Fill(const News::Post& post) {
    _heading->Show(post);
    SetPage("news", post.Body);
    if (!post.Readed) ReadNewsAPICall(User("news/read", {{"id", post.ID}}));
}

// Unlike for a post, no read state is checked, so each Fill with a notice sends the call.
void NewsModal::Fill(const PrivateNotice& notice) {
    _heading->Show(notice);
    _idText->SetText(Localize("PRIVATE_NOTICE_ID", notice.PrivateNewsCd));
    SetPage("privatenews", notice.Body);
    ReadNewsAPICall(User("privatenews/read", {{"private_news_cd", notice.PrivateNewsCd}}));
}

// The site supplies the frame and the script puts the text in, so the page needs an element with
// the id "injection". The current time makes the address differ from one second to the next, which
// keeps an older cached page from being used.
void NewsModal::SetPage(std::string_view folder, const std::string& body) {
    _url = fmt::format("{}{}/index.html?_ts={}", WWWClientConf::Instance().webviewSiteUrl, folder,
                       UnixTime::Now());
    _page->SetScript("document.getElementById('injection').innerHTML = " + ScriptText(body) + ";");
}

void NewsModal::Start() {
    Modal::Start();
    _page->onError.Subscribe(*this, [](const std::string& error) { LOG_WARNING("CallOnError[{}]", error); });
    _page->LoadURL(_url);
}

void NewsModal::Close() {
    _page->SetVisibility(false);
    Modal::Close();
}

}  // namespace rosarium::home
