/*
 * Runs each frame as a fixed sequence of clock, scene, routines and events for the systems. The
 * constructor registers the world as the one that Current returns, and the destructor unregisters
 * it last. Calls from other threads queue up under a mutex until RunPosted takes them, after the
 * updates.
 */
#include "engine/time/World.h"

#include <cassert>

#include "engine/object/Log.h"

namespace engine {
namespace {

World* current = nullptr;

}  // namespace

World::World() {
  assert(!current);
  current = this;
}

World::~World() {
  // Clear the scene while the systems still exist, since components may use them as they are
  // destroyed.
  scene.Clear(true);
  while (!systems.empty()) systems.pop_back();
  current = nullptr;
}

World& World::Current() {
  assert(current);
  return *current;
}

void World::Frame(double realSeconds) {
  clock.BeginFrame(realSeconds);
  Input();
  while (clock.BeginStep()) {
    scene.RunFixedSteps();
    Simulate();
    routines.AfterStep();
  }
  Stepped();
  scene.RunUpdates();
  routines.AfterUpdates();
  RunPosted();
  Animate();
  scene.RunLateUpdates();
  FrameEnding();
  scene.RemoveDestroyed();
  Layout();
  FindVisible();
  Draw();
  routines.AfterDrawing();
  FrameEnded();
}

void World::Post(std::function<void()> call) {
  std::lock_guard lock(postedMutex);
  posted.push_back(std::move(call));
}

Task<> World::NextPoll() {
  Task<>::Source source;
  // The queued call holds a copy of the source, without which the task would be abandoned on
  // return.
  Post([source]() mutable { source.Finish(); });
  return source.GetTask();
}

void World::RunPosted() {
  std::vector<std::function<void()>> calls;
  {
    std::lock_guard lock(postedMutex);
    // Swapping lets the calls run without the lock, so a call may itself post; that one runs in
    // the next frame.
    calls.swap(posted);
  }
  for (const auto& call : calls) {
    try {
      call();
    } catch (...) {
      LogException("a posted call");
    }
  }
}

}  // namespace engine
