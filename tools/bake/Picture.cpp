/*
 * Loads, changes, combines and saves pictures whose colors are already multiplied by their
 * opacity. The loaders for PNG, JPEG and SVG all deliver this form, so pixels can be added and
 * mixed without dark or bright fringes at transparent edges; only Save and Graded divide by the
 * opacity for a while. Scaling and blurring share one path: a function computes weights for
 * columns and rows, and Resample applies them. Cropping, drawing and shining share Combine, which
 * does the clipping.
 */
#include "tools/bake/Picture.h"

#include <cairo.h>
#include <jpeglib.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>
#include <memory>
#include <numbers>
#include <stdexcept>

#include "tools/bake/Files.h"
#include "tools/bake/Png.h"

namespace bake {
namespace {

// Scales the opacity together with the colors, so a pixel times 0.5 is the same color at half the
// opacity.
Pixel operator*(Pixel p, float k) { return {p.r * k, p.g * k, p.b * k, p.a * k}; }
Pixel operator+(Pixel p, Pixel q) { return {p.r + q.r, p.g + q.g, p.b + q.b, p.a + q.a}; }

Picture LoadPng(const std::filesystem::path& path) {
  RawImage bytes = ReadPng(path);
  Picture picture(bytes.width, bytes.height);
  for (std::size_t i = 0; i < picture.Pixels().size(); ++i) {
    const std::uint8_t* from = &bytes.rgba[i * 4];
    float a = float(from[3]) / 255;
    // PNG stores colors independent of opacity, so they are multiplied here. The 1 in fourth place
    // turns into the opacity itself: a red byte of 255 with an opacity byte of 51 gives r = 0.2
    // and a = 0.2.
    picture.Pixels()[i] =
        Pixel{float(from[0]) / 255, float(from[1]) / 255, float(from[2]) / 255, 1} * a;
  }
  return picture;
}

Picture LoadJpeg(const std::filesystem::path& path) {
  std::string file = ReadFile(path);
  jpeg_decompress_struct reader{};
  jpeg_error_mgr errors{};
  reader.err = jpeg_std_error(&errors);
  // libjpeg requires that this handler doesn't return, so it throws. The message must be formatted
  // before the reader is destroyed, because it is built from the reader's state.
  errors.error_exit = [](j_common_ptr common) {
    char message[JMSG_LENGTH_MAX];
    common->err->format_message(common, message);
    jpeg_destroy(common);
    throw std::runtime_error(std::string("broken JPEG: ") + message);
  };
  jpeg_create_decompress(&reader);
  jpeg_mem_src(&reader, reinterpret_cast<const unsigned char*>(file.data()), file.size());
  jpeg_read_header(&reader, TRUE);
  // This has to stand between reading the header, which sets a default, and starting to
  // decompress. The loop below relies on three bytes per pixel.
  reader.out_color_space = JCS_RGB;
  jpeg_start_decompress(&reader);
  Picture picture(int(reader.output_width), int(reader.output_height));
  std::vector<std::uint8_t> row(std::size_t(picture.Width()) * 3);
  for (int y = 0; y < picture.Height(); ++y) {
    JSAMPROW start = row.data();
    jpeg_read_scanlines(&reader, &start, 1);
    for (int x = 0; x < picture.Width(); ++x)
      picture.At(x, y) = {float(row[x * 3]) / 255, float(row[x * 3 + 1]) / 255,
                          float(row[x * 3 + 2]) / 255, 1};
  }
  jpeg_finish_decompress(&reader);
  jpeg_destroy_decompress(&reader);
  return picture;
}

// The zoom is applied while drawing, not afterwards, so lines stay sharp at any size. A drawing
// 100 pixels wide with zoom 1.5 is rendered straight to 150 pixels.
Picture RenderSvg(std::string_view text, float zoom) {
  GError* error = nullptr;
  std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> drawing(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error),
      g_object_unref);
  double width = 0, height = 0;
  if (!drawing || !rsvg_handle_get_intrinsic_size_in_pixels(drawing.get(), &width, &height)) {
    // A drawing that parses but has no size in pixels sets no error, hence the second text.
    std::string why = error ? error->message : "it needs a width and a height in pixels";
    g_clear_error(&error);
    throw std::runtime_error("broken drawing: " + why);
  }
  Picture picture(int(std::lround(width * zoom)), int(std::lround(height * zoom)));
  std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32, picture.Width(), picture.Height()),
      cairo_surface_destroy);
  std::unique_ptr<cairo_t, decltype(&cairo_destroy)> pen(cairo_create(surface.get()),
                                                         cairo_destroy);
  RsvgRectangle whole{0, 0, double(picture.Width()), double(picture.Height())};
  if (!rsvg_handle_render_document(drawing.get(), pen.get(), &whole, &error)) {
    std::string why = error->message;
    g_clear_error(&error);
    throw std::runtime_error("broken drawing: " + why);
  }
  cairo_surface_flush(surface.get());
  const unsigned char* data = cairo_image_surface_get_data(surface.get());
  int stride = cairo_image_surface_get_stride(surface.get());
  for (int y = 0; y < picture.Height(); ++y)
    for (int x = 0; x < picture.Width(); ++x) {
      // Cairo keeps each pixel as a 32-bit number in the byte order of the machine, so it is read
      // as a whole and split by shifts. Its colors are already multiplied by the opacity. Rows are
      // `stride` bytes apart, which may be more than width * 4.
      std::uint32_t argb;
      std::memcpy(&argb, data + std::ptrdiff_t(y) * stride + x * 4, 4);
      auto channel = [&](int shift) { return float(argb >> shift & 255) / 255; };
      picture.At(x, y) = {channel(16), channel(8), channel(0), channel(24)};
    }
  return picture;
}

