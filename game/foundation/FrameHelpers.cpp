#include "game/foundation/FrameHelpers.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/sound/AudioSystem.h"
#include "engine/time/World.h"
#include "game/foundation/Delays.h"
#include "game/foundation/GameTime.h"

namespace game {

ENGINE_CLASS(Updater);
ENGINE_CLASS(WaitTillNextFrame);
ENGINE_CLASS(PauseOnFocusLost);

namespace {

std::vector<engine::Action> queue;

}  // namespace

void UpdateType::Add(const engine::Action& action) {
  if (std::ranges::find(actions, action) == actions.end()) actions.push_back(action);
}

void UpdateType::Remove(const engine::Action& action) { std::erase(actions, action); }

void UpdateType::Invoke() const {
  // Iterate over a copy, because actions may add and remove others.
  for (const auto& action : std::vector(actions)) action.CallGuarded();
}

UpdateType& Updater::Normal() {
  static UpdateType normal;
  return normal;
}

void Updater::Update() { Normal().Invoke(); }

void WaitForIndependent(float time, std::function<void()> onEnd) {
  WaitFor(*Updater::Instance(), time, std::move(onEnd));
}

void WaitTillNextFrame::Add(const engine::Action& action) {
  if (std::ranges::find(queue, action) == queue.end()) queue.push_back(action);
}

void WaitTillNextFrame::Remove(const engine::Action& action) {
  auto found = std::ranges::find(queue, action);
  if (found != queue.end()) queue.erase(found);
}

void WaitTillNextFrame::Awake() {
  Singleton::Awake();
  if (Instance() == this) World().FrameEnding.Add(this, &WaitTillNextFrame::Run);
}

void WaitTillNextFrame::Run() {
  // Empty the queue first, so that an action can add itself again for the next frame.
  auto actions = std::exchange(queue, {});
  while (!actions.empty()) {
    engine::Action last = actions.back();
    actions.pop_back();
    last.CallGuarded();
  }
}

void PauseOnFocusLost::OnFocus(bool focused) {
  isAway = !focused;
  focused ? GameTime::Unpause(this) : GameTime::Pause(this);
  if (auto* sound = World().Find<engine::AudioSystem>()) {
    focused ? sound->ResumeAll() : sound->PauseAll();
  }
}

// Pause again in each frame, because loading a scene ends all pauses.
void PauseOnFocusLost::Update() {
  if (isAway) GameTime::Pause(this);
}

}  // namespace game
