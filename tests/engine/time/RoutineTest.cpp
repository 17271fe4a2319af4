/*
 * Checks how routines and tasks wait, continue and end, and how the clock turns frames into steps.
 * An actor's coroutines write the stages they reach into its log, and guards inside them add a
 * line when a coroutine's state is destroyed. The tests start these coroutines, move a TestWorld
 * forward by frames and compare the log, which shows both order and timing.
 */
#include "engine/time/Routine.h"
#include "engine/time/Task.h"
#include "tests/TestWorld.h"

namespace engine {
namespace {

// Lives as a local variable in a coroutine, so its line appears when the coroutine finishes or is
// destroyed while waiting. It can't be copied, because a copy would log the end twice.
struct Guard {
  std::vector<std::string>* log;
  std::string name;
  Guard(std::vector<std::string>* where, std::string who) : log(where), name(std::move(who)) {}
  Guard(const Guard&) = delete;
  ~Guard() { log->push_back("end of " + name); }
};

struct Actor : Component {
  std::vector<std::string> log;

  Routine Instant() {
    log.push_back("instant");
    co_return;
  }
  Routine Inner() {
    Guard guard(&log, "inner");
    co_yield Instant();
    log.push_back("inner runs");
    co_yield Seconds{0.1};
    log.push_back("inner ran");
  }
  Routine Outer() {
    Guard guard(&log, "outer");
    co_yield Inner();
    log.push_back("outer ran");
  }
  Routine Steps(int count) {
    for (int i = 0; i < count; ++i) {
      co_yield NextStep{};
      log.push_back("step");
    }
  }
  Routine StopsItself() {
    Guard guard(&log, "self");
    // This doesn't cut off the running code, which goes on to its next co_yield. The routine ends
    // there.
    StopAllRoutines();
    log.push_back("still here");
    co_yield NextFrame{};
    log.push_back("never");
  }
  Task<int> Double(Task<int> source) {
    int value = co_await source;
    co_return 2 * value;
  }
  Routine Awaits(Task<int> task) {
    co_yield task;
    log.push_back(std::to_string(task.Result()));
  }
  Task<> Fails() {
    throw std::runtime_error("broken");
    // Never reached, but without it this would be a plain function instead of a coroutine.
    co_return;
  }
};

using Lines = std::vector<std::string>;

}  // namespace

TEST(Routine, RunsToTheFirstWaitInsideTheCallAndGoesOnAfterNestedOnes) {
  TestWorld world;
  auto& actor = world.Make<Actor>();
  RoutineHandle handle = actor.StartRoutine(actor.Outer());
  EXPECT_EQ(actor.log, (Lines{"instant", "inner runs"}));
  world.Frames(4);
  // The 0.1 seconds in Inner aren't over after four frames. The fifth ends them, and everything
  // after the wait runs in that one frame.
  EXPECT_TRUE(handle.IsRunning());
  world.Frames(1);
  EXPECT_EQ(actor.log, (Lines{"instant", "inner runs", "inner ran", "end of inner", "outer ran",
                              "end of outer"}));
  EXPECT_FALSE(handle.IsRunning());
  EXPECT_FALSE(actor.StartRoutine(actor.Instant()).IsRunning());
}

TEST(Routine, EndsSilentlyWithItsObjectInnermostFirst) {
  TestWorld world;
  auto& actor = world.Make<Actor>();
  actor.StartRoutine(actor.Outer());
  actor.SetEnabled(false);
  EXPECT_EQ(actor.log.size(), 2u);
  actor.log.clear();
  actor.Object().SetActive(false);
  EXPECT_EQ(actor.log, (Lines{"end of inner", "end of outer"}));
  actor.StartRoutine(actor.Outer());
  // These are still the two lines from above: on an inactive object, the routine doesn't even
  // reach "instant".
  EXPECT_EQ(actor.log.size(), 2u);

  actor.Object().SetActive(true);
  actor.log.clear();
  actor.StartRoutine(actor.StopsItself());
  world.Frames(3);
  EXPECT_EQ(actor.log, (Lines{"still here", "end of self"}));
}

TEST(Routine, CanBeSteppedByHand) {
  TestWorld world;
  auto& actor = world.Make<Actor>();
  Routine routine = actor.Inner();
  ASSERT_TRUE(routine.Advance());
  Wait wait = routine.TakeWait();
  ASSERT_EQ(wait.kind, Wait::Kind::Routine);
  // Without StartRoutine, the test has to run the nested routine itself. Instant has no wait, so
  // its first Advance already returns false.
  EXPECT_FALSE(wait.routine->Advance());
  ASSERT_TRUE(routine.Advance());
  EXPECT_EQ(routine.TakeWait().seconds, 0.1);
  EXPECT_FALSE(routine.Advance());
}

TEST(Routine, StepsAndScaledSecondsStandStillInAPause) {
  TestWorld world;
  auto& actor = world.Make<Actor>();
  actor.StartRoutine(actor.Steps(3));
  world.Frames(2);
  EXPECT_EQ(actor.log.size(), 2u);
  world.clock.SetScale(0);
  world.Frames(10);
  EXPECT_EQ(actor.log.size(), 2u);
  world.clock.SetScale(1);
  // A frame of 0.1 seconds has room for five steps, but Steps(3) has only one left, so the log
  // stops at three lines.
  world.Frame(0.1);
  EXPECT_EQ(actor.log.size(), 3u);
}

TEST(Task, ResumesWaitersAndPassesExceptionsOn) {
  TestWorld world;
  auto& actor = world.Make<Actor>();
  Task<int>::Source source;
  Task<int> doubled = actor.Double(source.GetTask());
  actor.StartRoutine(actor.Awaits(doubled));
  EXPECT_FALSE(doubled.IsDone());
  world.Post([&] { source.Finish(21); });
  world.Frames(1);
  EXPECT_EQ(doubled.Result(), 42);
  world.Frames(1);
  EXPECT_EQ(actor.log, Lines{"42"});
  EXPECT_TRUE(actor.Double(Task<int>::Done(1)).IsDone());
  EXPECT_THROW(actor.Fails().Result(), std::runtime_error);
}

TEST(Task, DestroysItsWaitersWhenItCanNoLongerFinish) {
  TestWorld world;
  auto& actor = world.Make<Actor>();
  auto source = std::make_unique<Task<int>::Source>();
  Task<int> doubled = actor.Double(source->GetTask());
  // Now nobody can complete the task; if the waiting coroutine weren't deleted, the leak checker
  // would report it.
  source.reset();
  EXPECT_FALSE(doubled.IsDone());
}

TEST(Clock, CountsStepsWithoutDrift) {
  Clock clock;
  int steps = 0;
  for (int frame = 0; frame < 60 * 100; ++frame) {
    clock.BeginFrame(1.0 / 60);
    while (clock.BeginStep()) ++steps;
  }
  // 6000 frames of 1/60 second are 100 seconds, which is 5000 steps of 0.02 seconds. Rounding may
  // shift the last one.
  EXPECT_NEAR(steps, 5000, 1);
  // 0.1f is slightly more than 0.1, but must not cost a sixth step. 0.21 seconds are ten and a
  // half steps, and count as 11.
  EXPECT_EQ(Clock::StepsIn(0.1f), 5);
  EXPECT_EQ(Clock::StepsIn(0.2f), 10);
  EXPECT_EQ(Clock::StepsIn(0.21), 11);
  clock.BeginFrame(60);
  EXPECT_LE(clock.Delta(), 0.25f);
}

}  // namespace engine
