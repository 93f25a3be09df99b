#pragma once

#include <array>
#include <filesystem>
#include <memory>

#include "engine/text/TextStyle.h"

struct FT_FaceRec_;
struct FT_LibraryRec_;

namespace engine {

// What a letter does at the end of a line, and how much of its square is blank.
enum class LetterKind : uint8_t {
    Unknown,  // not looked up yet
    Hidden,   // takes no place
    Space,    // hangs at the end of a line
    Word,     // Latin letters and digits stay together
    Ideograph,
    Open,    // 「 begins with half a square of blank, and never ends a line
    Close,   // 」 ends with it, and never begins a line
    Stop,    // 、 as Close, and may hang over the edge
    Inner,   // ー and small kana never begin a line
    Joined,  // …… is never torn
    OpenNarrow,
    CloseNarrow,
};

enum class FontFace : uint8_t { Gothic, GothicBold, Mincho, MinchoBold, None };

constexpr FontFace FaceOf(FontFamily family, bool bold) { return FontFace(int(family) * 2 + bold); }

struct FontLetter {
    float advance = 0;               // as a share of the size
    uint16_t glyph = 0;              // in its face
    FontFace face = FontFace::None;  // none: no font has it, and a box stands for it
    LetterKind kind = LetterKind::Unknown;
};

// The fonts of the game. A file is mapped into memory when the first of its letters is asked for.
class Fonts {
  public:
    explicit Fonts(std::filesystem::path folder = "content/fonts");
    ~Fonts();
    Fonts(const Fonts&) = delete;

    // A letter that the face lacks is taken from the other family.
    const FontLetter& Find(FontFace face, char32_t character) {
        auto& page = _letters[int(face)][character >> 8];
        if (page) {
            const FontLetter& letter = (*page)[character & 255];
            if (letter.kind != LetterKind::Unknown) return letter;
        }
        return LookUp(face, character);
    }

    FT_LibraryRec_* Library() const { return _library; }
    // None when the file cannot be used.
    FT_FaceRec_* Open(FontFace face);

  private:
    using Page = std::array<FontLetter, 256>;
    const FontLetter& LookUp(FontFace face, char32_t character);
    bool Take(FontLetter& letter, FontFace face, char32_t character);

    std::filesystem::path _folder;
    FT_LibraryRec_* _library = nullptr;
    std::array<FT_FaceRec_*, 4> _faces{};
    std::array<bool, 4> _opened{};
    std::array<std::array<std::unique_ptr<Page>, 0x1100>, 4> _letters;
};

}  // namespace engine
