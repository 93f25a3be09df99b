/*
 * Decodes PNG and JPEG files from memory, converts between straight and premultiplied alpha,
 * pastes pictures and writes PNG. Both public readers go through DecodeAny, which picks the
 * decoder by the first bytes; Wanted::Size makes it stop after the header. The C libraries report
 * errors by a long jump, so the work is split in two: an inner function sets the jump point and
 * reads, an outer one owns the library's state, words the error and cleans up.
 */
#include "engine/graphics/Pixels.h"

#include <fmt/format.h>
#include <png.h>

#include <csetjmp>
#include <cstdio>
#include <cstring>
#include <utility>

// libjpeg wants <cstdio> before it.
#include <jerror.h>
#include <jpeglib.h>

namespace engine {
namespace {

// No graphics card takes more; it also keeps a forged header from asking for all the memory there is.
constexpr unsigned MaxPictureSide = 16384;
constexpr unsigned MaxPictureArea = 4096 * 4096;

enum class Wanted { Size, All };

// The side is tested first, which keeps the product within an unsigned: 16384 * 16384 is 2^28. By
// area, 8192 x 2048 just passes and 8192 x 2049 fails.
bool IsTooLarge(unsigned width, unsigned height) {
    return std::max(width, height) > MaxPictureSide || width * height > MaxPictureArea;
}

std::string TooLarge(unsigned width, unsigned height) {
    return fmt::format("a picture of {} x {} pixels is too large", width, height);
}

// Empty() stays true for these, although the size is set.
Pixels WithoutBytes(int width, int height) {
    Pixels pixels;
    pixels.width = width;
    pixels.height = height;
    return pixels;
}

// Both callbacks get this as their user pointer. The error text starts empty, by which DecodePng
// tells a broken file from one that is too large.
struct PngSource {
    std::string_view rest;
    char error[100];
};

void ReadPngBytes(png_structp png, png_bytep to, size_t size) {
    std::string_view& rest = static_cast<PngSource*>(png_get_io_ptr(png))->rest;
    if (rest.size() < size) png_error(png, "it ends early");
    std::memcpy(to, rest.data(), size);
    rest.remove_prefix(size);
}

// libpng demands that this doesn't return. Longer reasons are cut to 99 characters.
[[noreturn]] void LeavePng(png_structp png, png_const_charp reason) {
    auto& source = *static_cast<PngSource*>(png_get_error_ptr(png));
    std::snprintf(source.error, sizeof source.error, "%s", reason);
    png_longjmp(png, 1);
}

// Holds nothing that needs a destructor, since errors jump out of it.
bool ReadPng(png_structp png, png_infop info, Wanted wanted, Pixels& pixels) {
    if (setjmp(png_jmpbuf(png))) return false;
    png_read_info(png, info);
    const unsigned width = png_get_image_width(png, info), height = png_get_image_height(png, info);
    if (IsTooLarge(width, height)) return false;
    if (wanted == Wanted::Size) {
        pixels = WithoutBytes(width, height);
        return true;
    }
    // Asked before the conversions below, which add alpha to pictures without it. A tRNS chunk
    // gives transparency to files whose colour type has none.
    const bool hasAlpha =
        png_get_color_type(png, info) & PNG_COLOR_MASK_ALPHA || png_get_valid(png, info, PNG_INFO_tRNS);
    // Palettes, greys and 16-bit channels all become four bytes a pixel, as Rgba8 needs, with
    // alpha 255 where the file has none.
    png_set_expand(png);
    png_set_scale_16(png);
    png_set_gray_to_rgb(png);
    png_set_add_alpha(png, 255, PNG_FILLER_AFTER);
    png_set_alpha_mode(png, PNG_ALPHA_PNG, PNG_DEFAULT_sRGB);
    // Seven for interlaced files, otherwise one. Later passes add to the rows that earlier ones
    // left, so the same memory must be handed in again.
    int passes = png_set_interlace_handling(png);
    png_read_update_info(png, info);
    pixels = Pixels(width, height);
    // For opaque pixels both forms are the same, so Premultiply can pass such a picture over.
    pixels.premultiplied = !hasAlpha;
    for (int pass = 0; pass < passes; ++pass)
        for (unsigned y = 0; y < height; ++y) png_read_row(png, pixels.At(0, y), nullptr);
    return true;
}

DecodedPicture DecodePng(std::string_view file, Wanted wanted) {
    PngSource source{file};
    png_structp png =
        png_create_read_struct(PNG_LIBPNG_VER_STRING, &source, LeavePng, [](png_structp, png_const_charp) {});
    png_infop info = png_create_info_struct(png);
    png_set_read_fn(png, &source, ReadPngBytes);
    DecodedPicture result;
    if (!ReadPng(png, info, wanted, result.pixels)) {
        result.pixels = {};
        // Without a text it was the size that stopped ReadPng; info still knows it and is
        // therefore destroyed later.
        result.error = source.error[0]
                           ? fmt::format("broken PNG: {}", source.error)
                           : TooLarge(png_get_image_width(png, info), png_get_image_height(png, info));
    }
    png_destroy_read_struct(&png, &info, nullptr);
    return result;
}

// The base must stay the first member, since LeaveJpeg casts libjpeg's pointer to it into the
// whole struct.
struct JpegErrors {
    jpeg_error_mgr base;
    jmp_buf leave;
    char text[JMSG_LENGTH_MAX];
};

[[noreturn]] void LeaveJpeg(j_common_ptr info) {
    auto& errors = *reinterpret_cast<JpegErrors*>(info->err);
    errors.base.format_message(info, errors.text);
    longjmp(errors.leave, 1);
}

// A file that ends early counts as broken; smaller blemishes are passed over in silence.
void JudgeJpegMessage(j_common_ptr info, int level) {
    // Warnings have a negative level. After this one libjpeg itself would go on with a made-up end
    // marker.
    if (level < 0 && info->err->msg_code == JWRN_JPEG_EOF) LeaveJpeg(info);
}

// Holds nothing that needs a destructor, since errors jump out of it.
bool ReadJpeg(jpeg_decompress_struct& info, JpegErrors& errors, std::string_view file, Wanted wanted,
              Pixels& pixels) {
    if (setjmp(errors.leave)) return false;
    jpeg_create_decompress(&info);
    jpeg_mem_src(&info, reinterpret_cast<const uint8_t*>(file.data()), file.size());
    jpeg_read_header(&info, TRUE);
    if (IsTooLarge(info.image_width, info.image_height)) return false;
    if (wanted == Wanted::Size) {
        pixels = WithoutBytes(info.image_width, info.image_height);
        return true;
    }
    // An extension of libjpeg-turbo that sets alpha to 255, so rows can be written straight into
    // the pixels.
    info.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&info);
    pixels = Pixels(info.output_width, info.output_height);
    while (info.output_scanline < info.output_height) {
        JSAMPROW row = pixels.At(0, info.output_scanline);
        jpeg_read_scanlines(&info, &row, 1);
    }
    jpeg_finish_decompress(&info);
    return true;
}

DecodedPicture DecodeJpeg(std::string_view file, Wanted wanted) {
    jpeg_decompress_struct info{};
    JpegErrors errors{};
    // Has to be in place before jpeg_create_decompress, which may already report an error.
    info.err = jpeg_std_error(&errors.base);
    errors.base.error_exit = LeaveJpeg;
    errors.base.emit_message = JudgeJpegMessage;
    DecodedPicture result;
    if (ReadJpeg(info, errors, file, wanted, result.pixels)) {
        result.pixels.premultiplied = true;
    } else {
        result.pixels = {};
        result.error = errors.text[0] ? fmt::format("broken JPEG: {}", errors.text)
                                      : TooLarge(info.image_width, info.image_height);
    }
    jpeg_destroy_decompress(&info);
    return result;
}

DecodedPicture DecodeAny(std::string_view file, Wanted wanted) {
    if (file.starts_with("\x89PNG")) return DecodePng(file, wanted);
    if (file.starts_with("\xFF\xD8")) return DecodeJpeg(file, wanted);
    return {.error = "neither a PNG nor a JPEG picture"};
}

}  // namespace

