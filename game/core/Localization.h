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

// For the first character of a text.
ENGINE_ENUM(LetterCase, int, Upper, Lower);

// One text in every language. An empty one is shown in English.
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

// All texts that players see.
class Localization : public engine::Asset, public IAsyncInitializable {
 public:
  std::vector<engine::Ref<LocalizationAsset>> assets;
  InspectorDictionary<Language, std::vector<std::string>> hints;

  // Fails when a key stands in two files: one of the texts would never be seen.
  engine::Task<> Initialize() override;

  // In one language, or nothing.
  static std::optional<std::string> Find(const std::string& key, Language language);
  // For the screen that shows while something loads; empty in languages without any.
  static std::string GetRandomHint();
  // The names that the older rarity sliders use.
  static std::string GetLocalizedRarityName(int rarity, bool female);

  static void Describe(engine::Description<Localization>& description);

 private:
  // Every text of all files, once.
  std::unordered_map<std::string, const LocalizationAssetEntry*> dictionary;
};

// In the player's language, else in English, else the key itself. The letter case is that of the
// first character; it leaves a mere key alone.
std::string Localize(const std::string& key, std::optional<LetterCase> letterCase = std::nullopt);
template <engine::NamedEnum E>
std::string Localize(E value) {
  return Localize(std::string(engine::NameOf(value)));
}
// In the player's language only.
bool TryLocalize(const std::string& key, std::string& text);

// Writes its text anew when the language has changed.
class ILocalizable {
 public:
  virtual ~ILocalizable() = default;
  virtual void Localize() = 0;
};

// Shows a text by its key on the label or text of its object. Without a key, the text there is one.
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
