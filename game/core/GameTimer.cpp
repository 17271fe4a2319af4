/*
 * Adds the real time of each frame to the play time loaded for the selected character. The sum is
 * saved every 30 seconds, when the game loses focus and when the timer is destroyed. Initialize
 * must come first, since Save does nothing before it.
 */
#include "game/core/GameTimer.h"

#include "engine/content/Describe.h"
#include "engine/time/Clock.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/SaveKey.h"
#include "game/core/SaveSystem.h"

namespace game {

ENGINE_CLASS(GameTimer);

namespace {

const SaveKey timeKey("GameTime", SaveKey::Kind::Text);

}  // namespace

std::int64_t GameTimer::CurrentTime() {
  const GameTimer* timer = Instance();
  // Drops the fraction: 100 loaded and 2.7 counted seconds give 102.
  return timer ? timer->loadedTimeSeconds + static_cast<std::int64_t>(timer->countedTime) : 0;
}

void GameTimer::Initialize() {
  BecomeInstance();
  saveKey = timeKey.Of(CharacterDatabase::CurrentCharId());
  countedTime = 0;
  loadedTimeSeconds = SaveSystem::LoadTime(saveKey);
  initialized = true;
}

void GameTimer::Save() {
  if (initialized) SaveSystem::SaveTime(CurrentTime(), saveKey);
}

void GameTimer::Update() {
  double delta = Time().RealDelta();
  countedTime += delta;
  saveTimer += delta;
  if (saveTimer < autoSaveFrequency) return;
  Save();
  saveTimer = 0;
}

void GameTimer::OnFocus(bool focused) {
  if (!focused) Save();
}

void GameTimer::OnDestroy() { Save(); }

}  // namespace game
