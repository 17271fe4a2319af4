/*
 * Draws previews from the baked atlases, places and clips: a scene as the camera sees it, a sheet
 * with the sprites of an atlas, or a sheet of clips. Pieces loads atlases when a sprite is first
 * needed and converts them to pictures, and Put places such a picture by its pivot. Sample paints
 * a scene from back to front into one shared picture, so the order of its calls decides what
 * covers what. The sheets measure their contents first, because the size of the result depends on
 * them.
 */
#include "tools/bake/Look.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>
#include <stdexcept>

#include "tools/bake/Atlas.h"
#include "tools/bake/Files.h"

namespace bake {
namespace {

using Json = nlohmann::ordered_json;

// At 4 pixels per unit, the view is 320 × 180 units, and a tile is 16 units wide.
constexpr int screenWidth = 1280, screenHeight = 720, tile = 64;
constexpr float pixelsPerUnit = 4;

struct Piece {
  Picture picture;
  float pivotX = 0, pivotY = 0;  // in pixels from the upper left
};

// Keeps the loaded sprites by key. A request for an unknown key loads the whole atlas that has it.
// Since the sprites are in a std::map, references from Find stay valid when more atlases are
// loaded.
class Pieces {
 public:
  explicit Pieces(const std::filesystem::path& output) : atlases(output / "atlases") {}

  void Load(const std::string& atlas) {
    for (const Cell& cell : ReadAtlas(atlases, atlas)) {
      Piece& piece = pieces[cell.key];
      piece.picture = Picture(cell.width, cell.height);
      piece.pivotX = cell.pivotX;
      // The atlas counts the pivot's height from the lower edge, but pictures count rows from the
      // top.
      piece.pivotY = float(cell.height) - cell.pivotY;
      for (int y = 0; y < cell.height; ++y)
        for (int x = 0; x < cell.width; ++x) {
          // The stored pixels have a rim on all four sides. A row is therefore two rims longer
          // than the sprite is wide, and the first sprite pixel comes after one rim in both
          // directions.
          std::size_t at =
              std::size_t(y + Cell::rim) * (cell.width + 2 * Cell::rim) + x + Cell::rim;
          const std::uint8_t* p = &cell.pixels[at * 4];
          piece.picture.At(x, y) = {float(p[0]) / 255, float(p[1]) / 255, float(p[2]) / 255,
                                    float(p[3]) / 255};
        }
      // Sprites of places are brought to the scale of the screen: one with 2 pixels per unit is
      // doubled. Their pivots aren't scaled, which doesn't matter to DrawPictures, because it uses
      // only the picture.
      if (cell.key.starts_with("place/"))
        piece.picture = Scaled(piece.picture, pixelsPerUnit / cell.pixelsPerUnit);
    }
  }

  const Piece& Find(const std::string& key) {
    if (!pieces.contains(key)) Load(AtlasWith(key));
    return pieces.at(key);
  }

  auto begin() const { return pieces.begin(); }
  auto end() const { return pieces.end(); }

 private:
  // Parses the atlas descriptions one after another until one lists the key, and returns the
  // file's name without its extension, as Load expects it.
  std::string AtlasWith(const std::string& key) const {
    for (const auto& file : std::filesystem::directory_iterator(atlases))
      if (file.path().extension() == ".json" &&
          Json::parse(ReadFile(file.path())).at("sprites").contains(key))
        return file.path().stem();
    throw std::runtime_error("no sprite \"" + key + "\"");
  }

  std::filesystem::path atlases;
  std::map<std::string, Piece> pieces;
};

// Draws the piece so that its pivot lands on (x, y), rounded to whole pixels. In a mirror image
// the pivot changes sides: at 30 of 100 pixels from the left, it moves to 70.
void Put(Picture& screen, const Piece& piece, float x, float y, bool mirror = false) {
  float left = mirror ? float(piece.picture.Width()) - piece.pivotX : piece.pivotX;
  Draw(screen, mirror ? Mirrored(piece.picture) : piece.picture, int(std::lround(x - left)),
       int(std::lround(y - piece.pivotY)));
}

// Returns a color multiplied by its opacity. White at strength 0.5 becomes 0.5 in all four
// channels. The alpha of `colour` is ignored.
Pixel Tint(Pixel colour, float strength) {
  return {colour.r * strength, colour.g * strength, colour.b * strength, strength};
}

// Uses two systems of coordinates. Things and cells are placed in pixels from the map's upper left
// corner, with y pointing down, and this corner is at the view's upper left when the camera is at
// 0. Layers are placed in units from the middle of the view, with y pointing up.
class Sample {
 public:
  Sample(const std::filesystem::path& content, const std::filesystem::path& output,
         const std::string& name, View camera)
      : pieces(output), camera(camera), screen(screenWidth, screenHeight, {0, 0, 0, 1}) {
    sample = Json::parse(ReadFile(content / "samples" / (name + ".json")));
    // The sample names its place, so it has to be read first.
    place = Json::parse(
        ReadFile(output / "places" / (sample.at("place").get<std::string>() + ".json")));
    for (const Json& row : sample.at("map")) map.push_back(row.get<std::string>());
  }

