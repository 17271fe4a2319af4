#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Template.h"
#include "engine/object/Ref.h"
#include "engine/picture/Color.h"
#include "game/core/StartUp.h"
#include "game/foundation/collections/InspectorDictionary.h"
#include "game/items/Rarity.h"

namespace engine {
class Material;
class ParticleSystem;
class PhysicsMaterial;
class Sprite;
}  // namespace engine

namespace game {

class EffectFiles;
class FloatingText;
class ItemFiles;
class LevelExpFormula;
class NailedEffect;
class SpritesHolder;
class Trail;
class UpperBars;

// The registry through which everybody reaches the authored content that has one place in the
// whole game. Loaded at the start and there for the whole run.
class Files : public engine::Asset, public IAsyncInitializable {
 public:
  static Files& Instance();
  // The level formula and others of all items.
  static ItemFiles& Items();

  // One of the sprites that content names for code; none, with a warning, for an unknown name.
  static engine::Ref<engine::Sprite> GetSprite(const std::string& name);
  // "Epic item", translated and in its colour. Unique items have names of their own.
  static std::string GetRarityString(const FixedRarity& rarity, const FixedSubrarity& subrarity);
  // The colours that items had before each rarity got its own asset.
  static engine::Color GetRarityColorOld(int rarity);

  engine::Ref<ItemFiles> itemFiles;
  engine::Ref<LevelExpFormula> levelExpFormula;
  engine::Ref<EffectFiles> effectFiles;
  engine::Ref<engine::Sprite> emptySprite;
  std::vector<engine::Ref<SpritesHolder>> spritesHolders;
  InspectorDictionary<Rarity, engine::Color> rarityColorsDictionary;

  // Of a character on the move, and of one that stands: also on a slope.
  engine::Ref<engine::PhysicsMaterial> Zero;
  engine::Ref<engine::PhysicsMaterial> Sticky;

  // What fights show again and again.
  engine::TemplateOf<FloatingText> FloatingSpriteTextTemplate;
  engine::TemplateOf<FloatingText> FloatingMeshTextTemplate;
  engine::TemplateOf<engine::ParticleSystem> HitParticlesTemplate;
  engine::TemplateOf<Trail> TrailTemplate;
  engine::TemplateOf<NailedEffect> NailedEffectTemplate;
  engine::TemplateOf<UpperBars> UpperBarsTemplate;
  engine::TemplateOf<UpperBars> UpperBarsBossTemplate;
  engine::TemplateOf<UpperBars> UpperBarsFriendlyTemplate;
  // Of a character that stands there, and of one that is hit.
  engine::Ref<engine::Material> DefaultMaterial;
  engine::Ref<engine::Material> HitMaterial;

  // Shown on who regenerates health or mana: one of them, drawn anew each time. None when there
  // are none.
  engine::Ref<engine::Template> RandomHealthRegenEffect() const;
  engine::Ref<engine::Template> RandomManaRegenEffect() const;

  // Makes this the registry, and builds what looks things up by their names. Fails when a name is
  // there twice.
  engine::Task<> Initialize() override;
  void Use();

  static void Describe(engine::Description<Files>& description);

 private:
  std::vector<engine::Ref<engine::Template>> HealthRegenEffects;
  std::vector<engine::Ref<engine::Template>> ManaRegenEffects;
};

}  // namespace game
