#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/base/Workers.h"
#include "engine/scene/Routine.h"
#include "foundations/Using.h"

namespace rosarium {

// Things that workers make of files. Whoever asks for one that exists, or is just being made, gets the same.
// Nothing stays here that nobody holds.
template <class T>
class Shelf {
  public:
    using Item = std::shared_ptr<T>;

    Item Find(const std::string& key) {
        auto found = _places.find(key);
        return found == _places.end() ? nullptr : found->second.item.lock();
    }
    Routine<Item> Get(std::string key, Workers& workers, std::function<Item()> make) {
        if (Item item = Find(key)) co_return item;
        std::shared_ptr<Making> making = _places[key].making.lock();
        if (!making) {
            making = std::make_shared<Making>();
            making->work = workers.Run(std::move(make));
            _places[key].making = making;
            ++_madeCount;
        }
        co_await Until([&] { return making->work.IsDone(); });
        // The first to go on takes it for all who wait.
        if (Item item = making->work.Take()) making->item = item;
        // What was cleared meanwhile is not for those who come later.
        Place& place = _places[key];
        if (place.making.lock() == making) place.item = making->item;
        co_return making->item;
    }
    int MadeCount() const { return _madeCount; }
    void Clear() { _places.clear(); }

  private:
    struct Making {
        Work<Item> work;
        Item item;
    };
    struct Place {
        std::weak_ptr<T> item;
        std::weak_ptr<Making> making;
    };
    std::map<std::string, Place> _places;
    int _madeCount = 0;
};

}  // namespace rosarium
