/*
 * Reads the news list from a server reply and picks the posts that are fresh enough to pop up.
 */
#include "home/News.h"

#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"

namespace rosarium::home {

std::string PublishDateString(int64_t startedAt) {
    return UnixTime::LocalizeDate("NEWS_PUBLISH_DATE_FORMAT", startedAt);
}

// The flags arrive as numbers, and just 1 counts as true. A category other than the two below,
// such as the "inf" that the news tabs ask for, leaves Category at Other.
void News::Post::Read(Fields& fields) {
    std::string category;
    int64_t readed = 0, is_passive = 0;
    fields.Optional("id, code, title, body, started_at, ended_at", ID, Code, Title, Body, Start, End);
    fields.Optional(NAMED(category, readed, is_passive));
    if (category == "eve") Category = NewsCategory::Event;
    if (category == "imp") Category = NewsCategory::Important;
    Readed = readed == 1;
    IsPassive = is_passive == 1;
}

// Not every server wraps it once more.
News::News(const Json& reply) {
    Json data = reply["data"].IsObject() ? reply["data"] : reply;
    UnreadNumber = data["meta"].GetAsLong("unread_number", 0);
    posts = data.GetAsArray<Post>("posts");
}

std::vector<News::Post> News::Appeals(int64_t now) const {
    // Times are in seconds. With now at 1,000,000 the limit is 913,600: a post started at 913,600
    // is dropped, one started at 913,601 stays. The work is done on a copy, so posts keeps its
    // full list.
    int64_t aDayAgo = now - 24 * 60 * 60;
    std::vector<Post> appeals = posts;
    std::erase_if(appeals,
                  [&](const Post& post) { return post.Readed || post.IsPassive || post.Start <= aDayAgo; });
    return appeals;
}

}  // namespace rosarium::home
