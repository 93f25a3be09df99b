#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "foundations/Record.h"

namespace rosarium {

// A record that names the master which it is a row of:
//
//     struct ItemMst {
//         static constexpr auto action = "item/mst";
//         std::string item_cd;
//
//         const std::string& Code() const { return item_cd; }
//         void Read(Fields& fields) { fields.Optional(NAMED(item_cd)); }
//     };
//
// The master is a list of such rows, or an object that holds them under their codes. For other shapes:
//
//     static constexpr auto list = "event_list";               // the rows lie under this key
//     static constexpr bool isWhole = true;                    // the master is one record
//     static std::vector<Row> CreateList(const Json& master);  // it finds its rows itself
//
// Rows are read beside the game's thread: reading must touch nothing but the row.
template <class Row>
concept MasterRow = requires { std::string_view(Row::action); };

// The rows of one master in their order, and by code. Of several rows with one code the first stands; what is
// no object is no row.
template <MasterRow Row>
class MasterTable {
  public:
    MasterTable() = default;
    explicit MasterTable(const Json& master) {
        if constexpr (requires { Row::CreateList(master); }) {
            for (Row& row : Row::CreateList(master)) Add(std::move(row));
        } else if constexpr (requires { Row::isWhole; }) {
            Read(master);
        } else if constexpr (requires { Row::list; }) {
            ReadAll(master[Row::list]);
        } else {
            ReadAll(master);
        }
    }

    const std::vector<Row>& Rows() const { return _rows; }
    Option<const Row&> Find(std::string_view code) const { return Look(_byCode, code); }
    // Of the rows that share this code, the one that came last.
    Option<const Row&> FindLast(std::string_view code) const {
        if (auto repeated = _repeated.find(code); repeated != _repeated.end()) return repeated->second;
        return Find(code);
    }
    // By another text of the row. Its index is made when it is first needed.
    template <std::string Row::* Key>
    Option<const Row&> FindBy(std::string_view text) const {
        auto [index, isNew] = _byOtherKey.try_emplace(typeid(OtherKey<Key>));
        for (size_t i = 0; isNew && i < _rows.size(); ++i) index->second.try_emplace(_rows[i].*Key, i);
        return Look(index->second, text);
    }

  private:
    struct TextHash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    using Index = std::unordered_map<std::string, size_t, TextHash, std::equal_to<>>;
    template <std::string Row::* Key>
    struct OtherKey {};

    void ReadAll(const Json& rows) {
        for (const Json& element : rows.Elements()) Read(element);
        for (auto& [code, member] : rows.Members()) {
            if (auto row = member.template As<Row>()) Add(std::move(code), std::move(*row));
        }
    }
    void Read(const Json& element) {
        if (auto row = element.As<Row>()) Add(std::move(*row));
    }
    void Add(Row&& row) {
        if constexpr (requires { row.Code(); })
            Add(row.Code(), std::move(row));
        else
            _rows.push_back(std::move(row));
    }
    void Add(std::string code, Row&& row) {
        if (_byCode.try_emplace(code, _rows.size()).second)
            _rows.push_back(std::move(row));
        else
            _repeated.insert_or_assign(std::move(code), std::move(row));
    }
    Option<const Row&> Look(const Index& index, std::string_view text) const {
        auto found = index.find(text);
        if (found == index.end()) return {};
        return _rows[found->second];
    }

    std::vector<Row> _rows;
    Index _byCode;
    std::map<std::string, Row, std::less<>> _repeated;
    mutable std::map<std::type_index, Index> _byOtherKey;
};

}  // namespace rosarium
