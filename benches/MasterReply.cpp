/*
 * Times the turning of a 5 MB JSON array into Card records against RapidJSON parsing the same text
 * without making records. MakeMaster writes the text, whose keys match the members that Card
 * reads. Before timing, the number of records is compared with the rival's count of rows.
 */
#include <fmt/format.h>

#include <random>

#include "benches/Bench.h"
#include "benches/RapidJson.h"
#include "foundations/Record.h"

namespace rosarium::benches {
namespace {

struct Card {
    std::string card_cd;
    std::string chara_cd;
    std::string name;
    std::string description;
    std::string voice_cd;
    int32_t rarity = 0;
    int32_t parameter = 0;
    int64_t started_at = 0;
    int64_t ended_at = 0;
    float rate = 1;

    void Read(Fields& fields) {
        fields.Required(NAMED(card_cd, name));
        fields.Optional(
            NAMED(chara_cd, description, voice_cd, rarity, parameter, started_at, ended_at, rate));
    }
};

std::string MakeMaster(size_t size) {
    const char* words[] = {"宵月の",   "ロザリウム", "薔薇の庭で", "交わした約束", "彼は静かに微笑んだ。",
                           "月明かり", "、"};
    // The fixed seed gives the same text in each run, so that runs can be compared.
    std::mt19937 random(1);
    auto phrase = [&](int length) {
        std::string text;
        while (length-- > 0) text += words[random() % std::size(words)];
        return text;
    };
    std::string text = "[";
    // The size is counted in bytes, not characters, and the last row may pass it. Row 3 has the
    // code card_00003, rarity 4 and parameter 21.
    for (int i = 0; text.size() < size; ++i)
        text += fmt::format(
            R"({}{{"card_cd":"card_{:05}","name":"{}","description":"{}","chara_cd":"chara_{:02}","voice_cd":"voice_{:05}",)"
            R"("rarity":{},"parameter":{},"started_at":1500000000,"ended_at":0,"rate":1.5}})",
            i ? "," : "", i, phrase(2), phrase(12), i % 12, i, i % 5 + 1, i * 7);
    return text + "]";
}

BENCH("JSON: 5 MB of masters into records, against parsing alone", 1.0) {
    std::string text = MakeMaster(5'000'000);
    size_t rows = RapidJsonParse(text);
    // A reader that dropped rows would look fast, so a different count ends the bench.
    if (Json::Parse(text).As<std::vector<Card>>()->size() != rows) throw std::runtime_error("other rows");
    bench.Time([&] { Keep(*Json::Parse(text).As<std::vector<Card>>()); },
               [&] { Keep(RapidJsonParse(text)); });
}

}  // namespace
}  // namespace rosarium::benches
