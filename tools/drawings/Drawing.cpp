/*
 * Renders SVG through librsvg onto cairo surfaces and saves them as PNG or JPEG. Both ways to make
 * a Drawing end in Take, which applies the style and reads the size that drawing and measuring
 * rest on. The public Draw overloads only choose where the whole drawing lies on the new picture;
 * the private one renders it. Copies of a Picture share one surface, so pixels written through one
 * show in the other.
 */
#include "tools/drawings/Drawing.h"

#include <cmath>
#include <cstdio>
#include <stdexcept>
#include <vector>

// libjpeg wants <cstdio> before it.
#include <jpeglib.h>

namespace drawings {
namespace {

constexpr int JpegQuality = 92;

[[noreturn]] void Fail(const std::string& name, const std::string& why) {
    throw std::runtime_error(name + ": " + why);
}

void Check(GError* error, const std::string& name) {
    if (!error) return;
    // Copied first, since the message is freed with the error.
    std::string why = error->message;
    g_error_free(error);
    Fail(name, why);
}

// Full colour resolution: fine gold lines on plum would fray otherwise.
void SaveJpeg(const Picture& picture, const std::string& file) {
    std::unique_ptr<FILE, int (*)(FILE*)> out(std::fopen(file.c_str(), "wb"), std::fclose);
    if (!out) Fail(file, "cannot be written");
    jpeg_error_mgr errors;
    jpeg_compress_struct jpeg{};
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    jpeg_stdio_dest(&jpeg, out.get());
    jpeg.image_width = picture.Width();
    jpeg.image_height = picture.Height();
    jpeg.input_components = 4;
    // The fourth byte is ignored, so alpha is lost. As colours are multiplied with alpha already,
    // transparent parts come out as if laid over black.
    jpeg.in_color_space = JCS_EXT_BGRX;
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, JpegQuality, TRUE);
    // The defaults set above would store colour at half the resolution; equal factors for all
    // components prevent that.
    jpeg.comp_info[0].h_samp_factor = jpeg.comp_info[0].v_samp_factor = 1;
    jpeg_start_compress(&jpeg, TRUE);
    while (jpeg.next_scanline < jpeg.image_height) {
        JSAMPROW row = picture.At(0, jpeg.next_scanline);
        jpeg_write_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
}

}  // namespace

Picture::Picture(int width, int height)
    : _surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy) {
    if (cairo_surface_status(_surface.get()))
        Fail("picture", cairo_status_to_string(cairo_surface_status(_surface.get())));
}

uint8_t* Picture::At(int x, int y) const {
    // Cairo may hold back drawing until it is flushed. Whoever writes through the pointer calls
    // Changed afterwards.
    cairo_surface_flush(_surface.get());
    return cairo_image_surface_get_data(_surface.get()) + y * cairo_image_surface_get_stride(_surface.get()) +
           x * 4;
}

void Picture::Paste(const Picture& other, Box from, Box to, int rim) {
    std::unique_ptr<cairo_t, void (*)(cairo_t*)> cairo(cairo_create(_surface.get()), cairo_destroy);
    // Clipped before the coordinates change, so `to` and `rim` count pixels of this picture: width
    // 20 with a rim of 2 clips to 24.
    cairo_rectangle(cairo.get(), to.x - rim, to.y - rim, to.width + 2 * rim, to.height + 2 * rim);
    cairo_clip(cairo.get());
    cairo_translate(cairo.get(), to.x, to.y);
    cairo_scale(cairo.get(), double(to.width) / from.width, double(to.height) / from.height);
    // A part of its own, so that neighbours in the other picture do not bleed in.
    std::unique_ptr<cairo_surface_t, void (*)(cairo_surface_t*)> part(
        cairo_surface_create_for_rectangle(other._surface.get(), from.x, from.y, from.width, from.height),
        cairo_surface_destroy);
    cairo_set_source_surface(cairo.get(), part.get(), 0, 0);
    // Edge pixels repeat beyond the part: they fill the rim and keep scaling from mixing
    // transparency into the border.
    cairo_pattern_set_extend(cairo_get_source(cairo.get()), CAIRO_EXTEND_PAD);
    // Replaces what lies there, alpha included, instead of blending over it.
    cairo_set_operator(cairo.get(), CAIRO_OPERATOR_SOURCE);
    cairo_paint(cairo.get());
}