  Picture Draw() {
    for (const Json& layer : place.at("layers")) DrawLayer(layer);
    if (place.contains("shafts")) {
      const Json& shafts = place["shafts"];
      DrawLight("light/shafts", screenWidth / 2, screenHeight / 2, screenWidth, screenHeight,
                shafts.at("colour").get<std::string>(), shafts.at("strength"));
    }
    DrawThings("behind");
    DrawEarth();
    DrawThings("front");
    // The turf comes after the things in front, so that its grass covers their lower ends. Lights
    // follow later, to shine on the turf as well.
    DrawTurf();
    DrawThings("lights");
    if (place.contains("vignette")) {
      const Json& vignette = place["vignette"];
      Picture shade = Scaled(pieces.Find("light/vignette").picture, screenWidth, screenHeight);
      bake::Draw(screen, Silhouette(shade, Color(vignette.at("colour").get<std::string>())), 0, 0,
                 vignette.at("strength"));
    }
    return screen;
  }

 private:
  // The first field that is found decides the kind of layer: "veil", then "light", and otherwise a
  // sprite.
  void DrawLayer(const Json& layer) {
    if (layer.contains("veil"))
      DrawVeil(layer);
    else if (layer.contains("light"))
      DrawLight("light/spot", ScreenX(layer), ScreenY(layer), 2 * Pixels(layer.at("radius")),
                2 * Pixels(layer.at("radius")), layer.at("light").get<std::string>(),
                layer.at("strength"));
    else
      DrawPictures(layer);
  }

  static float Pixels(float units) { return units * pixelsPerUnit; }
  // `speed` is the share of the camera's movement that the layer follows: 0 keeps it fixed in the
  // view, and 1 moves it along with the ground. At 100 units, with speed 0.5 and the camera at 40,
  // the result is 640 + 4 * (100 - 20) = 960.
  float ScreenX(const Json& layer) const {
    float shift = camera.right * layer.at("speed").get<float>();
    return screenWidth / 2 + Pixels(layer.at("at").at(0).get<float>() - shift);
  }
  float ScreenY(const Json& layer) const {
    float shift = camera.up * layer.at("speed").get<float>();
    return screenHeight / 2 - Pixels(layer.at("at").at(1).get<float>() - shift);
  }

  // The layer's position is the lower left corner of the picture. "repeat" can be "both" for
  // copies in both directions or "mirror" for a row in which every other copy is mirrored. Any
  // other text that isn't empty gives a plain row.
  void DrawPictures(const Json& layer) {
    const Picture& picture = pieces.Find(layer.at("sprite").get<std::string>()).picture;
    auto repeat = layer.value("repeat", std::string());
    int width = picture.Width(), height = picture.Height();
    // The distance must be at least a quarter of a unit. A smaller one would be cut to 0 pixels,
    // and it is a divisor below.
    int every = layer.contains("every") ? int(Pixels(layer["every"])) : width;
    int left = int(std::lround(ScreenX(layer))), bottom = int(std::lround(ScreenY(layer)));
    // If a layer's picture is at least as high as the view, move it so that neither its upper nor
    // its lower end can be seen.
    if (repeat != "both" && height >= screenHeight && layer.contains("below"))
      bottom = std::clamp(bottom, screenHeight, height);

    int first = 0, last = 0;
    if (!repeat.empty()) {
      // Both ends are rounded outwards, so that no gap appears at the edges of the screen. With
      // left = 100 and a width and distance of 400, the copies -2 to 3 are drawn, and the
      // outermost two lie outside.
      first = int(std::floor(float(-left - width) / float(every)));
      last = int(std::ceil(float(screenWidth - left) / float(every)));
    }
    Picture mirrored = repeat == "mirror" ? Mirrored(picture) : Picture();
    for (int i = first; i <= last; ++i) {
      // Comparing with 0 also works left of the first copy, where the remainder of an odd number
      // is -1.
      const Picture& shown = repeat == "mirror" && i % 2 != 0 ? mirrored : picture;
      int y = bottom - height;
      // Go up to the first row that starts at or above the screen's upper edge. With a height of
      // 300 and bottom = 500, y goes from 200 to -100, and the loop below then draws at -100, 200
      // and 500.
      if (repeat == "both")
        while (y > 0) y -= height;
      do {
        bake::Draw(screen, shown, left + i * every, y);
        y += height;
      } while (repeat == "both" && y < screenHeight);
    }
    if (repeat != "both" && layer.contains("below") && bottom < screenHeight)
      bake::Draw(
          screen,
          Picture(screenWidth, screenHeight - bottom, Color(layer["below"].get<std::string>())), 0,
          bottom);
  }

