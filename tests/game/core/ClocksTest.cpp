#include <sys/syscall.h>
#include <unistd.h>

#include <chrono>
#include <ctime>
#include <thread>

#include "engine/content/Template.h"
#include "engine/device/DateTime.h"
#include "engine/device/Http.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/GameTimer.h"
#include "game/core/RealTime.h"
#include "game/foundation/Dates.h"
#include "tests/TimeService.h"
#include "tests/game/core/CoreTest.h"

namespace game {
namespace {

// How many seconds the device has slept. A test changes this, and clock_gettime below adds it to
// the real time.
std::int64_t secondsSlept = 0;

}  // namespace

extern "C" int clock_gettime(clockid_t clock, std::timespec* now) noexcept {
  const auto result = static_cast<int>(syscall(SYS_clock_gettime, clock, now));
  if (clock == CLOCK_BOOTTIME) now->tv_sec += secondsSlept;
  return result;
}

struct Clocks : CoreTest {};

TEST_F(Clocks, CountHowLongACharacterIsPlayed) {
  std::string ivo = CharacterDatabase::CreateChar(Class::Vagrant, "Ivo");
  CharacterDatabase::SelectChar(ivo);
  SaveSystem::SaveTime(100, "GameTime" + ivo);
  world->Make<GameTimer>("never begun").Object().Destroy();
  world->Frames(1);
  EXPECT_EQ(SaveSystem::LoadTime("GameTime" + ivo), 100);

  auto& timer = world->Make<GameTimer>("timer");
  timer.Initialize();
  world->clock.SetScale(0);
  world->Run(45.1);
  EXPECT_EQ(GameTimer::CurrentTime(), 145);
  EXPECT_EQ(SaveSystem::LoadTime("GameTime" + ivo), 130);
  world->scene.TellFocus(false);
  EXPECT_EQ(SaveSystem::LoadTime("GameTime" + ivo), 145);
  // Adding up many frames must not lose precision. So let ten days pass in long frames, and then
  // check that a minute of short frames still counts as a minute.
  world->clock.SetScale(1);
  for (int i = 0; i < 10 * 24; ++i) world->Frame(3600);
  std::int64_t before = GameTimer::CurrentTime();
  for (int i = 0; i < 6000; ++i) world->Frame(0.01);
  EXPECT_NEAR(static_cast<double>(GameTimer::CurrentTime() - before), 60, 1);
  const std::int64_t played = GameTimer::CurrentTime();
  timer.Object().Destroy();
  world->Frames(1);
  EXPECT_EQ(GameTimer::CurrentTime(), 0);
  EXPECT_NEAR(static_cast<double>(SaveSystem::LoadTime("GameTime" + ivo) - played), 0, 1);
}

TEST_F(Clocks, AskTheTimeServiceUntilItAnswers) {
  secondsSlept = 500;
  world->Add<engine::Http>();
  TimeService service({"<html>Please log in</html>", R"({"dateTime": "soon"})",
                       R"({"dateTime": "2024-03-05T07:08:09.1234567", "dayOfWeek": "Tuesday"})"});
  AddContent("clock", "{'components': {'RealTime': {'address': '" + service.address + "'}}}");
  auto& clock = *Content().Get<engine::Template>("clock")->Create().Get<RealTime>();
  struct Listener : engine::Tracked {
    std::int64_t heard = 0;
    void OnTime(std::int64_t time) { heard = time; }
  } listener;
  RealTime::TimeReceived.Add(&listener, &Listener::OnTime);
  clock.Initialize();
  EXPECT_FALSE(RealTime::CurrentTime());
  world->clock.SetScale(0);  // the game is paused, but real time still passes
  for (int i = 0; i < 500 && listener.heard == 0; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    world->Frames(5);
  }
  std::int64_t expected = ToLongSeconds(engine::DateTime(2024, 3, 5, 7, 8, 9));
  EXPECT_EQ(listener.heard, expected);
  world->Run(10);
  EXPECT_NEAR(static_cast<double>(*RealTime::CurrentTime() - expected), 10, 1);
  world->scene.Clear();  // loading another scene destroys all objects, too
  world->Run(10);
  ASSERT_TRUE(RealTime::CurrentTime());
  EXPECT_NEAR(static_cast<double>(*RealTime::CurrentTime() - expected), 20, 1);
  constexpr std::int64_t night = 8 * 60 * 60;
  secondsSlept += night;
  EXPECT_NEAR(static_cast<double>(*RealTime::CurrentTime() - expected), 20 + night, 1);
}

}  // namespace game
