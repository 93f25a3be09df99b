#pragma once

#include <memory>
#include <typeindex>
#include <vector>

#include "core/net/Call.h"
#include "core/net/MasterTable.h"

// The server's masters as tables of typed rows (MasterTable.h tells what a row is). A screen names in its
// plan those that it needs, anybody else loads them; then they can be read from everywhere:
//
//     if (!co_await Masters::Load<ItemMst, CardMst>()) co_return;
//     _name->SetText(Masters::Row<ItemMst>(code).item_name);
//
// Each is read once for as long as the server's masters stay the same, and beside the game's thread. A row
// stays where it is while the scene lasts; what goes on to another scene is a copy.
namespace rosarium {

// The masters that somebody needs, each once.
class MasterSet {
  public:
    template <MasterRow... Rows>
    static MasterSet Of() {
        return MasterSet().Add<Rows...>();
    }
    template <MasterRow... Rows>
    MasterSet& Add() {
        (Add({typeid(Rows), Rows::action, &ReadTable<Rows>}), ...);
        return *this;
    }
    MasterSet& Add(const MasterSet& others);

    using AnyTable = std::shared_ptr<const void>;
    struct Member {
        std::type_index row;
        const char* action;
        AnyTable (*read)(const Json& master);
    };
    const std::vector<Member>& Members() const { return _members; }

  private:
    template <class Row>
    static AnyTable ReadTable(const Json& master) {
        return std::make_shared<MasterTable<Row>>(master);
    }
    void Add(const Member& member);

    std::vector<Member> _members;
};

class Masters {
  public:
    // Ends at once when all are there. The replies tell how it ended, like those of a Call.
    static Routine<Replies> Load(MasterSet masters, StatusHandlers handlers = {});
    template <MasterRow... Rows>
    static Routine<Replies> Load(StatusHandlers handlers = {}) {
        return Load(MasterSet::Of<Rows...>(), std::move(handlers));
    }
    // A Call with these masters coming side by side. They travel in a request of their own: an action with
    // parameters would keep them off the device.
    static Routine<Replies> LoadBeside(MasterSet masters, Actions user, Actions master = {},
                                       StatusHandlers handlers = {});

    // A master that has not been loaded has no rows.
    template <MasterRow R>
    static const std::vector<R>& All() {
        return TableOf<R>().Rows();
    }
    template <MasterRow R>
    static Option<const R&> Find(std::string_view code) {
        return TableOf<R>().Find(code);
    }
    // By another code than its own: FindBy<&CardMst::item_cd>(code).
    template <auto Key>
    static auto FindBy(std::string_view code) {
        return TableWith(Key).template FindBy<Key>(code);
    }
    // The empty row when the master lacks the code.
    template <MasterRow R>
    static const R& Row(std::string_view code) {
        return OrEmpty(Find<R>(code));
    }
    // Of a master that is one record.
    template <MasterRow R>
    static const R& Whole() {
        return OrEmpty(FirstOption(All<R>()));
    }
    template <MasterRow R>
    static const MasterTable<R>& TableOf() {
        static const MasterTable<R> none;
        const void* table = Held(typeid(R));
        return table ? *static_cast<const MasterTable<R>*>(table) : none;
    }

    // Takes a master that came some other way, until the server's masters change.
    template <MasterRow R>
    static void Set(const Json& master) {
        Hold(typeid(R), std::make_shared<MasterTable<R>>(master));
    }

    // From now on each is read anew when somebody needs it; until then its rows stay.
    static void Outdate();

  private:
    static const void* Held(std::type_index row);
    static void Hold(std::type_index row, MasterSet::AnyTable table);

    template <class R>
    static const MasterTable<R>& TableWith(std::string R::*) {
        return TableOf<R>();
    }
    template <class R>
    static const R& OrEmpty(Option<const R&> row) {
        static const R empty{};
        return row ? *row : empty;
    }
};

}  // namespace rosarium
