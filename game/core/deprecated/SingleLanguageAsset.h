#pragma once

#include <map>
#include <string>

#include "engine/content/Asset.h"
#include "game/core/Settings.h"
#include "game/foundation/collections/SerializablePair.h"

namespace game {

// All texts of one language in one file. LocalizationAsset has replaced this class: there, all
// translations of a text are in one place.
class SingleLanguageAsset : public engine::Asset {
 public:
  Language language = Language::English;
  SerializablePairs<std::string, std::string> pairs;

  // Throws if a key occurs twice.
  std::map<std::string, std::string> GetDictionary() const { return ToDictionary(pairs); }

  static void Describe(engine::Description<SingleLanguageAsset>& description);
};

}  // namespace game