// When a picture is scaled or blurred, each column of the result is a mix of neighbouring columns
// of the old picture. `first` is the index of the leftmost of these, and `shares` says how much
// each of them counts. Rows are mixed in the same way.
struct Weights {
  int first = 0;
  std::vector<float> shares;
};

// Keeps flat areas at their brightness, also where the weights were cut off at an edge.
void MakeSumOne(Weights& weights) {
  float sum = 0;
  for (float share : weights.shares) sum += share;
  for (float& share : weights.shares) share /= sum;
}

// Computes the weights for resizing from `from` to `to` pixels. When shrinking, the filter is
// stretched so that no old pixel is skipped; when enlarging, it keeps its reach of 3 old pixels.
std::vector<Weights> LanczosWeights(int from, int to) {
  double step = double(from) / to, stretch = std::max(step, 1.0), reach = 3 * stretch;
  auto lanczos = [](double x) {
    if (x == 0) return 1.0;
    if (std::abs(x) >= 3) return 0.0;
    x *= std::numbers::pi;
    return 3 * std::sin(x) * std::sin(x / 3) / (x * x);
  };
  std::vector<Weights> all(to);
  for (int i = 0; i < to; ++i) {
    // Pixel centres lie at half positions. From 8 to 4 pixels, step is 2 and reach is 6, so new
    // pixel 0 has its centre at 1 and mixes old pixels 0 to 6; those left of the picture are
    // dropped.
    double centre = (i + 0.5) * step;
    int first = std::max(0, int(centre - reach + 0.5));
    int last = std::min(from, int(centre + reach + 0.5));
    all[i].first = first;
    for (int j = first; j < last; ++j)
      all[i].shares.push_back(float(lanczos((j + 0.5 - centre) / stretch)));
    MakeSumOne(all[i]);
  }
  return all;
}

// Returns the weights for blurring a picture of this width or height. Near the edges, a blur needs
// pixels beyond the picture. The outermost pixels are used for them.
std::vector<Weights> BlurWeights(int size, float radius) {
  int reach = int(std::ceil(radius * 3));
  std::vector<Weights> all(size);
  for (int i = 0; i < size; ++i) {
    int first = std::max(0, i - reach), last = std::min(size - 1, i + reach);
    all[i].first = first;
    all[i].shares.resize(last - first + 1);
    // Clamping adds the shares of pixels beyond the edge to the outermost one. With reach 3, pixel
    // 0 has shares for 0 to 3, and the first also collects those of -3 to -1. The radius must be
    // above 0 because of the division; Blurred sees to that.
    for (int j = i - reach; j <= i + reach; ++j)
      all[i].shares[std::clamp(j, first, last) - first] +=
          std::exp(-float((j - i) * (j - i)) / (2 * radius * radius));
    MakeSumOne(all[i]);
  }
  return all;
}

