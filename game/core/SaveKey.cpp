#include "game/core/SaveKey.h"

#include <algorithm>

#include "game/core/SavedRecords.h"

namespace game {
namespace {

std::vector<const SaveKey*>& All() {
  static auto& all = *new std::vector<const SaveKey*>;
  return all;
}

}  // namespace

SaveKey::SaveKey(std::string firstWord, Kind ownKind) : word(std::move(firstWord)), kind(ownKind) {
  All().push_back(this);
}

SaveKey::~SaveKey() { std::erase(All(), this); }

void SaveKey::ClearAll(const std::string& characterId) {
  const std::vector<int> nothing;
  for (const SaveKey* each : All()) {
    std::string key = each->Of(characterId);
    switch (each->kind) {
      case Kind::Number:
        SaveSystem::Settings().SetInt(key, 0);
        break;
      case Kind::Text:
        SaveSystem::Settings().SetString(key, "");
        break;
      case Kind::List:
        SaveListPrefs(key, nothing);
        break;
      case Kind::ListFile:
        SaveSystem::DeleteFile(key);
        SaveList(key, nothing);
        break;
      case Kind::File:
        SaveSystem::DeleteFile(key);
        break;
    }
  }
}

}  // namespace game
