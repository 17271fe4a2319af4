#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/object/Event.h"
#include "engine/time/Routine.h"
#include "game/core/StartUp.h"
#include "game/foundation/Singleton.h"

namespace game {

// The current time from a time service on the internet, for events that mustn't depend on the
// device's clock. The service is asked repeatedly until it answers. From then on the time is
// counted until the program ends, even while the device sleeps.
class RealTime : public engine::Component,
                 public SceneSingleton<RealTime>,
                 public IInitializableAtStart {
 public:
  // In seconds since the beginning of the year 1. Nothing until the service has answered.
  static std::optional<std::int64_t> CurrentTime();

  void Initialize() override;

  // Raised once, when the service has answered.
  static inline engine::Event<std::int64_t> TimeReceived;

  static void Describe(engine::Description<RealTime>& description);

 protected:
  void Update() override;

 private:
  engine::Routine Ask();

  static constexpr double pause = 3;  // seconds between two attempts

  // The address of the time service. The value "TimeAddress" of the key-value store replaces it.
  std::string address;
  std::optional<std::int64_t> netRequestedTime;
  double countedTime = 0;
  std::int64_t sleptBefore = 0;
};

}  // namespace game
