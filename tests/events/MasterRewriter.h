#pragma once

#include <gtest/gtest.h>

#include <map>
#include <string>

#include "localgame/Server.h"
#include "localgame/Visit.h"

// Changes what the local server answers for a master, by replacing in its text. Changes add up.
class MasterRewriter {
  public:
    void Rewrite(localgame::Server& server, const std::string& master, const std::string& from,
                 const std::string& to) {
        std::string& text = _texts[master];
        if (text.empty())
            server.Change([&](localgame::Visit& visit) { text = visit.masters.Find(master).Text(); });
        ASSERT_NE(text.find(from), text.npos) << from;
        for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size())
            text.replace(at, from.size(), to);
        server.SetData(localgame::Endpoint::Master, master, text);
    }

  private:
    std::map<std::string, std::string> _texts;
};