  // Covers the view with a color that grows from nothing at the height "from" to full strength at
  // "to". Both are in units above the middle and don't depend on the camera. From 40 to -60 means
  // rows 200 to 600, with half the strength in row 400. "to" may be the higher one, but the two
  // must differ, because their distance is the divisor.
  void DrawVeil(const Json& veil) {
    Pixel colour = Color(veil.at("veil").get<std::string>());
    float from = screenHeight / 2 - Pixels(veil.at("from"));
    float to = screenHeight / 2 - Pixels(veil.at("to"));
    for (int y = 0; y < screenHeight; ++y) {
      float share = std::clamp((float(y) - from) / (to - from), 0.f, 1.f);
      bake::Draw(screen,
                 Picture(screenWidth, 1, Tint(colour, share * veil["strength"].get<float>())), 0,
                 y);
    }
  }

  // x and y are the center of the light, and width and height its full size, which is why
  // DrawLayer doubles the radius. The sprite's pivot plays no part.
  void DrawLight(const std::string& key, float x, float y, float width, float height,
                 const std::string& colour, float strength) {
    Picture light = Scaled(pieces.Find(key).picture, int(width), int(height));
    Shine(screen, Silhouette(light, Color(colour)), int(x - width / 2), int(y - height / 2),
          strength);
  }

  // Draws the things of one list in their order; a missing list counts as empty. A thing is either
  // an array [key, x, y] or an object, which describes a light or a sprite with optional scale,
  // tint and mirroring.
  void DrawThings(const char* list) {
    float right = Pixels(camera.right), up = Pixels(camera.up);
    for (const Json& thing : sample.value(list, Json::array())) {
      if (thing.is_array()) {
        Put(screen, pieces.Find(thing.at(0).get<std::string>()), thing.at(1).get<float>() - right,
            thing.at(2).get<float>() + up);
        continue;
      }
      float x = thing.at("at").at(0).get<float>() - right,
            y = thing.at("at").at(1).get<float>() + up;
      if (thing.contains("light")) {
        DrawLight("light/spot", x, y, thing.at("size").at(0), thing.at("size").at(1),
                  thing["light"].get<std::string>(), thing.at("strength"));
        continue;
      }
      // This is a copy, because scale and tint must not change the stored sprite, which other
      // things may use too.
      Piece piece = pieces.Find(thing.at("key").get<std::string>());
      if (thing.contains("scale")) {
        float scale = thing["scale"];
        // The pivot is scaled with the picture, so that the thing stays on its spot.
        piece = {Scaled(piece.picture, scale), piece.pivotX * scale, piece.pivotY * scale};
      }
      if (thing.contains("tint")) {
        Grade tint;
        tint.multiply = thing["tint"];
        piece.picture = Graded(piece.picture, tint);
      }
      Put(screen, piece, x, y, thing.value("mirror", false));
    }
  }

  // The cell at a position of the map. Beside and below the map the ground goes on without slopes,
  // and above it there is air.
  char At(int x, int y) const {
    if (y < 0) return ' ';
    // Below the map, its last row is repeated. The map therefore needs at least one row, and no
    // row may be empty.
    const std::string& row = map[std::min(std::size_t(y), map.size() - 1)];
    int last = int(row.size()) - 1;
    char cell = row[std::clamp(x, 0, last)];
    bool beside = x < 0 || x > last;
    return beside && cell != ' ' ? '#' : cell;
  }
  bool Solid(int x, int y) const { return At(x, y) != ' '; }

