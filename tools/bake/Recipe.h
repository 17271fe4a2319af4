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

// Margins of a sprite, in pixels. When the sprite is stretched, only its middle gets larger.
struct Border {
  int left = 0, top = 0, right = 0, bottom = 0;
};

// One finished picture. Afterwards it is trimmed and packed into an atlas. The key must be unique
// in the whole game.
struct Sprite {
  std::string key;
  Picture picture;
  // The position of the pivot in pixels from the picture's lower left corner. May lie outside.
  float pivotX = 0, pivotY = 0;
  std::optional<Border> border;
  float pixelsPerUnit = 4;
  // Whether to cut off transparent margins. Turn this off for pictures of the user interface, which
  // fill a given rectangle. Sprites with a border are never trimmed.
  bool trim = true;
  // Whether the sprite lies edge to edge with its neighbours. Its outermost pixels are then
  // repeated around it, so that no seam shows.
  bool tiles = false;
};

struct Clip {
  struct Frame {
    std::string sprite;
    float seconds = 0.1f;
  };
  // An event that the game raises when this frame of the clip begins. Frames are counted from 0.
  struct Event {
    int frame = 0;
    std::string name;
  };
  std::string key;
  bool loop = false;
  std::vector<Frame> frames;
  std::vector<Event> events;
};

// A finished file that belongs to no atlas, such as a sound or a font.
struct File {
  std::string path;  // relative to the folder of the finished art
  std::string bytes;
};

struct Baked {
  std::vector<Sprite> sprites;
  std::vector<Clip> clips;
  std::vector<File> files;
};

// A folder of an installed art library, and the Debian package that contains it.
struct Library {
  std::filesystem::path folder;
  std::string package;
};
// The key is the name of the library: "wesnoth" in "wesnoth:images/attacks/web.png".
using Libraries = std::map<std::string, Library>;

// Finds the source files that a recipe needs for one row, and remembers them: when one of them
// changes, the row's art is made again.
class Sources {
 public:
  // Files whose names don't begin with the name of a library are in `ownFolder`. The object keeps a
  // reference to `libraries`.
  Sources(const Libraries& libraries, std::filesystem::path ownFolder);

  // The path of a source file such as "wesnoth:images/attacks/web.png" or, for one of our own
  // drawings, "svg/grass.svg". Throws an error with the file and its package if the file is
  // missing.
  std::filesystem::path Find(const std::string& name);

  const std::vector<std::filesystem::path>& Used() const { return used; }

 private:
  const Libraries& libraries;
  std::filesystem::path ownFolder;
  std::vector<std::filesystem::path> used;
};

// One row of an art table: a JSON object that says what some pictures, clips or files are made
// from. The art tables are the files in content/art/.
struct Row {
  std::string key;
  const nlohmann::ordered_json& data;
  // The table's field "shared", with data for all its rows, such as palettes and common durations.
  const nlohmann::ordered_json& shared;
};

// Throws an error if `data` has a field that isn't in this list. Otherwise nobody would notice that
// a field is misspelt.
void AllowOnly(const nlohmann::ordered_json& data, std::initializer_list<std::string_view> members);

// A recipe is a function that makes the pictures, clips and files of one row. It runs in many
// threads at the same time, so it must not keep anything between calls. If something is wrong, it
// throws std::runtime_error, and the caller adds the names of the table and the row.
//
// An art table, content/art/NAME.json, says which recipe makes its rows, and into which atlas they
// go:
//   {"recipe": "icon", "atlas": "icons", "shared": {…}, "rows": {"effect/Slowness": {…}, …}}
// A row can have an "atlas" of its own. A * in the name of an atlas stands for the row's key up to
// its last slash. Clips are written to clips/ATLAS.json. Recipes.cpp lists all recipes by their
// names.
using Recipe = Baked (*)(const Row& row, Sources& sources);

}  // namespace bake
