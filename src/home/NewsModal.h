#pragma once

#include "home/NewsHeading.h"
#include "ui/Modal.h"
#include "ui/services/QVWebViewObject.h"

namespace rosarium::home {

// Shows a post or a personal notice in a page of the web-page site, and tells the server that it is read.
//
//     co_await Ask<NewsModal>([&](NewsModal& modal) { modal.Fill(notice); });
class NewsModal : public Modal {
  public:
    static void Describe(Description& d);

    using Content = News::Post;
    void Fill(const News::Post& post);
    void Fill(const PrivateNotice& notice);

    void Close() override;

  protected:
    void Start() override;

  private:
    void SetPage(std::string_view folder, const std::string& body);

    Ref<NewsHeading> _heading;
    Ref<Label> _idText;
    Ref<QVWebViewObject> _page;
    std::string _url;
};

}  // namespace rosarium::home
