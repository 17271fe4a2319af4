#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/object/Event.h"
#include "engine/object/Scene.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "engine/time/Task.h"

namespace engine {

// The running engine: the clock, the scene, and everything that takes part in a frame. Physics,
// pictures, sound and the interface join as systems and listen to the events below.
class World : public Tracked {
 public:
  World();
  ~World();
  World(const World&) = delete;
  World& operator=(const World&) = delete;

  // There is one at a time.
  static World& Current();

  Clock clock;
  Routines routines{clock};
  engine::Scene scene{*this};

  // The parts of a frame that systems fill in, in this order. Between them run the components.
  Event<> Input;
  Event<> Simulate;  // for each physics step, after the step callbacks
  Event<> Stepped;   // once, after all steps of the frame
  Event<> Animate;
  Event<> FrameEnding;  // after the late updates; the last chance for game logic
  Event<> Layout;
  Event<> FindVisible;
  Event<> Draw;
  Event<> FrameEnded;

  // Frames a second that the program aims at.
  int frameRate = 60;

  // One whole frame that took this many seconds.
  void Frame(double realSeconds);

  // Runs something on the main thread, in this frame or the next. From any thread.
  void Post(std::function<void()> call);

  // For tasks that look again later: done in the next frame, or in this one while it is early.
  Task<> NextPoll();

  // A system lives as long as the world; the last added is the first to end.
  template <class System, class... Args>
  System& Add(Args&&... args) {
    auto system = std::make_shared<System>(*this, std::forward<Args>(args)...);
    systems.push_back({Key<System>(), system});
    return *system;
  }
  // Ends the system that was added last.
  void RemoveLast() { systems.pop_back(); }
  // Null when there is none.
  template <class System>
  System* Find() const {
    for (const auto& [key, system] : systems) {
      if (key == Key<System>()) return static_cast<System*>(system.get());
    }
    return nullptr;
  }
  template <class System>
  System& Get() const {
    return *Find<System>();
  }

 private:
  template <class System>
  static const void* Key() {
    static const char key = 0;
    return &key;
  }

  void RunPosted();

  std::vector<std::pair<const void*, std::shared_ptr<void>>> systems;
  std::mutex postedMutex;
  std::vector<std::function<void()>> posted;
};

}  // namespace engine
