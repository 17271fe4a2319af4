// Runs code at the right moment of a frame, whatever becomes of the one who asked for it.
#pragma once

#include <functional>
#include <vector>

#include "engine/object/Event.h"
#include "game/foundation/Singleton.h"

namespace game {

// Actions that run every frame, each at most once.
class UpdateType {
 public:
  void Add(const engine::Action& action);
  void Remove(const engine::Action& action);
  // An action that fails is logged, and the next one runs.
  void Invoke() const;

 private:
  std::vector<engine::Action> actions;
};

// Runs the per-frame actions, and the delays that don't end with their caller.
class Updater : public Singleton<Updater> {
 public:
  static UpdateType& Normal();
  static void Describe(engine::Description<Updater>&) {}

 protected:
  void Update() override;
};

// After this many seconds of game time, also when the caller's object was switched off or
// destroyed meanwhile: the action holds values or references that can tell. At once for 0 or less.
void WaitForIndependent(float time, std::function<void()> onEnd);

// Folds several changes of one frame into one reaction: an action runs once at the end of the
// frame, however often it was added. The last added runs first; what is added by then waits for
// the next frame.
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

// Stops the game and its sounds while the program has no focus.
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
