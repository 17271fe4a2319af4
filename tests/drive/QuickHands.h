#pragma once

#include <string>

#include "engine/object/Geometry.h"

namespace engine {
class App;
class SceneObject;
}  // namespace engine

namespace drive {

// Simulates a player who presses the key F, or a button with a finger, three times a second. The
// player takes pickups in this way, and goes on pressing for whatever the script wants to use next.
// The game ignores some of these presses, but must soon accept one.
class QuickHands {
 public:
  ~QuickHands();

  // Call this once per frame. Takes the pickups that the hero can reach.
  void Take(engine::App& app, bool byKey);
  bool AreTaking() const { return areTaking; }
  // Whether the key F does the same as a tap on this element.
  static bool HasKey(const engine::SceneObject& element);
  // If the element is a button for something in the world, drops a pickup beside the hero, as dying
  // monsters do. The simulated player then has to take this pickup before using the button. Returns
  // whether a pickup was dropped.
  static bool Distract(engine::App& app, const engine::SceneObject& element);
  // Presses an element that still ignores presses. Fails if too many such presses follow one
  // another.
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
