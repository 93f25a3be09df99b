#pragma once

#include <initializer_list>
#include <span>

#include "tests/journeys/Journey.h"

// A player who has nothing but eyes and a finger. She is told what to tap next, and finds her own way until
// it is under her finger: she waits, reads a story to its end, closes guides and news, and scrolls.
//
//     she.Go({"ショップ", "アイテム", "物語チケット/_button", "_yes"});
//
// A step is a text (without its line breaks) or a node's name; "text/name" is
// the one with that name nearest to that text.
class Wanderer : public Journey {
  public:
    using Journey::Journey;

    // False, and a failed test, at the first step that does not come within her reach.
    bool Go(std::span<const std::string_view> steps);
    bool Go(std::initializer_list<std::string_view> steps) {
        return Go(std::span(steps.begin(), steps.end()));
    }
    // Finds her way until that is in reach, and leaves it untouched.
    engine::Node* GetTo(std::string_view step);
    bool GetToScene(const std::string& scene);
    // None while it is hidden, off, covered or out of sight.
    engine::Node* InReach(std::string_view step);

  private:
    bool FindWay(std::string_view goal, const std::function<bool()>& isThere);
    std::vector<engine::Node*> Called(std::string_view step);
    bool TakesTaps(engine::Node& node);
    bool TapAnyOf(std::initializer_list<std::string_view> steps);
    bool ReadOn();
    bool CloseDialog();
    void Scroll();

    bool _scrollsDown = true;
};