Picture Picture::Cut(Box part) const {
    Picture result(part.width, part.height);
    result.Paste(*this, part, {0, 0, part.width, part.height});
    return result;
}

void Picture::Save(const std::filesystem::path& file) const {
    // A reported failure throws before the rename, so the old file stays as it was. The format is
    // read from `file`, as the unfinished name ends in .new.
    std::string unfinished = file.string() + ".new";
    if (file.extension() == ".jpg")
        SaveJpeg(*this, unfinished);
    else if (auto status = cairo_surface_write_to_png(_surface.get(), unfinished.c_str()))
        Fail(file, cairo_status_to_string(status));
    std::filesystem::rename(unfinished, file);
}

Drawing::Drawing(const std::filesystem::path& file, const std::string& style) : _name(file.string()) {
    GError* error = nullptr;
    Take(rsvg_handle_new_from_file(file.c_str(), &error), error, style);
}

Drawing Drawing::FromText(const std::string& text, const std::filesystem::path& file) {
    Drawing drawing;
    drawing._name = file.string();
    // The stream borrows the bytes of `text`, which must stay alive until the handle has been read
    // below.
    std::unique_ptr<GInputStream, decltype(&g_object_unref)> stream(
        g_memory_input_stream_new_from_data(text.data(), text.size(), nullptr), g_object_unref);
    std::unique_ptr<GFile, decltype(&g_object_unref)> place(g_file_new_for_path(file.c_str()),
                                                            g_object_unref);
    GError* error = nullptr;
    auto* handle =
        rsvg_handle_new_from_stream_sync(stream.get(), place.get(), RSVG_HANDLE_FLAGS_NONE, nullptr, &error);
    drawing.Take(handle, error, {});
    return drawing;
}

void Drawing::Take(RsvgHandle* taken, GError* error, const std::string& style) {
    // Owned before the first check, so a throw still releases it. A shared_ptr runs its deleter
    // for a null pointer too, hence the test.
    _handle.reset(taken, [](RsvgHandle* handle) {
        if (handle) g_object_unref(handle);
    });
    Check(error, _name);
    rsvg_handle_set_stylesheet(_handle.get(), reinterpret_cast<const guint8*>(style.data()), style.size(),
                               &error);
    Check(error, _name);
    if (!rsvg_handle_get_intrinsic_size_in_pixels(_handle.get(), &_extent.width, &_extent.height))
        Fail(_name, "the drawing needs a width and a height in pixels");
}

Picture Drawing::Draw(RsvgRectangle whole, int width, int height) const {
    Picture picture(width, height);
    std::unique_ptr<cairo_t, void (*)(cairo_t*)> cairo(cairo_create(picture._surface.get()), cairo_destroy);
    GError* error = nullptr;
    rsvg_handle_render_document(_handle.get(), cairo.get(), &whole, &error);
    Check(error, _name);
    return picture;
}

Picture Drawing::Draw(double scale) const {
    // The rectangle keeps the fraction while the picture is rounded: 100.4 units at scale 2 span
    // 200.8 on 201 pixels.
    double width = _extent.width * scale, height = _extent.height * scale;
    return Draw({0, 0, width, height}, std::lround(width), std::lround(height));
}

Picture Drawing::Draw(Box part) const {
    // Shifts the whole drawing: with part.x 40, unit 40 falls on pixel 0, and what lies outside
    // the picture is clipped.
    return Draw({-double(part.x), -double(part.y), _extent.width, _extent.height}, part.width, part.height);
}

bool Drawing::Has(const std::string& group) const {
    return rsvg_handle_has_sub(_handle.get(), ("#" + group).c_str());
}

Box Drawing::PlaceOf(const std::string& group) const {
    RsvgRectangle whole{0, 0, _extent.width, _extent.height}, ink, outline;
    GError* error = nullptr;
    rsvg_handle_get_geometry_for_layer(_handle.get(), ("#" + group).c_str(), &whole, &ink, &outline, &error);
    Check(error, _name);
    // Rounded outward, so no ink is cut off: x 10.6 and width 20.1 run from 10 to 31, which gives
    // width 21.
    int x = std::floor(ink.x), y = std::floor(ink.y);
    return {x, y, int(std::ceil(ink.x + ink.width)) - x, int(std::ceil(ink.y + ink.height)) - y};
}

}  // namespace drawings
