#pragma once

#include <string>
#include <vector>

#include "economy/items/exchange/ExchangeMasters.h"
#include "ui/ScreenPlan.h"

namespace rosarium::exchange {

// The exchange of the stamps, or one of those for tickets: all that their screens differ in.
class Exchange {
  public:
    Exchange() = default;
    Exchange(bool takesTickets, std::string code) : _takesTickets(takesTickets), _code(std::move(code)) {}

    struct Keys {
        const char *status, *exchange, *history;  // its actions
        const char* entry;                        // what a request calls the code of an entry
        const char* historyScene;
    };
    const Keys& GetKeys() const;

    // Its masters and pictures, and the answer to its status or its history.
    ScreenPlan Plan(const char* action) const;
    User Order(const ExchangeEntry& entry, int count) const;
    void OpenHistory() const;

    // These read the masters. An exchange that they lack has no name, and offers nothing.
    const std::vector<ExchangeEntry>& Entries() const;
    std::string Title() const;
    std::string CurrencyName() const;

  private:
    bool _takesTickets = false;
    std::string _code;
};

}  // namespace rosarium::exchange
