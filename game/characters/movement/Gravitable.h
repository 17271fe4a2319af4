#pragma once

#include <vector>

#include "engine/object/Ref.h"

namespace engine {
class Body;
}

namespace game {

// Lets several skills and effects change a body's gravity, and undo that in any order: the newest
// change is in force, and without any the body has its own gravity.
class Gravitable {
 public:
  explicit Gravitable(engine::Body& ownBody);

  // The applier says later, by itself, that its changes end.
  void SetGravity(float scale, const engine::Tracked& applier);
  // All changes of this applier, or only the first one with this value.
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
