#pragma once

#include <string>

#include "engine/object/Geometry.h"

namespace engine {
class App;
class SceneObject;
}  // namespace engine

namespace drive {

// Simulates a player who presses three times a second, with the key F or a finger. Takes pickups in
// this way, and goes on pressing for whatever the script wants to use next. The game must accept
// such a press before long.
class QuickHands {
 public:
  ~QuickHands();

  // Call this once per frame. Takes the pickups within reach.
  void Take(engine::App& app, bool byKey);
  bool AreTaking() const { return areTaking; }
  // Whether the key F does the same as a tap on this element.
  static bool HasKey(const engine::SceneObject& element);
  // If the element belongs to something in the world, drops a pickup beside the hero, as dying
  // monsters do. Returns whether it did.
  static bool Distract(engine::App& app, const engine::SceneObject& element);
  // Presses an element that still ignores presses. Fails after too many of these in a row.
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
