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

// Sprites one after the other, as the bake tool makes them of a figure's movement or a flame.
class SpriteClip : public Asset {
 public:
  struct Frame {
    Ref<Sprite> sprite;
    float seconds = 0.1f;
  };
  // Told when its frame begins.
  struct Event {
    int frame = 0;
    std::string name;
  };
  bool loop = false;
  std::vector<Frame> frames;
  std::vector<Event> events;

  float Length() const;
  // After this many seconds. One that doesn't loop keeps its last frame. None when it is empty.
  Ref<Sprite> SpriteAt(double seconds) const;
  // When it is told for the first time; none when the clip doesn't tell it.
  std::optional<double> TimeOf(std::string_view event) const;
  // The names of the events after one moment, up to and with another. A long frame tells each event
  // once.
  std::vector<std::string> EventsBetween(double from, double to) const;
};

// All clips whose keys begin with this one's: "figure/wolf" has figure/wolf/walk as "walk". So many
// figures share one controller.
class ClipSet : public Asset {
 public:
  std::map<std::string, Ref<SpriteClip>, std::less<>> clips;

  Ref<SpriteClip> Find(std::string_view name) const {
    auto found = clips.find(name);
    return found == clips.end() ? nullptr : found->second;
  }
};

}  // namespace engine
