/*
 * Compares the engine's line breaking with Pango's on the same Japanese page, with the same width,
 * font and letter size. Fonts and styles are prepared once, outside the measured work; each round
 * then sets the whole page and takes the number of lines, so that the result is used.
 */
#include <fontconfig/fontconfig.h>
#include <pango/pangoft2.h>

#include "benches/Bench.h"
#include "engine/text/TextLayout.h"

namespace rosarium::benches {
namespace {

constexpr float PageWidth = 620, LetterSize = 31;

std::string JapanesePage() {
    std::string page;
    for (int i = 0; i < 6; ++i) {
        page +=
            "　薔薇の門をくぐると、噴水の音がふいに遠くなった。「……来ると思っていたよ」と、彼は振り向かずに言"
            "った。"
            "銀の鎖の先で、小さな鍵が揺れている。Lumière 1897 と書かれた表紙を、指先でそっと押さえる。\n";
    }
    return page;
}

// The same page in the same font.
struct PangoPage {
    // These initializers run in the order they are declared, and the context needs the font map.
    PangoFontMap* fonts = pango_ft2_font_map_new();
    PangoContext* context = pango_font_map_create_context(fonts);
    PangoFontDescription* font = pango_font_description_from_string("Shippori Mincho");

    PangoPage() {
        // Adds the folder to fontconfig's current configuration before any layout asks for the
        // font. The path is relative, so the bench depends on its working directory.
        FcConfigAppFontAddDir(nullptr, reinterpret_cast<const FcChar8*>("content/fonts"));
        // Pango counts in units of 1/1024: 31 becomes 31,744, and the page's width of 620 becomes
        // 634,880.
        pango_font_description_set_absolute_size(font, LetterSize * PANGO_SCALE);
    }
    ~PangoPage() {
        pango_font_description_free(font);
        g_object_unref(context);
        g_object_unref(fonts);
    }

    // The layout is made anew for every call, because Pango keeps finished lines and would
    // otherwise have nothing to do the second time. Asking for the line count is what makes it set
    // the text.
    int Lines(const std::string& text) const {
        PangoLayout* layout = pango_layout_new(context);
        pango_layout_set_font_description(layout, font);
        pango_layout_set_width(layout, int(PageWidth * PANGO_SCALE));
        pango_layout_set_text(layout, text.data(), int(text.size()));
        int lines = pango_layout_get_line_count(layout);
        g_object_unref(layout);
        return lines;
    }
};

BENCH("setting a Japanese page in lines, against Pango") {
    std::string page = JapanesePage();
    engine::Fonts fonts;
    engine::TextLayout layout;
    engine::TextStyle style{.family = engine::FontFamily::Mincho, .size = LetterSize};
    PangoPage pango;
    bench.Time(
        [&] {
            layout.Set(fonts, page, style, {PageWidth, 0});
            Keep(layout.Lines().size());
        },
        [&] { Keep(pango.Lines(page)); });
}

}  // namespace
}  // namespace rosarium::benches
