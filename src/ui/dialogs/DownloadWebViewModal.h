#pragma once

#include <string>

#include "ui/Ask.h"
#include "ui/services/QVWebViewObject.h"

namespace rosarium {

// A web page over the screen, such as one about a character.
class DownloadWebViewModal : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Part("_page", &DownloadWebViewModal::_page);
    }

    struct Content {
        std::string url;
    };
    void Fill(const Content& content) { _url = content.url; }

  protected:
    void Start() override {
        Modal::Start();
        _page->LoadURL(_url);
    }

  private:
    std::string _url;
    Ref<QVWebViewObject> _page;
};

}  // namespace rosarium
