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

// Where a thing comes from and what it is for.
struct Purpose {
  std::set<std::string> sources;
  std::set<std::string> uses;
};

// Of every item, read out of all content: who names it, and as what. Gear that differs only by
// numbers stands for itself, like everything else.
class Purposes {
 public:
  // The folders that hold content.
  Purposes(engine::Assets& assets, const std::vector<std::filesystem::path>& folders);

  const std::map<const ItemAsset*, Purpose>& All() const { return purposes; }

 private:
  struct Place {
    std::string who;     // names it
    bool isUse = false;  // takes it, rather than gives it
  };
  void Read(const engine::Json& json, Place place);
  void Note(const std::string& key, const Place& place);
  // What the thing itself can do, whoever names it.
  void NoteOwnUses(const ItemAsset& asset);

  engine::Assets& assets;
  std::map<const ItemAsset*, Purpose> purposes;
};

}  // namespace game
