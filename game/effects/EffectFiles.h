#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/content/AssetFolder.h"
#include "engine/content/Template.h"
#include "game/core/Registry.h"

namespace engine {
class Sprite;
class SpriteSeries;
}  // namespace engine

namespace game {

class EffectAssetWithId;
class WorldEffect;

// The registry of effects: those that saved games and items know by their ids, and the icons and
// visuals that the rules ask for by name.
class EffectFiles : public Registry<EffectFiles> {
 public:
  // Fails when two assets have the same id.
  void Initialize() override;

  // None for an id that is empty, unknown, or that of an asset of another class.
  template <class T = EffectAssetWithId>
  T* TryGetAsset(const std::string& id) const {
    return dynamic_cast<T*>(Find(id));
  }
  engine::Ref<engine::Sprite> Icon(std::string_view name) const;
  // One of those with this name, drawn anew each time; none when there is none.
  engine::TemplateOf<WorldEffect> Visual(const std::string& name) const;

  static void Describe(engine::Description<EffectFiles>& d);

 private:
  EffectAssetWithId* Find(const std::string& id) const;

  engine::AssetFolder<EffectAssetWithId> assets;
  engine::Ref<engine::SpriteSeries> sprites;
  std::map<std::string, std::vector<engine::TemplateOf<WorldEffect>>> visuals;
};

}  // namespace game
