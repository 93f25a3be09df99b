/*
 * Turns a character into a glyph, its advance and the kind that line breaking works with. Find
 * hands what it does not know yet to LookUp, which has Take try one face and then the other
 * family, and lets KindOf sort the result. Take gets its font through Open, which loads a file at
 * the first request. The results stay in pages of 256 letters, so a character is worked out once
 * for a face.
 */
#include "engine/text/Fonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H

#include "engine/base/Log.h"

namespace engine {
namespace {

// In the order of FontFace, whose value is the index here.
constexpr const char* FontFiles[] = {"ZenMaruGothic-Medium.ttf", "ZenMaruGothic-Bold.ttf",
                                     "ShipporiMincho-Medium.ttf", "ShipporiMincho-Bold.ttf"};

constexpr std::u32string_view OpenLetters = U"「『（【〈《〔［｛〘〖〝“‘«([{￥＄＃";
constexpr std::u32string_view CloseLetters = U"」』）】〉》〕］｝〙〗〟”’»)]}";
constexpr std::u32string_view StopLetters = U"、。，．､｡";
constexpr std::u32string_view JoinedLetters = U"…‥—―─";
constexpr std::u32string_view InnerLetters =
    U"ー〜～゠‐–・：；！？‼⁇⁈⁉%％‰℃°′″々〻ゝゞヽヾ,.:;!?"
    U"ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶㇰㇱㇲㇳㇴㇵㇶㇷㇸㇹㇺㇻㇼㇽㇾㇿ"
    U"｣･ｰｧｨｩｪｫｬｭｮｯﾞﾟ";

bool IsBetween(char32_t character, std::initializer_list<std::pair<char32_t, char32_t>> ranges) {
    return std::ranges::any_of(
        ranges, [&](auto range) { return character >= range.first && character <= range.second; });
}

// What a font may hold instead.
char32_t TwinOf(char32_t character) {
    switch (character) {
        case U'\t': return U' ';
        case U'～': return U'〜';
        case U'―': return U'—';
        default: return character;
    }
}

LetterKind KindOf(char32_t character, float advance) {
    auto isIn = [&](std::u32string_view letters) { return letters.find(character) != letters.npos; };
    // The same quote may be wide in one font and narrow in another: “ with an advance of 1 becomes
    // Open, with 0.5 OpenNarrow. Only the wide kinds have half a square of blank to give up.
    bool wide = advance > 0.9f;
    if (IsBetween(character, {{0x00, 0x08},
                              {0x0A, 0x1F},
                              {0x7F, 0x9F},
                              {0xAD, 0xAD},
                              {0x200B, 0x200F},
                              {0x2028, 0x202E},
                              {0x2060, 0x206F},
                              {0xFE00, 0xFE0F},
                              {0xFEFF, 0xFEFF},
                              {0xE0000, 0xE0FFF}})) {
        return LetterKind::Hidden;
    }
    if (IsBetween(character, {{'\t', '\t'}, {' ', ' '}, {0x2000, 0x200A}, {0x3000, 0x3000}})) {
        return LetterKind::Space;
    }
    // The lists come before the ranges of Word, which also hold ( and the comma and would claim
    // them first.
    if (isIn(OpenLetters)) return wide ? LetterKind::Open : LetterKind::OpenNarrow;
    if (isIn(CloseLetters)) return wide ? LetterKind::Close : LetterKind::CloseNarrow;
    if (isIn(StopLetters)) return wide ? LetterKind::Stop : LetterKind::CloseNarrow;
    if (isIn(JoinedLetters)) return LetterKind::Joined;
    if (isIn(InnerLetters)) return character < 0x80 ? LetterKind::CloseNarrow : LetterKind::Inner;
    if (IsBetween(character, {{0x21, 0x52F}, {0xFF10, 0xFF19}, {0xFF21, 0xFF3A}, {0xFF41, 0xFF5A}})) {
        return LetterKind::Word;
    }
    return LetterKind::Ideograph;
}

}  // namespace

Fonts::Fonts(std::filesystem::path folder) : _folder(std::move(folder)) { FT_Init_FreeType(&_library); }

// This frees the faces opened from the library as well.
Fonts::~Fonts() { FT_Done_FreeType(_library); }

FT_Face Fonts::Open(FontFace face) {
    if (face == FontFace::None) return nullptr;
    auto index = size_t(face);
    if (!_opened[index]) {
        // Set before the attempt, so that a file that cannot be read is tried and logged only
        // once.
        _opened[index] = true;
        auto file = _folder / FontFiles[index];
        if (FT_New_Face(_library, file.c_str(), 0, &_faces[index])) {
            _faces[index] = nullptr;
            LOG_ERROR("the font {} cannot be read", file.string());
        }
    }
    return _faces[index];
}

const FontLetter& Fonts::LookUp(FontFace face, char32_t character) {
    // U+3042 is entry 0x42 of page 0x30. There are rows for the four real faces, so None must not
    // come here.
    auto& page = _letters[int(face)][character >> 8];
    if (!page) page = std::make_unique<Page>();
    FontLetter& letter = (*page)[character & 255];
    // The gothic sets the dots of … on the base line, as in Latin; Japanese wants them in the middle.
    FontFace first = character == U'…' ? FaceOf(FontFamily::Mincho, int(face) & 1) : face;
    FontFace second = FontFace(int(first) ^ 2);  // the same weight of the other family
    // Without a font the letter keeps the face None and fills a whole square. It still gets a kind
    // below, which stops Find from searching again.
    if (!Take(letter, first, character) && !Take(letter, second, character)) letter.advance = 1;
    letter.kind = KindOf(character, letter.advance);
    return letter;
}

bool Fonts::Take(FontLetter& letter, FontFace face, char32_t character) {
    FT_Face font = Open(face);
    if (!font) return false;
    unsigned glyph = FT_Get_Char_Index(font, character);
    if (glyph == 0) glyph = FT_Get_Char_Index(font, TwinOf(character));
    FT_Fixed advance = 0;
    // Unscaled advances come in font units: 500 of 1000 to the em makes 0.5.
    if (glyph == 0 || FT_Get_Advance(font, glyph, FT_LOAD_NO_SCALE, &advance)) return false;
    letter = {float(advance) / float(font->units_per_EM), uint16_t(glyph), face};
    return true;
}

}  // namespace engine
