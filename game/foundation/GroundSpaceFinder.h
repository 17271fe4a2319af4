#pragma once

#include <cstdint>
#include <vector>

#include "engine/object/Geometry.h"

namespace game {

// Whether the point lies inside a solid collider on these layers.
bool IsInside(engine::Vector2 point, std::uint32_t layers);

enum class DirectionPreferenceY { Both, Up, Down };

// Finds positions on the ground to the side of a character, for example for spikes that break out
// of the ground. It starts with a row of points at the character's height. Points inside the ground
// are moved up or down until they are outside. From each point a ray then looks for ground above or
// below. Points for which that fails are left out, so there can be fewer results than asked for.
class GroundSpaceFinder {
 public:
  // Looks for ground in the preferred direction first, then in the other. With
  // DirectionPreferenceY::Both, down comes first. Moves points out of the ground in steps of
  // `offset`, at most offsetAmount / 2 steps up or down.
  GroundSpaceFinder(std::uint32_t groundLayers, DirectionPreferenceY preference, float offset,
                    int offsetAmount);
  // Looks for ground in these directions, in this order: 1 is up, -1 is down. Moves points out of
  // the ground by the first of these vertical offsets that is enough.
  GroundSpaceFinder(std::uint32_t groundLayers, const std::vector<int>& rayDirections,
                    const std::vector<float>& offsets);

  // Adds the positions on the ground to the buffer. Direction 1 is right, -1 is left.
  void GetPoints(engine::Vector2 start, int direction, int amount, int startOffset,
                 int spaceBetween, std::vector<engine::Vector2>& buffer) const;
  void GetPointsBothDirections(engine::Vector2 start, int amount, int startOffset, int spaceBetween,
                               std::vector<engine::Vector2>& buffer) const;

  // Returns the row of points from which GetGroundPoints looks for the ground.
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
