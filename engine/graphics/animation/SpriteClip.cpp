/*
 * Answers, for a play time that the caller keeps, which sprite a clip shows and which events it
 * has passed, by summing frame durations from the start of the clip.
 */
#include "engine/graphics/animation/SpriteClip.h"

#include "engine/graphics/Sprite.h"

namespace engine {

float SpriteClip::Length() const {
  float length = 0;
  for (const Frame& frame : frames) length += frame.seconds;
  return length;
}

Ref<Sprite> SpriteClip::SpriteAt(double seconds) const {
  if (frames.empty()) return nullptr;
  double length = Length();
  if (loop && length > 0) seconds = std::fmod(seconds, length);
  for (const Frame& frame : frames) {
    seconds -= frame.seconds;
    if (seconds < 0) return frame.sprite;
  }
  return frames.back().sprite;
}

std::optional<double> SpriteClip::TimeOf(std::string_view event) const {
  auto found = std::ranges::find(events, event, &Event::name);
  if (found == events.end()) return {};
  double time = 0;
  for (int frame = 0; frame < found->frame; ++frame) time += frames[frame].seconds;
  return time;
}

std::vector<std::string> SpriteClip::EventsBetween(double from, double to) const {
  std::vector<std::string> names;
  double length = Length();
  if (events.empty() || length <= 0) return names;
  // Keeps at most the last round, so that no event repeats: with length 1, from 0.5 and to 3.2,
  // "from" becomes 2.2, and the rounds that begin at 2 and 3 are searched.
  if (loop) from = std::max(from, to - length);
  double round = loop && from > 0 ? std::floor(from / length) * length : 0;
  for (; round <= to; round += length) {
    double begins = round;
    for (std::size_t frame = 0; frame < frames.size(); ++frame) {
      for (const Event& event : events) {
        if (event.frame != static_cast<int>(frame)) continue;
        // The start is excluded, so an event on frame 0 at time 0 needs a negative "from".
        if (begins > from && begins <= to) names.push_back(event.name);
      }
      begins += frames[frame].seconds;
    }
    if (!loop) break;
  }
  return names;
}

}  // namespace engine