// Mixes columns first and rows second, which gives the same as a full two-dimensional filter with
// far fewer steps. The sizes of the two lists are the size of the result. Values are limited only
// after the second pass, so overshoot from the first can still cancel out.
Picture Resample(const Picture& picture, const std::vector<Weights>& across,
                 const std::vector<Weights>& down) {
  Picture wide(int(across.size()), picture.Height());
  for (int y = 0; y < wide.Height(); ++y)
    for (int x = 0; x < wide.Width(); ++x) {
      const Pixel* from = &picture.At(across[x].first, y);
      Pixel sum;
      for (float share : across[x].shares) sum = sum + *from++ * share;
      wide.At(x, y) = sum;
    }
  Picture result(wide.Width(), int(down.size()));
  for (int y = 0; y < result.Height(); ++y) {
    Pixel* row = &result.At(0, y);
    for (std::size_t i = 0; i < down[y].shares.size(); ++i) {
      const Pixel* from = &wide.At(0, down[y].first + int(i));
      float share = down[y].shares[i];
      for (int x = 0; x < result.Width(); ++x) row[x] = row[x] + from[x] * share;
    }
    for (int x = 0; x < result.Width(); ++x) {
      Pixel& p = row[x];
      // The filter overshoots at sharp edges, so limit the values. A color that is brighter than
      // its opacity allows would show as a bright rim.
      if (p.a > 1) p = p * (1 / p.a);
      p.a = std::clamp(p.a, 0.f, 1.f);
      p = {std::clamp(p.r, 0.f, p.a), std::clamp(p.g, 0.f, p.a), std::clamp(p.b, 0.f, p.a), p.a};
    }
  }
  return result;
}

// Calls `mix` for each pair of overlapping pixels and stores what it returns. `x` and `y` may be
// negative: a picture 10 wide at x = -3 on one 5 wide uses its columns 3 to 7. Without an overlap
// the loops don't run.
template <class Mix>
void Combine(Picture& picture, const Picture& above, int x, int y, Mix mix) {
  int left = std::max(0, -x), right = std::min(above.Width(), picture.Width() - x);
  int top = std::max(0, -y), bottom = std::min(above.Height(), picture.Height() - y);
  for (int row = top; row < bottom; ++row)
    for (int column = left; column < right; ++column) {
      Pixel& below = picture.At(x + column, y + row);
      below = mix(below, above.At(column, row));
    }
}

}  // namespace

Pixel Color(std::string_view hex) {
  std::uint32_t rgb = 0;
  // Comparing the end pointer makes sure that all six characters are hexadecimal digits, as
  // from_chars stops at the first one that isn't.
  if (hex.size() != 7 || hex[0] != '#' ||
      std::from_chars(hex.data() + 1, hex.data() + 7, rgb, 16).ptr != hex.data() + 7)
    throw std::runtime_error("\"" + std::string(hex) + "\" is no color like \"#8fd46a\"");
  return {float(rgb >> 16) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, 1};
}

// Positions outside get the closest border pixel, so filters can look past the edge. The picture
// must not be empty.
const Pixel& Picture::Nearest(int x, int y) const {
  return At(std::clamp(x, 0, width - 1), std::clamp(y, 0, height - 1));
}

// The extension is compared exactly, and anything but .svg and .jpg is read as PNG.
Picture Load(const std::filesystem::path& path, float zoom) {
  if (path.extension() == ".svg") return RenderSvg(ReadFile(path), zoom);
  Picture picture = path.extension() == ".jpg" ? LoadJpeg(path) : LoadPng(path);
  return zoom == 1 ? picture : Scaled(picture, zoom);
}

Picture DrawingFrom(std::string_view svg) { return RenderSvg(svg, 1); }

void Save(const Picture& picture, const std::filesystem::path& path) {
  RawImage bytes{picture.Width(), picture.Height(), {}};
  for (const Pixel& p : picture.Pixels()) {
    // Undoes the multiplication by opacity, since PNG wants plain colors. Fully transparent pixels
    // become black instead of dividing by zero.
    float k = p.a > 0 ? 1 / p.a : 0;
    for (float value : {p.r * k, p.g * k, p.b * k, p.a})
      bytes.rgba.push_back(std::uint8_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f));
  }
  WritePng(path, bytes);
}