Pixels::Pixels(int width, int height, PixelFormat format) : width(width), height(height), format(format) {
    bytes.resize(RowSize() * height);
}

// Alpha8 has no colours to change, so just the flag is set. Adding 127 rounds to the nearest: 200
// at alpha 128 gives (25600 + 127) / 255 = 100.
void Pixels::Premultiply() {
    if (std::exchange(premultiplied, true) || format == PixelFormat::Alpha8) return;
    for (size_t i = 0; i < bytes.size(); i += 4) {
        unsigned alpha = bytes[i + 3];
        if (alpha == 255) continue;
        for (size_t channel = i; channel < i + 3; ++channel)
            bytes[channel] = (bytes[channel] * alpha + 127) / 255;
    }
}

// What rounding took is lost: 100 at alpha 128 gives (25500 + 64) / 128 = 199, though it may have
// been 200.
void Pixels::Unpremultiply() {
    if (!std::exchange(premultiplied, false) || format == PixelFormat::Alpha8) return;
    for (size_t i = 0; i < bytes.size(); i += 4) {
        unsigned alpha = bytes[i + 3];
        if (alpha == 0 || alpha == 255) continue;
        // A colour can exceed its alpha after additive drawing; 200 at alpha 100 would give 510
        // and wrap around in a byte.
        for (size_t channel = i; channel < i + 3; ++channel)
            bytes[channel] = std::min(255u, (bytes[channel] * 255 + alpha / 2) / alpha);
    }
}

// Left and right bound the columns of the part that fall inside. Ten columns pasted at x = -3 into
// a picture 5 wide: 3 to 7 are copied. The premultiplied flags aren't compared; the caller must
// see that they agree.
void Pixels::Paste(const Pixels& part, int x, int y) {
    int left = std::max(0, -x), right = std::min(part.width, width - x);
    if (part.format != format || left >= right) return;
    for (int row = std::max(0, -y); row < std::min(part.height, height - y); ++row)
        std::memcpy(At(x + left, y + row), part.At(left, row), (right - left) * PixelSize());
}

DecodedPicture DecodePicture(std::string_view file) { return DecodeAny(file, Wanted::All); }

DecodedPicture MeasurePicture(std::string_view file) { return DecodeAny(file, Wanted::Size); }

// PNG stores straight alpha, so a premultiplied picture is converted in a copy, which then takes
// the direct way. An empty picture or a failed write gives an empty string.
std::string EncodePng(const Pixels& pixels) {
    if (pixels.Empty()) return {};
    if (pixels.premultiplied && pixels.format == PixelFormat::Rgba8) {
        Pixels straight = pixels;
        straight.Unpremultiply();
        return EncodePng(straight);
    }
    png_image image{.version = PNG_IMAGE_VERSION};
    image.width = pixels.width;
    image.height = pixels.height;
    image.format = pixels.format == PixelFormat::Rgba8 ? PNG_FORMAT_RGBA : PNG_FORMAT_GRAY;
    image.flags = PNG_IMAGE_FLAG_FAST;
    // An upper bound to begin with; the write replaces it with the true length, to which the
    // string is then cut.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(size, 0);
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, pixels.bytes.data(), 0, nullptr)) return {};
    file.resize(size);
    return file;
}

}  // namespace engine
