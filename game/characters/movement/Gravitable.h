#pragma once

#include <vector>

#include "engine/object/Ref.h"

namespace engine {
class Body;
}

namespace game {

// Lets several skills and effects change the gravity of a body at the same time, and end their
// changes in any order. The newest change counts. Without any change, the body has its own gravity.
class Gravitable {
 public:
  explicit Gravitable(engine::Body& ownBody);

  // The change lasts until the applier calls RemoveGravity.
  void SetGravity(float scale, const engine::Tracked& applier);
  // Without a scale, removes all changes of this applier. With a scale, removes only the first
  // change that has this scale.
  void RemoveGravity(const engine::Tracked& applier);
  void RemoveGravity(float scale, const engine::Tracked& applier);
  void ResetAll();

 private:
  struct GravityData {
    float scale;
    engine::Identity applier;
    bool operator==(const GravityData&) const = default;
  };

  void Apply();

  engine::Ref<engine::Body> body;
  float ownScale;
  std::vector<GravityData> changes;
};

}  // namespace game
