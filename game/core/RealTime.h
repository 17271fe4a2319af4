#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/object/Event.h"
#include "engine/time/Routine.h"
#include "game/core/StartUp.h"
#include "game/foundation/Singleton.h"

namespace game {

// The time that the network tells, for events that the device's clock must not decide about. It is
// asked for once, again and again until somebody answers, and counted on from there to the end of
// the program, also while the device sleeps.
class RealTime : public engine::Component,
                 public SceneSingleton<RealTime>,
                 public IInitializableAtStart {
 public:
  // Seconds since the first day of the year 1; nothing until an answer has come.
  static std::optional<std::int64_t> CurrentTime();

  void Initialize() override;

  // Once, with the answer.
  static inline engine::Event<std::int64_t> TimeReceived;

  static void Describe(engine::Description<RealTime>& description);

 protected:
  void Update() override;

 private:
  engine::Routine Ask();

  static constexpr double pause = 3;  // seconds between two attempts

  // The setting "TimeAddress" names another service.
  std::string address;
  std::optional<std::int64_t> netRequestedTime;
  double countedTime = 0;
  std::int64_t sleptBefore = 0;
};

}  // namespace game
