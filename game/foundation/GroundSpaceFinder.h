#pragma once

#include <cstdint>
#include <vector>

#include "engine/object/Geometry.h"

namespace game {

// Whether the point lies inside something solid on these layers.
bool IsInside(engine::Vector2 point, std::uint32_t layers);

enum class DirectionPreferenceY { Both, Up, Down };

// Finds places on the ground beside somebody: for spikes that break out of it, or arrows that rain
// on it. From a row of points it looks for ground above and below. Points that lie inside the
// ground are moved out first. Fewer places than points may come back.
class GroundSpaceFinder {
 public:
  // Looks the preferred way first. Moves points by up to half the amount times the offset.
  GroundSpaceFinder(std::uint32_t groundLayers, DirectionPreferenceY preference, float offset,
                    int offsetAmount);
  // Looks along these directions, 1 up and -1 down, and moves points by these heights.
  GroundSpaceFinder(std::uint32_t groundLayers, const std::vector<int>& rayDirections,
                    const std::vector<float>& offsets);

  // The places on the ground, added to the buffer. Direction 1 goes to the right, -1 to the left.
  void GetPoints(engine::Vector2 start, int direction, int amount, int startOffset,
                 int spaceBetween, std::vector<engine::Vector2>& buffer) const;
  void GetPointsBothDirections(engine::Vector2 start, int amount, int startOffset, int spaceBetween,
                               std::vector<engine::Vector2>& buffer) const;

  // The row of points that it looks from.
  std::vector<engine::Vector2> GetFirePoints(engine::Vector2 start, int direction, int amount,
                                             int startOffset, int spaceBetween) const;
  std::vector<engine::Vector2> GetFirePointsBothDirections(engine::Vector2 start, int amount,
                                                           int startOffset, int spaceBetween) const;
  void GetGroundPoints(const std::vector<engine::Vector2>& firePoints,
                       std::vector<engine::Vector2>& buffer) const;

 private:
  void ReplaceInsidePoints(std::vector<engine::Vector2>& points) const;

  std::vector<engine::Vector2> possibleCollideDirections;
  std::vector<engine::Vector2> possibleOffsets;
  std::uint32_t layerMask;
};

}  // namespace game
