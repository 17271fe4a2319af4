#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/core/Settings.h"
#include "game/core/StartUp.h"
#include "game/foundation/collections/InspectorDictionary.h"

namespace game {

// The case of a text's first letter.
ENGINE_ENUM(LetterCase, int, Upper, Lower);

// A text in all languages. If a translation is empty, players see the English text.
struct LocalizationAssetEntry {
  std::string english;
  std::string ukrainian;
  std::string portuguese;
  std::string spanish;
  std::string korean;

  const std::string& Text(Language language) const;
  static void Describe(engine::Description<LocalizationAssetEntry>& description);
};

// A file of texts by their keys, such as texts/general.
class LocalizationAsset : public engine::Asset {
 public:
  std::map<std::string, LocalizationAssetEntry> texts;

  static void Describe(engine::Description<LocalizationAsset>& description);
};

// Finds the texts that players see in their language.
class Localization : public engine::Asset, public IAsyncInitializable {
 public:
  std::vector<engine::Ref<LocalizationAsset>> assets;
  InspectorDictionary<Language, std::vector<std::string>> hints;

  // Throws an exception if a key occurs in two files, because only one of the two texts could be
  // used.
  engine::Task<> Initialize() override;

  // The text in this language. Empty if it isn't translated.
  static std::optional<std::string> Find(const std::string& key, Language language);
  // A hint for the loading screen. Empty if the player's language has no hints.
  static std::string GetRandomHint();
  // The name of a rarity from 1 (common) to 6 (mythical). Only game/ui/deprecated/OldRarities.cpp
  // still uses these numbers.
  static std::string GetLocalizedRarityName(int rarity, bool female);

  static void Describe(engine::Description<Localization>& description);

 private:
  // The texts of all files by their keys.
  std::unordered_map<std::string, const LocalizationAssetEntry*> dictionary;
};

// Returns the text in the player's language. If there is none, returns the English text, and if
// that doesn't exist either, the key. letterCase changes the first letter, except when the key is
// returned.
std::string Localize(const std::string& key, std::optional<LetterCase> letterCase = std::nullopt);
template <engine::NamedEnum E>
std::string Localize(E value) {
  return Localize(std::string(engine::NameOf(value)));
}
// Returns false if there is no text in the player's language.
bool TryLocalize(const std::string& key, std::string& text);

// Something that shows a text and can update it after the language has changed.
class ILocalizable {
 public:
  virtual ~ILocalizable() = default;
  virtual void Localize() = 0;
};

// Shows the text of a key on the Label or WorldText of its object. If no key is set, the text that
// the Label or WorldText has in the JSON is the key.
class Localizer : public engine::Component, public ILocalizable {
 public:
  void SetKey(const std::string& newKey);
  void Localize() override;

  static void Describe(engine::Description<Localizer>& description);

 protected:
  void Start() override { Localize(); }

 private:
  std::string key;
  std::optional<LetterCase> letterCase;
};

}  // namespace game
