#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/content/Json.h"

namespace engine {
class Assets;
}

namespace game {

class ItemAsset;

// Where an item comes from and what it is used for, as readable names.
struct Purpose {
  std::set<std::string> sources;
  std::set<std::string> uses;
};

// Finds the sources and uses of every item by reading all content files. Each file that names an
// item either gives it or takes it. Variants of the same gear count as separate items.
class Purposes {
 public:
  // Reads all content files (JSON) in these folders.
  Purposes(engine::Assets& assets, const std::vector<std::filesystem::path>& folders);

  const std::map<const ItemAsset*, Purpose>& All() const { return purposes; }

 private:
  struct Place {
    std::string who;     // readable name of the file that names the item
    bool isUse = false;  // true if the item is taken there, false if it is given
  };
  void Read(const engine::Json& json, Place place);
  void Note(const std::string& key, const Place& place);
  // Notes what a player can do with an item itself, such as wearing it, and what melting it gives.
  void NoteOwnUses(const ItemAsset& asset);

  engine::Assets& assets;
  std::map<const ItemAsset*, Purpose> purposes;
};

}  // namespace game
