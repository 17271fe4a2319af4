#pragma once

#include <string>
#include <vector>

#include "game/effects/status/EffectAsset.h"

namespace engine {
class Sprite;
}

namespace game {

// An effect that items refer to by its id. If it is savable, it is also saved with the hero while
// it lasts.
class EffectAssetWithId : public EffectAsset {
 public:
  const std::string& Id() const { return id; }
  bool Savable() const { return savable; }
  engine::Ref<engine::Sprite> Icon() const { return icon; }
  engine::Ref<engine::Sprite> Background() const { return background; }
  float BaseDuration() const { return baseDuration; }
  // Effects that have a tag in common can be ended together.
  const std::vector<std::string>& Tags() const { return tags; }
  virtual std::string GetDescription() const { return ""; }

  static void Describe(engine::Description<EffectAssetWithId>& d);

 private:
  std::string id;
  bool savable = false;
  engine::Ref<engine::Sprite> icon;
  engine::Ref<engine::Sprite> background;
  float baseDuration = 0;
  std::vector<std::string> tags;
};

}  // namespace game
