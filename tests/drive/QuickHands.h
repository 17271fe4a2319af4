#pragma once

#include <string>

#include "engine/object/Geometry.h"

namespace engine {
class App;
class SceneObject;
}  // namespace engine

namespace drive {

// Hands that press three times a second, by F or with a finger: they take what lies there, and go
// on like that for what they want besides. It must hear them before long.
class QuickHands {
 public:
  ~QuickHands();

  // Once a frame: what lies there.
  void Take(engine::App& app, bool byKey);
  bool AreTaking() const { return areTaking; }
  // Whether F uses what that element on the screen offers.
  static bool HasKey(const engine::SceneObject& element);
  // When that uses something in the world: lets something fall there first, as foes do.
  static bool Distract(engine::App& app, const engine::SceneObject& element);
  // For something that doesn't hear them yet. Fails when that lasts.
  void PressInVain(engine::App& app, const std::string& wanted, engine::Vector2 place, bool byKey);
  void Succeed();

 private:
  bool AreReady(engine::App& app) const;
  void Press(engine::App& app, engine::Vector2 place, bool byKey);

  double pressedAt = 0;
  bool areTaking = false;
  int inVain = 0;
  int heard = 0, lost = 0, most = 0;
};

}  // namespace drive
