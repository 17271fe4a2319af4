#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"

namespace engine {

class Sprite;

// An animation made of sprites that are shown one after the other, such as a figure's steps or a
// flame. The art tool (tools/bake) creates all clips.
class SpriteClip : public Asset {
 public:
  struct Frame {
    Ref<Sprite> sprite;
    float seconds = 0.1f;
  };
  // A named moment in the clip, such as "Hit" for the frame in which an attack hits. The game is
  // notified when this frame begins.
  struct Event {
    int frame = 0;
    std::string name;
  };
  bool loop = false;
  std::vector<Frame> frames;
  std::vector<Event> events;

  float Length() const;
  // The sprite to show after this many seconds. A clip that doesn't loop stays at its last frame.
  // Null if the clip is empty.
  Ref<Sprite> SpriteAt(double seconds) const;
  // Seconds from the start of the clip to the first event with this name. Empty if there is none.
  std::optional<double> TimeOf(std::string_view event) const;
  // The names of the events after the time "from", up to and including the time "to". If a loop
  // went through several rounds in between, each event is listed only once.
  std::vector<std::string> EventsBetween(double from, double to) const;
};

// All clips whose keys begin with the key of the set. They are found by the rest of their keys: in
// the set "figures/wolf", the clip "figures/wolf/run" is called "run". So figures whose clips have
// the same names can share an AnimatorController.
class ClipSet : public Asset {
 public:
  std::map<std::string, Ref<SpriteClip>, std::less<>> clips;

  Ref<SpriteClip> Find(std::string_view name) const {
    auto found = clips.find(name);
    return found == clips.end() ? nullptr : found->second;
  }
};

}  // namespace engine
