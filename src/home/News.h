#pragma once

#include "foundations/Record.h"

namespace rosarium::home {

enum class NewsCategory { Event, Important, Other };

// The day of a post or a notice, as it stands above it.
std::string PublishDateString(int64_t startedAt);

// "news/list"
struct News {
    struct Post {
        int64_t ID = 0;
        std::string Code;
        NewsCategory Category = NewsCategory::Other;
        std::string Title;
        std::string Body;  // HTML
        int64_t Start = 0;
        int64_t End = 0;
        bool Readed = false;
        bool IsPassive = false;  // it waits in the list, and never pops up

        // The lists of the tabs each have a copy of their own.
        bool IsSameAs(const Post& other) const { return Code.empty() ? ID == other.ID : Code == other.Code; }

        void Read(Fields& fields);
    };

    News() = default;
    explicit News(const Json& reply);

    // Those that meet the player at home: unread, and less than a day old.
    std::vector<Post> Appeals(int64_t now) const;

    int64_t UnreadNumber = 0;
    std::vector<Post> posts;
};

}  // namespace rosarium::home
