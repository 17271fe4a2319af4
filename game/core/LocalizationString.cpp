/*
 * Turns references to texts into the text that the player sees, and converts them from and to
 * JSON. A reference has two forms, an asset with a key in it or one whole key, and isWholeKey
 * tells them apart. Read sets that flag from the form of the JSON, and both Write and
 * GetLocalizedValue follow it.
 */
#include "game/core/LocalizationString.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(PartialLocalizationAsset);

std::string PartialLocalizationAsset::GetValue(const std::string& textKey,
                                               Language language) const {
  // A linear search, so of two entries with the same key the first one wins.
  auto found = std::ranges::find(entries, textKey, &LocalizationEntry::key);
  return found == entries.end() ? "" : found->GetValue(language);
}

void PartialLocalizationAsset::LocalizationEntry::Describe(
    engine::Description<LocalizationEntry>& description) {
  description.Field("key", &LocalizationEntry::key)
      .Field("english", &LocalizationEntry::english)
      .Field("ukrainian", &LocalizationEntry::ukrainian);
}

void PartialLocalizationAsset::Describe(
    engine::Description<PartialLocalizationAsset>& description) {
  description.Field("entries", &PartialLocalizationAsset::entries);
}

std::string LocalizationString::GetLocalizedValue() const {
  if (!IsSet()) return "";
  // IsSet has passed, so the asset is set whenever isWholeKey is false. A whole key is used
  // without looking at the asset.
  return Localize(isWholeKey ? key : asset->Name() + "_" + key);
}

void LocalizationString::Describe(engine::Description<LocalizationString>& description) {
  // isWholeKey isn't a field here, because Read derives it from the form of the JSON.
  description.Field("asset", &LocalizationString::asset).Field("key", &LocalizationString::key);
}

}  // namespace game

namespace engine {

void Format<game::LocalizationString>::Read(const Reader& reader, game::LocalizationString& value) {
  // Assigned in both cases, so that a value that is read into again doesn't keep its earlier form.
  value.isWholeKey = reader.IsText();
  if (value.isWholeKey) {
    reader.Read(value.key);
  } else {
    InfoOf<game::LocalizationString>().Read(&value, reader);
  }
}

void Format<game::LocalizationString>::Write(const game::LocalizationString& value,
                                             Writer& writer) {
  if (value.isWholeKey) {
    writer.Text(value.key);
  } else {
    InfoOf<game::LocalizationString>().Write(&value, writer);
  }
}

}  // namespace engine
