/*
 * Merges the text files into one dictionary and looks up texts in it for code and for labels.
 * Localization::Initialize must run first, because it registers the instance that the static
 * methods use; until then, Localize just returns its keys. Text lookups go through
 * Localization::Find, and a Localizer puts the result on the Label or WorldText of its object.
 */
#include "game/core/Localization.h"

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/graphics/text/WorldText.h"
#include "engine/object/SceneObject.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/Texts.h"
#include "game/foundation/collections/Lists.h"

namespace game {

ENGINE_CLASS(LocalizationAsset);
ENGINE_CLASS(Localization);
ENGINE_CLASS(Localizer);

namespace {

engine::Ref<const Localization> theLocalization;

std::optional<std::string> FindInCase(const std::string& key, Language language,
                                      std::optional<LetterCase> letterCase) {
  auto text = Localization::Find(key, language);
  if (!text || !letterCase) return text;
  return *letterCase == LetterCase::Lower ? FirstCharToLowerCase(*text)
                                          : FirstCharToUpperCase(*text);
}

}  // namespace

// Languages without a case of their own, such as Russian, get the English text.
const std::string& LocalizationAssetEntry::Text(Language language) const {
  switch (language) {
    case Language::Ukrainian:
      return ukrainian;
    case Language::Portuguese:
      return portuguese;
    case Language::Spanish:
      return spanish;
    case Language::Korean:
      return korean;
    default:
      return english;
  }
}

void LocalizationAssetEntry::Describe(engine::Description<LocalizationAssetEntry>& description) {
  description.Field("english", &LocalizationAssetEntry::english)
      .Field("ukrainian", &LocalizationAssetEntry::ukrainian)
      .Field("portuguese", &LocalizationAssetEntry::portuguese)
      .Field("spanish", &LocalizationAssetEntry::spanish)
      .Field("korean", &LocalizationAssetEntry::korean);
}

void LocalizationAsset::Describe(engine::Description<LocalizationAsset>& description) {
  description.Field("texts", &LocalizationAsset::texts);
}

void Localization::Describe(engine::Description<Localization>& description) {
  description.Field("assets", &Localization::assets).Field("hints", &Localization::hints);
}

engine::Task<> Localization::Initialize() {
  GlobalEvents::CallLog("Initialize Localization..");
  theLocalization = this;
  // Without this, a second Initialize would report the first key as a duplicate.
  dictionary.clear();
  for (const auto& asset : assets) {
    if (!asset) continue;
    for (const auto& [textKey, entry] : asset->texts) {
      // The dictionary points into the maps of the assets and copies no texts, so the entries must
      // outlive it. emplace leaves an existing entry alone and returns false in `second`, which
      // reveals the duplicate.
      if (!dictionary.emplace(textKey, &entry).second) {
        throw std::runtime_error(asset->key + ": the text \"" + textKey +
                                 "\" also exists in another file");
      }
    }
  }
  GlobalEvents::CallLog("Initialized Localization");
  co_return;
}

std::optional<std::string> Localization::Find(const std::string& key, Language language) {
  if (!theLocalization) return std::nullopt;
  auto found = theLocalization->dictionary.find(key);
  if (found == theLocalization->dictionary.end()) return std::nullopt;
  const std::string& text = found->second->Text(language);
  // An empty translation counts as missing, so that Localize goes on to English.
  if (text.empty()) return std::nullopt;
  return text;
}

std::string Localization::GetRandomHint() {
  if (!theLocalization) return "";
  const auto* hints = theLocalization->hints.TryGetValue(Settings::CurrentLanguage);
  return hints && !hints->empty() ? GetRandomElement(*hints) : "";
}

std::string Localization::GetLocalizedRarityName(int rarity, bool female) {
  static const char* const names[] = {"None", "Common",    "Uncommon", "Rare",
                                      "Epic", "Legendary", "Mythical"};
  // Numbers outside 1 to 6 become "None". For example, 4 with `female` set looks up the key
  // "Epic(F)", and 7 without it looks up "None".
  std::string name = names[rarity >= 1 && rarity <= 6 ? rarity : 0];
  return Localize(name + (female ? "(F)" : ""));
}

std::string Localize(const std::string& key, std::optional<LetterCase> letterCase) {
  // If the player's language is English, a missing text is looked up twice, with the same result.
  for (Language language : {Settings::CurrentLanguage.Value(), Language::English}) {
    if (auto text = FindInCase(key, language, letterCase)) return *text;
  }
  return key;
}

// Unlike Localize, this doesn't try English as a second language, and `text` is emptied if nothing
// is found.
bool TryLocalize(const std::string& key, std::string& text) {
  auto found = Localization::Find(key, Settings::CurrentLanguage);
  text = found.value_or("");
  return found.has_value();
}

void Localizer::Describe(engine::Description<Localizer>& description) {
  description.Field("key", &Localizer::key).NamesText().Field("letterCase", &Localizer::letterCase);
}

void Localizer::SetKey(const std::string& newKey) {
  key = newKey;
  Localize();
}

void Localizer::Localize() {
  auto* label = Object().Get<engine::Label>();
  auto* inWorld = Object().Get<engine::WorldText>();
  // Stores the shown text as the key before it is replaced by its translation. Later calls, such
  // as after a change of language, could no longer read the key from the label. If the object has
  // both components, the Label's text is used.
  if (key.empty()) key = label ? label->Text() : inWorld ? inWorld->Text() : "";
  // The prefix game:: is needed because the method Localize hides the function of the same name.
  if (label) label->SetText(game::Localize(key, letterCase));
  if (inWorld) inWorld->SetText(game::Localize(key, letterCase));
}

}  // namespace game
