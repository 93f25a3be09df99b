/*
 * Draws one letter as a picture of coverage. DrawGlyph takes the outline from the font, or a box
 * in its stead, scales it to FreeType's 64ths of a pixel, then fills it or the line along its
 * edge, and blurs the pixels last. The margin is fixed before filling, because the blur cannot
 * enlarge the picture.
 */
#include "engine/text/GlyphPicture.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_STROKER_H

namespace engine {
namespace {

constexpr double Slant = 0.2;
constexpr int Quarter = 16;  // of a pixel, as FreeType counts

struct GlyphOutline {
    FT_Library library;
    FT_Outline outline{};

    GlyphOutline(FT_Library library, int points, int contours) : library(library) {
        if (FT_Outline_New(library, points, contours, &outline)) outline = {};
    }
    ~GlyphOutline() { FT_Outline_Done(library, &outline); }
    GlyphOutline(const GlyphOutline&) = delete;
};

// What stands for a letter that no font has, in thousandths of its size.
void DrawMissingLetter(FT_Outline& outline) {
    // The outer square runs clockwise and the inner one against it, so the fill leaves the middle
    // empty and a frame 50 units thick.
    constexpr FT_Vector Points[] = {{90, -30}, {90, 790}, {910, 790}, {910, -30},
                                    {140, 20}, {860, 20}, {860, 740}, {140, 740}};
    if (!outline.points) return;
    for (int i = 0; i < 8; ++i) {
        outline.points[i] = Points[i];
        outline.tags[i] = FT_CURVE_TAG_ON;
    }
    // A contour is given by the index of its last point: 0 to 3, then 4 to 7.
    outline.contours[0] = 3;
    outline.contours[1] = 7;
}

void ScaleGlyph(FT_Outline& outline, const GlyphKey& key, int unitsPerSize) {
    // A size of 64 quarters is 16 pixels, or 1024 64ths; with 1000 units to the em the scale is
    // 1.024.
    FT_Fixed scale = FT_DivFix(key.size * Quarter, unitsPerSize);
    FT_Matrix matrix{scale, key.italic ? FT_Fixed(double(scale) * Slant) : 0, 0, scale};
    FT_Outline_Transform(&outline, &matrix);
}

GlyphPicture FillOutline(FT_Library library, FT_Outline& outline, int margin) {
    if (outline.n_points == 0) return {};
    FT_BBox box;
    FT_Outline_Get_CBox(&outline, &box);
    // Rounded outwards to whole pixels, below zero too: xMin −10 gives −1 and xMax 130 gives 3,
    // before the margin.
    int left = int(box.xMin >> 6) - margin, bottom = int(box.yMin >> 6) - margin;
    int right = int((box.xMax + 63) >> 6) + margin, top = int((box.yMax + 63) >> 6) + margin;

    GlyphPicture picture{Pixels(right - left, top - bottom, PixelFormat::Alpha8), left, bottom};
    FT_Bitmap bitmap{};
    bitmap.width = unsigned(picture.pixels.width);
    bitmap.rows = unsigned(picture.pixels.height);
    bitmap.pitch = picture.pixels.width;
    bitmap.buffer = picture.pixels.bytes.data();
    bitmap.num_grays = 256;
    bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
    // Moves by whole pixels only, so the letter keeps its position within the pixel grid.
    FT_Outline_Translate(&outline, -left * 64, -bottom * 64);
    FT_Outline_Get_Bitmap(library, &outline, &bitmap);
    return picture;
}

GlyphPicture StrokeOutline(FT_Library library, FT_Outline& outline, int width, int margin) {
    FT_Stroker stroker = nullptr;
    if (FT_Stroker_New(library, &stroker)) return {};
    // The width is a radius: the line reaches that far to either side of the edge.
    FT_Stroker_Set(stroker, width, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Stroker_ParseOutline(stroker, &outline, false);
    FT_UInt points = 0, contours = 0;
    FT_Stroker_GetCounts(stroker, &points, &contours);
    GlyphOutline stroke(library, int(points), int(contours));
    // Export appends behind the points already counted, and a new outline counts all of its room
    // as used.
    stroke.outline.n_points = 0;
    stroke.outline.n_contours = 0;
    FT_Stroker_Export(stroker, &stroke.outline);
    FT_Stroker_Done(stroker);
    return FillOutline(library, stroke.outline, margin);
}

// Three even blurs look like a soft one.
int BlurReach(float blur) { return int(std::lround((std::sqrt(blur * blur + 1) - 1) / 2 + 0.25f)); }

void BlurRow(uint8_t* first, int count, int step, int reach, std::vector<uint8_t>& copy) {
    // Zeros stand in for what lies beyond both ends. The copy is needed because the row is
    // overwritten while its old values are still being subtracted.
    copy.assign(size_t(count + 2 * reach + 1), 0);
    for (int i = 0; i < count; ++i) copy[size_t(i + reach)] = first[i * step];
    int sum = 0, width = 2 * reach + 1;
    for (int i = 0; i < width - 1; ++i) sum += copy[size_t(i)];
    for (int i = 0; i < count; ++i) {
        // The sum slides along with the window. With a reach of 1, the row 0 90 0 becomes 30 30
        // 30.
        sum += copy[size_t(i + width - 1)];
        first[i * step] = uint8_t(sum / width);
        sum -= copy[size_t(i)];
    }
}

void BlurPixels(Pixels& pixels, int reach) {
    std::vector<uint8_t> copy;
    for (int pass = 0; pass < 3; ++pass) {
        for (int y = 0; y < pixels.height; ++y) BlurRow(pixels.At(0, y), pixels.width, 1, reach, copy);
        for (int x = 0; x < pixels.width; ++x)
            BlurRow(pixels.At(x, 0), pixels.height, pixels.width, reach, copy);
    }
}

}  // namespace

GlyphPicture DrawGlyph(Fonts& fonts, const GlyphKey& key) {
    FT_Library library = fonts.Library();
    FT_Face face = fonts.Open(key.face);
    GlyphOutline missing(library, 8, 2);
    FT_Outline* outline = &missing.outline;
    if (face) {
        if (FT_Load_Glyph(face, key.glyph, FT_LOAD_NO_SCALE) ||
            face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) {
            // A glyph that fails to load or has no outline gives an empty picture, not the box.
            return {};
        }
        // This outline belongs to the face and is changed in place; the next load into the face
        // replaces it.
        outline = &face->glyph->outline;
    } else {
        DrawMissingLetter(*outline);
    }
    ScaleGlyph(*outline, key, face ? face->units_per_EM : 1000);

    int reach = key.blur > 0 ? BlurReach(float(key.blur) / 4) : 0;
    // Each of the three passes spreads the ink by the reach, and one pixel stays clear. A blur of
    // 8 quarters has a reach of 1 and so a margin of 4.
    int margin = 1 + 3 * reach;
    GlyphPicture picture = key.rim > 0 ? StrokeOutline(library, *outline, key.rim * Quarter, margin)
                                       : FillOutline(library, *outline, margin);
    if (reach > 0) BlurPixels(picture.pixels, reach);
    return picture;
}

}  // namespace engine
