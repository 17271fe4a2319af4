// Runs code at a certain moment of a frame, even if the object that asked for it has been destroyed
// by then.
#pragma once

#include <functional>
#include <vector>

#include "engine/object/Event.h"
#include "game/foundation/Singleton.h"

namespace game {

// A list of actions that are called in each frame. Adding an action twice has no effect.
class UpdateType {
 public:
  void Add(const engine::Action& action);
  void Remove(const engine::Action& action);
  // Calls all actions. An exception in one of them is logged, and the others still run.
  void Invoke() const;

 private:
  std::vector<engine::Action> actions;
};

// Calls the actions of Normal() in each frame, and runs the delays of WaitForIndependent.
class Updater : public Singleton<Updater> {
 public:
  static UpdateType& Normal();
  static void Describe(engine::Description<Updater>&) {}

 protected:
  void Update() override;
};

// Calls the action after this many seconds of game time, or at once if the time is 0 or less. The
// action is called even if the caller's object has been deactivated or destroyed by then. So it
// should hold copies of values, or an engine::Ref to check.
void WaitForIndependent(float time, std::function<void()> onEnd);

// Calls each added action once when the current frame ends, no matter how often the action was
// added. So several changes in one frame cause only a single reaction. The action that was added
// last runs first. An action that is added while others run has to wait for the end of the next
// frame.
class WaitTillNextFrame : public Singleton<WaitTillNextFrame> {
 public:
  static void Add(const engine::Action& action);
  static void Remove(const engine::Action& action);
  static void Describe(engine::Description<WaitTillNextFrame>&) {}

 protected:
  void Awake() override;

 private:
  void Run();
};

// Pauses the game and its sounds while the program doesn't have the focus.
class PauseOnFocusLost : public engine::Component {
 public:
  static void Describe(engine::Description<PauseOnFocusLost>&) {}

 protected:
  void OnFocus(bool focused) override;
  void Update() override;

 private:
  bool isAway = false;
};

}  // namespace game
