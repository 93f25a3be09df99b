#pragma once

#include <string>

#include "ui/Ask.h"
#include "ui/services/QVWebViewObject.h"

namespace rosarium {

// A page of the web-page site over the screen, such as one about a character.
class DownloadWebViewModal : public Modal {
  public:
    static void Describe(Description& d);

    struct Content {
        std::string path;      // on the site
        bool isMovie = false;  // the game keeps quiet meanwhile
    };
    void Fill(const Content& content) { _content = content; }

  protected:
    void Start() override;
    void Destroyed() override;

  private:
    Content _content;
    Ref<QVWebViewObject> _page;
};

}  // namespace rosarium
