#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/core/Settings.h"

namespace game {

// The texts of one quest or dialogue as they were first written. Players see the translated texts
// of LocalizationAsset instead of these.
class PartialLocalizationAsset : public engine::Asset {
 public:
  struct LocalizationEntry {
    std::string key;
    std::string english;
    std::string ukrainian;

    const std::string& GetValue(Language language) const {
      return language == Language::Ukrainian ? ukrainian : english;
    }
    static void Describe(engine::Description<LocalizationEntry>& description);
  };

  std::vector<LocalizationEntry> entries;

  // Empty if there is no such key.
  std::string GetValue(const std::string& textKey, Language language) const;

  static void Describe(engine::Description<PartialLocalizationAsset>& description);
};

// A text that belongs to an asset. The key "Hello" of the asset dialogues/Intro refers to the text
// "Intro_Hello". The JSON can also contain just the whole key: "Intro_Hello".
struct LocalizationString {
  engine::Ref<PartialLocalizationAsset> asset;
  std::string key;
  bool isWholeKey = false;

  bool IsSet() const { return asset || isWholeKey; }
  // The translated text. Empty if neither an asset nor a whole key is set.
  std::string GetLocalizedValue() const;

  static void Describe(engine::Description<LocalizationString>& description);
};

}  // namespace game

namespace engine {

class Reader;
class Writer;
template <class T>
struct Format;

template <>
struct Format<game::LocalizationString> {
  static void Read(const Reader& reader, game::LocalizationString& value);
  static void Write(const game::LocalizationString& value, Writer& writer);
};

}  // namespace engine
