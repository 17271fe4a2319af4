/*
 * Keeps the one registry object of the game and a dictionary of sprites built from its holders.
 * Initialize makes its object the current one, initializes the effect files and then fills the
 * dictionary. The static methods work on the object set by Use(), except for GetSprite, which
 * needs only the dictionary, and GetRarityColorOld, which needs neither.
 */
#include "game/core/Files.h"

#include <stdexcept>
#include <unordered_map>

#include "engine/content/Describe.h"
#include "engine/device/Log.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/picture/Material.h"
#include "engine/picture/Sprite.h"
#include "engine/picture/particles/ParticleSystem.h"
#include "game/characters/stats/Formulas.h"
#include "game/core/Localization.h"
#include "game/effects/EffectFiles.h"
#include "game/foundation/Texts.h"
#include "game/foundation/collections/Lists.h"
#include "game/interface/bars/CharacterBars.h"
#include "game/items/ItemFiles.h"
#include "game/presentation/texts/FloatingText.h"
#include "game/presentation/visuals/NailedEffect.h"
#include "game/presentation/visuals/SpriteAfterImage.h"
#include "game/presentation/visuals/Sprites.h"

namespace game {

ENGINE_CLASS(Files);

namespace {

engine::Ref<Files> instance;
std::unordered_map<std::string, engine::Ref<engine::Sprite>> spritesDictionary;

// Tests for an empty list first, so GetRandomElement gets at least one element to choose from.
engine::Ref<engine::Template> AnyOf(const std::vector<engine::Ref<engine::Template>>& effects) {
  return effects.empty() ? nullptr : GetRandomElement(effects);
}

}  // namespace

// Call only after Use() or Initialize(), because the reference is null until then and isn't
// checked here. Items() also needs itemFiles to be set.
Files& Files::Instance() { return *instance; }
ItemFiles& Files::Items() { return *instance->itemFiles; }
void Files::Use() { instance = this; }

engine::Task<> Files::Initialize() {
  // Comes first so that code called from here on can already use Instance().
  Use();
  if (effectFiles) effectFiles->Initialize();
  // Without this, a second run would find its own earlier entries and report each name as a
  // duplicate.
  spritesDictionary.clear();
  for (const auto& holder : spritesHolders) {
    if (!holder) continue;  // the reason is in the log
    for (const auto& entry : holder->nameSpritePairs.List()) {
      // emplace keeps the existing entry and returns false if the name is taken, even by another
      // holder. The exception leaves the dictionary partly filled.
      if (!spritesDictionary.emplace(entry.Key, entry.Value).second) {
        throw std::runtime_error(holder->key + ": the sprite \"" + entry.Key + "\" is there twice");
      }
    }
  }
  // Makes this function a coroutine, so that it can return a Task<> as the interface demands,
  // although it waits for nothing.
  co_return;
}

engine::Ref<engine::Sprite> Files::GetSprite(const std::string& name) {
  if (const auto* sprite = TryGetValue(spritesDictionary, name)) return *sprite;
  engine::LogWarning("No sprite for " + name);
  return nullptr;
}

std::string Files::GetRarityString(const FixedRarity& rarity, const FixedSubrarity& subrarity) {
  // The subrarity goes in front of the key only for unique items: names "Epic" and "Unique" give
  // "UniqueEpicItem" instead of "EpicItem".
  std::string textKey = rarity.Name() + "Item";
  if (subrarity == Subrarity::Unique) textKey.insert(0, subrarity.Name());
  const engine::Color* color = instance->rarityColorsDictionary.TryGetValue(rarity);
  return ColorString(Localize(textKey), color ? *color : engine::Color(0, 0, 0, 0));
}

engine::Color Files::GetRarityColorOld(int rarity) {
  static constexpr engine::Color colors[] = {
      {0.62f, 0.76f, 0.91f}, {0.16f, 0.73f, 0.35f}, {0, 0.64f, 1},         {0.75f, 0.25f, 1},
      {1, 0.2f, 0.2f},       {1, 0.5f, 0},          {0.11f, 0.69f, 0.82f},
  };
  // The limits must match the seven entries of the table: 7 reads index 6, and 8 gives the default
  // color.
  return rarity >= 1 && rarity <= 7 ? colors[rarity - 1] : engine::Color();
}

engine::Ref<engine::Template> Files::RandomHealthRegenEffect() const {
  return AnyOf(HealthRegenEffects);
}
engine::Ref<engine::Template> Files::RandomManaRegenEffect() const {
  return AnyOf(ManaRegenEffects);
}

// Pairs each name with its member, so a new member needs its own entry to be part of the
// description. The two private effect lists can be named here because Describe belongs to the
// class.
void Files::Describe(engine::Description<Files>& description) {
  description.Field("itemFiles", &Files::itemFiles)
      .Field("levelExpFormula", &Files::levelExpFormula)
      .Field("effectFiles", &Files::effectFiles)
      .Field("emptySprite", &Files::emptySprite)
      .Field("spritesHolders", &Files::spritesHolders)
      .Field("rarityColorsDictionary", &Files::rarityColorsDictionary)
      .Field("HealthRegenEffects", &Files::HealthRegenEffects)
      .Field("ManaRegenEffects", &Files::ManaRegenEffects)
      .Field("Zero", &Files::Zero)
      .Field("Sticky", &Files::Sticky)
      .Field("FloatingSpriteTextTemplate", &Files::FloatingSpriteTextTemplate)
      .Field("FloatingMeshTextTemplate", &Files::FloatingMeshTextTemplate)
      .Field("HitParticlesTemplate", &Files::HitParticlesTemplate)
      .Field("TrailTemplate", &Files::TrailTemplate)
      .Field("NailedEffectTemplate", &Files::NailedEffectTemplate)
      .Field("UpperBarsTemplate", &Files::UpperBarsTemplate)
      .Field("UpperBarsBossTemplate", &Files::UpperBarsBossTemplate)
      .Field("UpperBarsFriendlyTemplate", &Files::UpperBarsFriendlyTemplate)
      .Field("DefaultMaterial", &Files::DefaultMaterial)
      .Field("HitMaterial", &Files::HitMaterial);
}

}  // namespace game