  // The number of the cell's shape in the keys of the earth and turf sprites (see Ground.cpp).
  int Shape(int x, int y) const {
    // The order must match the slopes in Ground.cpp, which start at index 4. For example, c is at
    // position 4 here and gives 8, the upper half of a gentle slope down to the right.
    static const std::string slopes = "/\\abcd";
    std::size_t slope = slopes.find(At(x, y));
    if (slope != std::string::npos) return 4 + int(slope);
    if (Solid(x, y - 1)) return 0;
    // A corner is round only if the cells beside it and diagonally above it are both air. If
    // ground rises next to it, the surface goes on without a corner.
    bool left = !Solid(x - 1, y) && !Solid(x - 1, y - 1);
    bool right = !Solid(x + 1, y) && !Solid(x + 1, y - 1);
    // Gives 0 to 3, as in the list of shapes: 1 is the left corner, 2 the right one, and 3 both.
    // DrawTurf tests these two bits.
    return int(left) + 2 * int(right);
  }

  // Calls `visit` for each solid cell in view, row by row from the top. The range is larger than
  // the view by at least one cell on each side, since turf and rims reach beyond their cells. With
  // the camera 40 units to the right, the view starts in column 2, and the loop in column 1.
  template <class Visit>
  void ForCells(Visit visit) {
    int fromX = int(std::floor(Pixels(camera.right) / tile)) - 1;
    int fromY = int(std::floor(-Pixels(camera.up) / tile)) - 1;
    for (int y = fromY; y < fromY + screenHeight / tile + 4; ++y)
      for (int x = fromX; x < fromX + screenWidth / tile + 3; ++x)
        if (Solid(x, y)) visit(x, y);
  }

  std::string Ground() const { return "ground/" + place.at("ground").get<std::string>() + "/"; }

  // Draws a sprite at the lower left corner of a cell, or at the lower right corner if it is
  // mirrored.
  void PutInCell(const std::string& key, int x, int y, bool mirror = false) {
    Put(screen, pieces.Find(key), float((x + int(mirror)) * tile) - Pixels(camera.right),
        float((y + 1) * tile) + Pixels(camera.up), mirror);
  }

  // The remainder of a negative number is negative in C++. Adding `count` corrects this, so that
  // patterns go on to the left of the map and above it: -1 of 6 becomes 5.
  static int Wrap(int value, int count) { return (value % count + count) % count; }
  static std::string Numbered(const std::string& key, int row, int column) {
    return key + "_" + std::to_string(row) + "_" + std::to_string(column);
  }

  // Works in three steps: first the earth of all cells, then the shade, and the rims last. The
  // rims reach into neighbouring cells and would otherwise be covered by what is drawn there
  // later.
  void DrawEarth() {
    std::string ground = Ground();
    ForCells([&](int x, int y) {
      PutInCell(ground + "earth_" + std::to_string(Shape(x, y)) + "_" + Part(x, y), x, y);
    });
    DrawDepth();
    ForCells([&](int x, int y) {
      auto put = [&](const char* name) { PutInCell(ground + name + Part(x, y), x, y); };
      bool top = !Solid(x, y - 1);
      // Slopes get a rim only at their high side. The slope d, for example, begins 32 pixels below
      // the cell's upper edge on the left, so a rim of full height would stick out into the air.
      if (!Solid(x - 1, y) && HighAt(x, y, "\\c")) put(top ? "left_top_" : "left_");
      if (!Solid(x + 1, y) && HighAt(x, y, "/b")) put(top ? "right_top_" : "right_");
      if (Solid(x, y + 1)) return;
      put("under_");
      // The corner pieces lie diagonally below the cell, so they are needed only where the cells
      // beside and diagonally below are both air.
      if (!Solid(x - 1, y) && !Solid(x - 1, y + 1)) put("corner_left_");
      if (!Solid(x + 1, y) && !Solid(x + 1, y + 1)) put("corner_right_");
    });
  }

  // Whether the ground of a cell reaches up to the cell's upper edge at one side. Full cells do so
  // at both sides, and slopes only at their higher side. `slopes` lists the slopes that are high at
  // the side in question.
  bool HighAt(int x, int y, const std::string& slopes) const {
    return At(x, y) == '#' || slopes.find(At(x, y)) != std::string::npos;
  }
  // The earth's texture covers 6 × 4 cells, numbered row by row, and repeats itself. The cell at x
  // = 7, y = 5 gets part 1 + 6 * 1 = 7.
  static std::string Part(int x, int y) { return std::to_string(Wrap(x, 6) + 6 * Wrap(y, 4)); }

