#pragma once

#include <filesystem>
#include <initializer_list>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "tools/bake/Picture.h"

namespace bake {

// Margins that keep their size while the middle of a sprite stretches, in pixels.
struct Border {
  int left = 0, top = 0, right = 0, bottom = 0;
};

// One finished picture. Trimming, packing and multiplying by alpha come afterwards.
// Keys are unique in the whole game.
struct Sprite {
  std::string key;
  Picture picture;
  // In pixels from the picture's lower left corner; may lie outside.
  float pivotX = 0, pivotY = 0;
  std::optional<Border> border;
  float pixelsPerUnit = 4;
  // Cut off transparent margins. Not for pictures of the interface, which fill a given rectangle;
  // one with a border is never trimmed.
  bool trim = true;
  // Stands edge to edge with its neighbours: its edges are repeated around it, so that no seam
  // shows.
  bool tiles = false;
};

struct Clip {
  struct Frame {
    std::string sprite;
    float seconds = 0.1f;
  };
  // Told when the frame with this number (from 0) begins.
  struct Event {
    int frame = 0;
    std::string name;
  };
  std::string key;
  bool loop = false;
  std::vector<Frame> frames;
  std::vector<Event> events;
};

// A finished file of its own: a sound, a font.
struct File {
  std::string path;  // below the folder of baked art
  std::string bytes;
};

struct Baked {
  std::vector<Sprite> sprites;
  std::vector<Clip> clips;
  std::vector<File> files;
};

// A folder of an installed art library, and the Debian package that brings it.
struct Library {
  std::filesystem::path folder;
  std::string package;
};
// By the name that stands before the colon.
using Libraries = std::map<std::string, Library>;

// Where a recipe finds its source files. It remembers which were asked for: a row is baked again
// when one of them changes.
class Sources {
 public:
  // Names without a colon lie in `ownFolder`. Keeps a reference to the libraries.
  Sources(const Libraries& libraries, std::filesystem::path ownFolder);

  // "wesnoth:images/attacks/web.png" or, of our own drawings, "svg/grass.svg".
  // Throws an error that names the file (and its package) when it isn't there.
  std::filesystem::path Find(const std::string& name);

  const std::vector<std::filesystem::path>& Used() const { return used; }

 private:
  const Libraries& libraries;
  std::filesystem::path ownFolder;
  std::vector<std::filesystem::path> used;
};

// One row of a table in content/art/.
struct Row {
  std::string key;
  const nlohmann::ordered_json& data;
  // What the table's "shared" member holds for all of its rows: palettes, common frame times.
  const nlohmann::ordered_json& shared;
};

// Throws an error for a member that isn't among these: a misspelt one would silently do nothing.
void AllowOnly(const nlohmann::ordered_json& data, std::initializer_list<std::string_view> members);

// Makes the pictures and clips of one row. Runs on many threads at once, so it keeps nothing
// between calls. Throws std::runtime_error for what is wrong; the caller adds table and row.
//
// A table, content/art/NAME.json, says which recipe makes its rows and where they go:
//   {"recipe": "icon", "atlas": "icons", "shared": {…}, "rows": {"effect/Slowness": {…}, …}}
// A row with an "atlas" of its own goes there instead. A * in its name stands for the row's key up
// to the first slash. Clips go to clips/ATLAS.json.
// Recipes are listed by name in Recipes.cpp.
using Recipe = Baked (*)(const Row& row, Sources& sources);

}  // namespace bake
