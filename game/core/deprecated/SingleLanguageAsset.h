#pragma once

#include <map>
#include <string>

#include "engine/content/Asset.h"
#include "game/core/Settings.h"
#include "game/foundation/collections/SerializablePair.h"

namespace game {

// All texts of one language in one file. LocalizationAsset has replaced it: there each text has all
// its languages side by side.
class SingleLanguageAsset : public engine::Asset {
 public:
  Language language = Language::English;
  SerializablePairs<std::string, std::string> pairs;

  // Throws when a key is there twice.
  std::map<std::string, std::string> GetDictionary() const { return ToDictionary(pairs); }

  static void Describe(engine::Description<SingleLanguageAsset>& description);
};

}  // namespace game