  // Darkens the earth: the farther from the air, the darker. The distance is counted in cells and
  // determined for the four corners of each cell. The shade is interpolated between them.
  void DrawDepth() {
    static constexpr float strengths[] = {0, 0.10f, 0.30f, 0.46f, 0.56f};
    static constexpr Pixel colour = {0.039f, 0.027f, 0.047f, 1};
    // Searches for air in growing squares around a corner: first the 2 × 2 cells that meet there,
    // at last 8 × 8. A corner that touches air gets 0, and one without air in the largest square
    // gets 0.56. Neighbouring cells get the same values for the corners they share, so no seams
    // appear.
    auto strength = [&](int cornerX, int cornerY) {
      for (int distance = 0; distance < 4; ++distance)
        for (int y = cornerY - distance - 1; y <= cornerY + distance; ++y)
          for (int x = cornerX - distance - 1; x <= cornerX + distance; ++x)
            if (!Solid(x, y)) return strengths[distance];
      return strengths[4];
    };
    ForCells([&](int x, int y) {
      float upperLeft = strength(x, y), upperRight = strength(x + 1, y);
      float lowerLeft = strength(x, y + 1), lowerRight = strength(x + 1, y + 1);
      Picture shade(tile, tile);
      for (int row = 0; row < tile; ++row)
        for (int column = 0; column < tile; ++column) {
          float across = (float(column) + 0.5f) / tile, down = (float(row) + 0.5f) / tile;
          shade.At(column, row) =
              Tint(colour, std::lerp(std::lerp(upperLeft, upperRight, across),
                                     std::lerp(lowerLeft, lowerRight, across), down));
        }
      bake::Draw(screen, shade, int(std::lround(float(x * tile) - Pixels(camera.right))),
                 int(std::lround(float(y * tile) + Pixels(camera.up))));
    });
  }

  // The ends are drawn in a second pass, so that the turf of a neighbouring cell can't cover them.
  void DrawTurf() {
    ForCells([&](int x, int y) {
      if (!Solid(x, y - 1)) PutInCell(Numbered(Ground() + "top", Shape(x, y), Wrap(x, 8)), x, y);
    });
    ForCells([&](int x, int y) {
      // Slopes must be left out before the bits are tested, because their numbers 4 to 9 have the
      // same bits set without meaning corners.
      if (Solid(x, y - 1) || At(x, y) != '#') return;
      if (Shape(x, y) & 1) PutInCell(Ground() + "top_end", x, y);
      if (Shape(x, y) & 2) PutInCell(Ground() + "top_end", x, y, true);
    });
  }

