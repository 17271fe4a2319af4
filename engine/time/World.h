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

// The running engine: owns the clock, the scene and all systems, and runs the frames. Physics,
// graphics, sound and the user interface are systems: they are added with Add, and listen to the
// events below.
class World : public Tracked {
 public:
  World();
  ~World();
  World(const World&) = delete;
  World& operator=(const World&) = delete;

  // The only world. There can't be two at the same time.
  static World& Current();

  Clock clock;
  Routines routines{clock};
  engine::Scene scene{*this};

  // Events for the systems, in the order in which a frame raises them. World::Frame shows when the
  // components' own callbacks run in between.
  Event<> Input;
  Event<> Simulate;  // in each physics step, after the components' FixedStep
  Event<> Stepped;   // once per frame, after its last physics step
  Event<> Animate;
  Event<> FrameEnding;  // after LateUpdate; the last event at which game logic may run
  Event<> Layout;
  Event<> FindVisible;
  Event<> Draw;
  Event<> FrameEnded;

  // Frames per second that the program aims at.
  int frameRate = 60;

  // Runs one whole frame that took this many seconds.
  void Frame(double realSeconds);

  // Runs the call on the main thread, in this frame or the next. Can be called from any thread.
  void Post(std::function<void()> call);

  // Returns a task that finishes after the updates of this frame, or of the next frame if those are
  // over. For code that checks again and again whether something is done.
  Task<> NextPoll();

  // Creates a system. All systems live as long as the world, and are destroyed in reverse order.
  template <class System, class... Args>
  System& Add(Args&&... args) {
    auto system = std::make_shared<System>(*this, std::forward<Args>(args)...);
    systems.push_back({Key<System>(), system});
    return *system;
  }
  // Destroys the system that was added last.
  void RemoveLast() { systems.pop_back(); }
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
