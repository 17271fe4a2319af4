/*
 * Finds font files by name, opens them with FreeType and turns glyphs into measures and coverage
 * bitmaps. Open looks names up in a shared index, which is built at first use and extended by
 * AddFolder, and keeps its results until the program ends. Draw and Advance both load into the
 * face's single glyph slot, so calls on the same font must not overlap.
 */
#include "engine/graphics/text/FontFile.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include FT_TRUETYPE_TABLES_H

#include <cmath>
#include <filesystem>
#include <map>

#include "engine/object/Log.h"

namespace engine {

namespace {

namespace fs = std::filesystem;

// Folders with font files. They are searched in this order, after those from AddFolder. The first
// one is for tests that run without an App.
constexpr const char* fontFolders[] = {"build/art/fonts", "/usr/share/fonts"};

constexpr float slant = 0.2f;
constexpr float thickening = 0.03f;

FT_Library Library() {
  struct Holder {
    FT_Library library = nullptr;
    Holder() { FT_Init_FreeType(&library); }
    ~Holder() { FT_Done_FreeType(library); }
  };
  static const Holder holder;
  return holder.library;
}

using Files = std::map<std::string, fs::path, std::less<>>;

// A folder that can't be read gives an empty map, and a later error ends the search with what was
// found so far. Of two files with the same stem, the first one found stays.
Files FindIn(const fs::path& folder) {
  Files found;
  std::error_code error;
  for (fs::recursive_directory_iterator each(folder, error), end; !error && each != end;
       each.increment(error)) {
    std::string ending = each->path().extension();
    if (ending == ".ttf" || ending == ".otf") found.try_emplace(each->path().stem(), each->path());
  }
  return found;
}

Files& KnownFiles() {
  static Files files = [] {
    Files found;
    for (const char* folder : fontFolders) found.merge(FindIn(folder));
    return found;
  }();
  return files;
}

// FreeType counts in 64ths of a pixel here: 1.5 pixels become 96.
FT_F26Dot6 Fixed(float pixels) { return static_cast<FT_F26Dot6>(std::lround(pixels * 64)); }

}  // namespace

void FontFile::AddFolder(const fs::path& folder) {
  Files own = FindIn(folder);
  // merge skips names that are already present, so the new folder's files win over the known ones.
  own.merge(KnownFiles());
  KnownFiles() = std::move(own);
}

FontFile* FontFile::Open(std::string_view name) {
  const Files& files = KnownFiles();
  Library();  // initialized before "opened", so that the library is destroyed after the fonts
  static std::map<std::string, std::unique_ptr<FontFile>, std::less<>> opened;
  if (auto known = opened.find(name); known != opened.end()) return known->second.get();

  // The entry is made before the font is read, so a failure stays as null and is logged only once.
  std::unique_ptr<FontFile>& file = opened[std::string(name)];
  auto found = files.find(name);
  FT_Face face = nullptr;
  if (found == files.end()) {
    LogError("There is no font named " + std::string(name));
  } else if (FT_New_Face(Library(), found->second.c_str(), 0, &face) != 0 ||
             !FT_IS_SCALABLE(face)) {
    LogError("Can't read the font " + found->second.string());
  } else {
    file.reset(new FontFile(face));
  }
  return file.get();
}

// Needs a scalable face, because units_per_EM is the divisor. An advance of -1 means that it
// hasn't been measured yet.
FontFile::FontFile(FT_FaceRec_* opened)
    : face(opened),
      unit(1.0f / static_cast<float>(opened->units_per_EM)),
      advances(static_cast<std::size_t>(opened->num_glyphs), -1) {
  const auto* table = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2));
  // The OS/2 table has a capital height only from version 2 on.
  bool tells = table && table->version >= 2 && table->sCapHeight > 0;
  capitalHeight = tells ? static_cast<float>(table->sCapHeight) * unit : 0.7f;
}

FontFile::~FontFile() { FT_Done_Face(face); }

std::uint32_t FontFile::GlyphOf(char32_t character) const {
  return FT_Get_Char_Index(face, character);
}

float FontFile::Advance(std::uint32_t glyph) const {
  // The index isn't checked, so the glyph must come from this file. A failed load is kept as 0 and
  // not tried again.
  float& advance = advances[glyph];
  if (advance < 0) {
    bool loaded = FT_Load_Glyph(face, glyph, FT_LOAD_NO_SCALE) == 0;
    advance = loaded ? static_cast<float>(face->glyph->advance.x) * unit : 0;
  }
  return advance;
}

float FontFile::Kerning(std::uint32_t left, std::uint32_t right) const {
  if (!FT_HAS_KERNING(face)) return 0;
  FT_Vector apart{};
  FT_Get_Kerning(face, left, right, FT_KERNING_UNSCALED, &apart);
  return static_cast<float>(apart.x) * unit;
}

GlyphBitmap FontFile::Draw(const GlyphShape& shape) const {
  GlyphBitmap bitmap;
  // At 72 dots per inch, one point is one pixel.
  FT_Set_Char_Size(face, 0, Fixed(shape.pixels), 72, 72);
  // Align letters to whole pixels only vertically. Otherwise their widths and distances would
  // change.
  if (FT_Load_Glyph(face, shape.glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0 ||
      face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) {
    return bitmap;
  }
  FT_Outline& outline = face->glyph->outline;
  if (shape.thickened) FT_Outline_Embolden(&outline, Fixed(shape.pixels * thickening));
  if (shape.slanted) {
    // Adds 0.2 times y to x: a point 10 pixels above the baseline moves 2 pixels to the right, and
    // the baseline stays in place.
    FT_Matrix leaning{0x10000, static_cast<FT_Fixed>(slant * 0x10000), 0, 0x10000};
    FT_Outline_Transform(&outline, &leaning);
  }
  FT_Outline_Translate(&outline, Fixed(shape.shift), 0);

  FT_Glyph glyph = nullptr;
  // Copies the outline out of the slot. Stroking and rendering replace this copy and free the one
  // before, so a single release at the end is enough.
  if (FT_Get_Glyph(face->glyph, &glyph) != 0) return bitmap;
  if (shape.outline > 0) {
    FT_Stroker stroker = nullptr;
    FT_Stroker_New(Library(), &stroker);
    FT_Stroker_Set(stroker, Fixed(shape.outline), FT_STROKER_LINECAP_ROUND,
                   FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
    FT_Stroker_Done(stroker);
  }
  if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
    auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
    bitmap.width = static_cast<int>(drawn->bitmap.width);
    bitmap.height = static_cast<int>(drawn->bitmap.rows);
    bitmap.left = drawn->left;
    bitmap.top = drawn->top;
    for (int row = 0; row < bitmap.height; ++row) {
      // Rows are "pitch" bytes apart, which can be more than the width, so they are copied one by
      // one.
      const unsigned char* from = drawn->bitmap.buffer + row * drawn->bitmap.pitch;
      bitmap.coverage.insert(bitmap.coverage.end(), from, from + bitmap.width);
    }
  }
  FT_Done_Glyph(glyph);
  return bitmap;
}

}  // namespace engine