  Pieces pieces;
  View camera;
  // Starts as opaque black, and all steps draw on top of it.
  Picture screen;
  Json sample, place;
  // One string per row from the top, with one character per cell. A space is air.
  std::vector<std::string> map;
};

constexpr int labelHeight = 16;

// The text is put into the SVG as it is, so it must not contain characters with a meaning there,
// such as & or <.
void DrawLabel(Picture& sheet, const std::string& text, int x, int y) {
  Draw(sheet,
       DrawingFrom("<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"400\" height=\"" +
                   std::to_string(labelHeight) +
                   "\"><text y=\"12\" font-family=\"Lato\" font-size=\"11\" fill=\"#fff\">" + text +
                   "</text></svg>"),
       x, y);
}

// Draws the frames of a clip side by side, with its key below.
Picture DrawStrip(Pieces& pieces, const std::string& key, const Json& clip, int width) {
  static constexpr int between = 6, belowGround = 8;
  // The greatest distances from the pivot to each side, over all frames. With them, all frames get
  // boxes of the same size with the pivot at the same spot, so that movement between frames can be
  // compared.
  float left = 0, right = 0, above = 0, below = belowGround;
  for (const Json& frame : clip.at("frames")) {
    const Piece& piece = pieces.Find(frame.at("sprite").get<std::string>());
    left = std::max(left, piece.pivotX);
    right = std::max(right, float(piece.picture.Width()) - piece.pivotX);
    above = std::max(above, piece.pivotY);
    below = std::max(below, float(piece.picture.Height()) - piece.pivotY);
  }
  int across = int(left + right) + between, down = int(above + below) + 1;
  // Use at least one column, even if a frame is wider than the sheet, and no more than there are
  // frames. The clip needs at least one frame, or else the limits of clamp are in the wrong order.
  int count = int(clip["frames"].size()), columns = std::clamp(width / across, 1, count);
  int rows = (count + columns - 1) / columns;
  Picture strip(across * columns, down * rows + labelHeight, Color("#7e968c"));
  // A darker band in each row shows the ground, from the height of the pivots downwards.
  for (int i = 0; i < rows; ++i)
    Draw(strip, Picture(across * columns, int(below) + 1, Color("#62766a")), 0,
         i * down + int(above));
  for (int i = 0; i < count; ++i)
    Put(strip, pieces.Find(clip["frames"][i]["sprite"].get<std::string>()),
        float(i % columns * across) + left, float(i / columns * down) + above);
  // A small square in the upper left corner of a frame's box marks an event. Frames count from 0.
  for (const Json& event : clip.value("events", Json::array())) {
    int frame = event.at("frame");
    Draw(strip, Picture(6, 6, Color("#ffd040")), frame % columns * across,
         frame / columns * down + 2);
  }
  DrawLabel(strip, key, 2, down * rows);
  return strip;
}

}  // namespace

Picture DrawSheet(const std::filesystem::path& output, const std::string& atlas) {
  static constexpr int width = 1920, box = 150, line = labelHeight, gap = 10;
  Pieces pieces(output);
  pieces.Load(atlas);

  // There are 12 columns, and each row is 176 pixels high with its label. 30 sprites need 3 rows,
  // rounded up, and thus a height of 538.
  int columns = width / (box + gap), count = int(std::distance(pieces.begin(), pieces.end()));
  int height = (count + columns - 1) / columns * (box + line + gap) + gap;
  Picture sheet(width, height, Color("#6d7580"));
  int number = 0;
  for (const auto& [key, piece] : pieces) {
    int left = gap + number % columns * (box + gap);
    int top = gap + number / columns * (box + line + gap);
    ++number;
    int side = std::max(piece.picture.Width(), piece.picture.Height());
    // Only sprites larger than the box are scaled, by their longer side: 300 × 100 becomes 150 ×
    // 50. Small ones keep their size.
    Picture small = side > box ? Scaled(piece.picture, float(box) / float(side)) : piece.picture;
    Draw(sheet, small, left + (box - small.Width()) / 2, top + (box - small.Height()) / 2);
    // Shorten long keys at their beginning, because their end tells more.
    std::string label = key.size() > 24 ? "…" + key.substr(key.size() - 23) : key;
    DrawLabel(sheet, label, left, top + box);
  }
  return sheet;
}

Picture DrawClips(const std::filesystem::path& output, const std::string& part) {
  static constexpr int width = 1920, gap = 10;
  // Sorted by key, so that the sheet doesn't depend on the order in which the folder lists its
  // files.
  std::map<std::string, Picture> strips;
  for (const auto& file : std::filesystem::directory_iterator(output / "clips")) {
    std::optional<Pieces> pieces;
    Json clips = Json::parse(ReadFile(file.path())).at("clips");
    for (const auto& [key, clip] : clips.items()) {
      if (key.find(part) == std::string::npos) continue;
      // Atlases are loaded only when a clip matches. The one with the same name as the clip file
      // comes first, and Find looks up sprites from others.
      if (!pieces) pieces.emplace(output).Load(file.path().stem().string());
      strips[key] = DrawStrip(*pieces, key, clip, width - 2 * gap);
    }
  }
  if (strips.empty()) throw std::runtime_error("no clip has \"" + part + "\" in its key");

  // Put as many strips side by side as fit.
  int x = gap, y = gap, lineHeight = 0;
  // The height of the sheet is known only after all strips have their places, so they are drawn in
  // a second loop. It runs through the same map, and therefore the places match.
  std::vector<std::pair<int, int>> places;
  for (const auto& [key, strip] : strips) {
    // The first strip of a line stays there even if it is too wide, since a new line would give it
    // no more room.
    if (x > gap && x + strip.Width() > width) {
      x = gap;
      y += lineHeight + gap;
      lineHeight = 0;
    }
    places.emplace_back(x, y);
    x += strip.Width() + gap;
    lineHeight = std::max(lineHeight, strip.Height());
  }
  Picture sheet(width, y + lineHeight + gap, Color("#6d7580"));
  auto place = places.begin();
  for (const auto& [key, strip] : strips) {
    Draw(sheet, strip, place->first, place->second);
    ++place;
  }
  return sheet;
}

Picture DrawSample(const std::filesystem::path& content, const std::filesystem::path& output,
                   const std::string& sample, View camera) {
  return Sample(content, output, sample, camera).Draw();
}

}  // namespace bake
