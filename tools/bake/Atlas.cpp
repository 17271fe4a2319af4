/*
 * Turns sprites into an atlas, which consists of PNG pages and a JSON file that lists what lies
 * where, and reads it back. MakeCell cuts a sprite to its visible part and adds a rim, WriteAtlas
 * packs such cells onto pages, and ReadAtlas restores them with their rim, so that they can be
 * written again without the drawings. Both directions share Copy, which keeps their layouts equal.
 */
#include "tools/bake/Atlas.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "tools/bake/Files.h"
#include "tools/bake/Packing.h"
#include "tools/bake/Png.h"
#include "tools/bake/Workers.h"

namespace bake {
namespace {

using Json = nlohmann::ordered_json;

// A rim counts towards this limit, so a sprite can be at most 2048 − 2 · Cell::rim pixels wide or
// high.
constexpr int pageSide = 2048;

// Whether Copy copies cell.pixels onto a page of the atlas, or part of a page into cell.pixels.
enum class Way { OntoPage, OffPage };
// The position is the corner of the rim, not of the sprite itself. Rows are copied one at a time,
// because a row of the page is usually longer than one of the cell. The page must already have its
// final width and its memory.
void Copy(Way way, RawImage& page, Cell& cell, int x, int y) {
  int across = cell.width + 2 * Cell::rim, down = cell.height + 2 * Cell::rim;
  cell.pixels.resize(std::size_t(across) * down * 4);
  for (int row = 0; row < down; ++row) {
    std::uint8_t* onPage = &page.rgba[(std::size_t(y + row) * page.width + x) * 4];
    std::uint8_t* own = &cell.pixels[std::size_t(row) * across * 4];
    if (way == Way::OntoPage)
      std::memcpy(onPage, own, std::size_t(across) * 4);
    else
      std::memcpy(own, onPage, std::size_t(across) * 4);
  }
}

// Pages are numbered from 0 without gaps, which RemoveAtlas relies on to find them all.
std::string PageName(const std::string& atlas, std::size_t page) {
  return atlas + "_" + std::to_string(page) + ".png";
}

}  // namespace

Cell MakeCell(const Sprite& sprite) {
  const Picture& picture = sprite.picture;
  int left = 0, top = 0, right = picture.Width(), bottom = picture.Height();
  // A border is measured from the edges of the whole picture, so trimming would shift it. Right
  // and bottom are exclusive.
  if (sprite.trim && !sprite.border) {
    // Pixels whose opacity will be rounded to 0 when the atlas is written count as transparent.
    auto seen = [&](int x, int y) { return picture.At(x, y).a * 255 >= 0.5f; };
    auto rowSeen = [&](int y) {
      for (int x = left; x < right; ++x)
        if (seen(x, y)) return true;
      return false;
    };
    // Reads top and bottom as they are when it is called, so after the rows are trimmed, only the
    // remaining ones are searched. The loops below always leave one row and one column: a fully
    // transparent picture ends as a cell of 1 × 1 pixel.
    auto columnSeen = [&](int x) {
      for (int y = top; y < bottom; ++y)
        if (seen(x, y)) return true;
      return false;
    };
    while (bottom > top + 1 && !rowSeen(bottom - 1)) --bottom;
    while (top < bottom - 1 && !rowSeen(top)) ++top;
    while (right > left + 1 && !columnSeen(right - 1)) --right;
    while (left < right - 1 && !columnSeen(left)) ++left;
  }

  Cell cell;
  cell.key = sprite.key;
  cell.width = right - left;
  cell.height = bottom - top;
  // The pivot is moved to the trimmed picture and may lie outside of it. For a picture 30 high
  // whose visible part starts at x = 4 and ends at row 15, the pivot (3, 2) becomes (3 − 4, 2 −
  // 15) = (−1, −13), as y is measured from the lower edge.
  cell.pivotX = sprite.pivotX - float(left);
  cell.pivotY = sprite.pivotY - float(picture.Height() - bottom);
  cell.border = sprite.border;
  cell.pixelsPerUnit = sprite.pixelsPerUnit;
  if (std::max(cell.width, cell.height) + 2 * Cell::rim > pageSide)
    throw std::runtime_error("sprite \"" + cell.key + "\" is larger than an atlas page");
  cell.pixels.reserve(std::size_t(cell.width + 2 * Cell::rim) * (cell.height + 2 * Cell::rim) * 4);
  for (int y = top - Cell::rim; y < bottom + Cell::rim; ++y)
    for (int x = left - Cell::rim; x < right + Cell::rim; ++x) {
      bool inside = x >= 0 && y >= 0 && x < picture.Width() && y < picture.Height();
      // Outside of the picture, tiles repeat their nearest edge pixel, so that no transparent seam
      // appears between neighbors. Other sprites get a transparent rim.
      Pixel p = inside || sprite.tiles ? picture.Nearest(x, y) : Pixel{};
      for (float value : {p.r, p.g, p.b, p.a})
        cell.pixels.push_back(std::uint8_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f));
    }
  return cell;
}

