#pragma once

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <filesystem>
#include <memory>
#include <string>

// Turns SVG drawings into pictures, when the program is built.
namespace drawings {

struct Size {
    double width = 0;
    double height = 0;
};

struct Box {
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
};

// A picture in memory: four bytes a pixel (blue, green, red, alpha), colours multiplied with alpha.
class Picture {
  public:
    Picture(int width, int height);

    int Width() const { return cairo_image_surface_get_width(_surface.get()); }
    int Height() const { return cairo_image_surface_get_height(_surface.get()); }
    Box Whole() const { return {0, 0, Width(), Height()}; }
    uint8_t* At(int x, int y) const;
    // After pixels were written by hand.
    void Changed() const { cairo_surface_mark_dirty(_surface.get()); }

    // Draws the region `from` of another picture so that it fills `to`. Its outermost pixels go on around
    // `to` for the width of `rim`.
    void Paste(const Picture& other, Box from, Box to, int rim = 0);
    Picture Cut(Box part) const;

    // PNG, or JPEG where the name ends so. Whoever reads the file meanwhile sees the old one.
    void Save(const std::filesystem::path& file) const;

  private:
    friend class Drawing;
    std::shared_ptr<cairo_surface_t> _surface;
};

class Drawing {
  public:
    // `style` is CSS that shows and hides groups of the drawing.
    explicit Drawing(const std::filesystem::path& file, const std::string& style = {});
    // As if the text stood in that file: what it refers to lies in the same folder or below.
    static Drawing FromText(const std::string& text, const std::filesystem::path& file);

    Size Extent() const { return _extent; }
    Picture Draw(double scale) const;
    // One pixel a unit, and only what lies in that part.
    Picture Draw(Box part) const;
    bool Has(const std::string& group) const;
    // Where a group of the drawing lies.
    Box PlaceOf(const std::string& group) const;

  private:
    Picture Draw(RsvgRectangle whole, int width, int height) const;

    Drawing() = default;
    void Take(RsvgHandle* taken, GError* error, const std::string& style);

    std::shared_ptr<RsvgHandle> _handle;
    std::string _name;
    Size _extent;
};

}  // namespace drawings