Picture Crop(const Picture& picture, int x, int y, int width, int height) {
  Picture result(width, height);
  // Replaces pixels instead of blending them, so their opacity survives. The negated position
  // moves column x of the picture to column 0 of the result.
  Combine(result, picture, -x, -y, [](Pixel, Pixel above) { return above; });
  return result;
}

Picture Mirrored(const Picture& picture) {
  Picture result = picture;
  for (int y = 0; y < result.Height(); ++y)
    std::reverse(&result.At(0, y), &result.At(0, y) + result.Width());
  return result;
}

Picture Scaled(const Picture& picture, int width, int height) {
  return Resample(picture, LanczosWeights(picture.Width(), width),
                  LanczosWeights(picture.Height(), height));
}

Picture Scaled(const Picture& picture, float factor) {
  // At least one pixel remains: 10 pixels times 0.04 would round to 0.
  return Scaled(picture, std::max(1, int(std::lround(float(picture.Width()) * factor))),
                std::max(1, int(std::lround(float(picture.Height()) * factor))));
}

Picture Blurred(const Picture& picture, float radius) {
  if (radius <= 0) return picture;
  return Resample(picture, BlurWeights(picture.Width(), radius),
                  BlurWeights(picture.Height(), radius));
}

// Works on plain colors and multiplies by the opacity again at the end. The order matters:
// saturation, gamma, multiply, then haze on top. A value of 0.8 with multiply 0.5 becomes 0.4, and
// a quarter of haze at 1 lifts it to 0.55.
Picture Graded(const Picture& picture, const Grade& grade) {
  Picture result = picture;
  for (Pixel& p : result.Pixels()) {
    if (p.a <= 0) continue;
    float light = (0.3f * p.r + 0.59f * p.g + 0.11f * p.b) / p.a;
    auto change = [&](float value, float multiply, float haze) {
      // Strong saturation can push a value below 0, and std::pow would give no number for that, so
      // it is limited first.
      value = std::clamp(light + (value / p.a - light) * grade.saturation, 0.f, 1.f);
      if (grade.gamma != 1) value = std::pow(value, grade.gamma);
      value *= multiply;
      return std::clamp(value + (haze - value) * grade.hazeShare, 0.f, 1.f) * p.a;
    };
    p = {change(p.r, grade.multiply[0], grade.haze.r), change(p.g, grade.multiply[1], grade.haze.g),
         change(p.b, grade.multiply[2], grade.haze.b), p.a};
  }
  return result;
}

Picture Silhouette(const Picture& picture, Pixel colour) {
  Picture result = picture;
  for (Pixel& p : result.Pixels()) p = colour * p.a;
  return result;
}

// Only the opacity of the mask counts, not its colors. Scaling all four channels keeps colors
// within their opacity.
Picture Masked(const Picture& picture, const Picture& mask) {
  if (mask.Width() != picture.Width() || mask.Height() != picture.Height())
    throw std::runtime_error("a mask has another size than its picture");
  Picture result = picture;
  for (std::size_t i = 0; i < result.Pixels().size(); ++i)
    result.Pixels()[i] = result.Pixels()[i] * mask.Pixels()[i].a;
  return result;
}

// Whatever `above` doesn't cover shows through: opacity 0.5 at strength 0.5 covers a quarter, so
// 0.75 of the pixel below remains.
void Draw(Picture& picture, const Picture& above, int x, int y, float strength) {
  Combine(picture, above, x, y,
          [&](Pixel below, Pixel p) { return p * strength + below * (1 - p.a * strength); });
}

// Light only brightens, and less so where the picture is already bright: 0.5 on 0.6 gives 0.8, not
// 1.1. The opacity below stays as it is.
void Shine(Picture& picture, const Picture& light, int x, int y, float strength) {
  Combine(picture, light, x, y, [&](Pixel below, Pixel p) {
    p = p * strength;
    return Pixel{p.r + below.r * (1 - p.r), p.g + below.g * (1 - p.g), p.b + below.b * (1 - p.b),
                 below.a};
  });
}

}  // namespace bake