void WriteAtlas(const std::filesystem::path& folder, const std::string& name,
                std::vector<Cell> cells) {
  // Delete the old atlas first, and write the JSON file that lists the sprites last. If the program
  // is stopped in between, that file is missing, and the next run makes the atlas again.
  RemoveAtlas(folder, name);
  // Sort the cells, so that the result doesn't depend on the order in which they were made.
  std::ranges::sort(cells, {}, &Cell::key);

  // Sizes, places and cells belong together by their index, so the cells must not be reordered
  // from here on.
  std::vector<Size> sizes;
  for (const Cell& cell : cells) {
    sizes.push_back({cell.width + 2 * Cell::rim, cell.height + 2 * Cell::rim});
  }
  std::vector<Place> places = Pack(sizes, pageSide);

  std::vector<RawImage> pages;
  for (std::size_t i = 0; i < cells.size(); ++i) {
    // The number of pages follows from the places. Resizing may move the pages in memory, so the
    // reference below is only valid within this round.
    pages.resize(std::max(pages.size(), std::size_t(places[i].page) + 1));
    RawImage& page = pages[places[i].page];
    page.width = std::max(page.width, places[i].x + sizes[i].width);
    page.height = std::max(page.height, places[i].y + sizes[i].height);
  }
  // The memory is reserved only now, because the width decides where each row starts and is final
  // only after all cells were seen. New bytes are 0, so gaps between cells are transparent.
  for (RawImage& page : pages) page.rgba.resize(std::size_t(page.width) * page.height * 4);

  Json sprites = Json::object();
  for (std::size_t i = 0; i < cells.size(); ++i) {
    Cell& cell = cells[i];
    Copy(Way::OntoPage, pages[places[i].page], cell, places[i].x, places[i].y);
    Json& sprite = sprites[cell.key];
    sprite["page"] = places[i].page;
    // The game gets the rectangle without the rim. ReadAtlas subtracts the rim again to copy the
    // whole cell.
    sprite["rect"] = {places[i].x + Cell::rim, places[i].y + Cell::rim, cell.width, cell.height};
    sprite["pivot"] = {cell.pivotX, cell.pivotY};
    if (cell.border)
      sprite["border"] = {cell.border->left, cell.border->top, cell.border->right,
                          cell.border->bottom};
    sprite["pixelsPerUnit"] = cell.pixelsPerUnit;
  }

  // Each page is written to a file of its own, so the tasks don't touch each other's data.
  OnAllCores(pages.size(), [&](std::size_t i) { WritePng(folder / PageName(name, i), pages[i]); });
  Json list;
  list["pages"] = Json::array();
  for (std::size_t i = 0; i < pages.size(); ++i) list["pages"].push_back(PageName(name, i));
  list["sprites"] = std::move(sprites);
  WriteFile(folder / (name + ".json"), list.dump() + "\n");
}

std::vector<Cell> ReadAtlas(const std::filesystem::path& folder, const std::string& name) {
  Json list = Json::parse(ReadFile(folder / (name + ".json")));
  // The vector gets its full size before the parallel reading, so that each task fills only its
  // own element and nothing moves.
  std::vector<RawImage> pages(list["pages"].size());
  OnAllCores(pages.size(), [&](std::size_t i) {
    pages[i] = ReadPng(folder / list["pages"][i].get<std::string>());
  });

  std::vector<Cell> cells;
  for (const auto& [key, sprite] : list["sprites"].items()) {
    Cell& cell = cells.emplace_back();
    cell.key = key;
    const Json& rect = sprite["rect"];
    cell.width = rect[2];
    cell.height = rect[3];
    cell.pivotX = sprite["pivot"][0];
    cell.pivotY = sprite["pivot"][1];
    if (sprite.contains("border")) {
      const Json& border = sprite["border"];
      cell.border = Border{border[0], border[1], border[2], border[3]};
    }
    cell.pixelsPerUnit = sprite["pixelsPerUnit"];
    Copy(Way::OffPage, pages[sprite["page"].get<std::size_t>()], cell,
         rect[0].get<int>() - Cell::rim, rect[1].get<int>() - Cell::rim);
  }
  return cells;
}

void RemoveAtlas(const std::filesystem::path& folder, const std::string& name) {
  std::filesystem::remove(folder / (name + ".json"));
  // Stops at the first number without a file, as remove then returns false. An atlas that doesn't
  // exist is therefore no error.
  for (std::size_t page = 0; std::filesystem::remove(folder / PageName(name, page)); ++page) {
  }
}

}  // namespace bake
