#include "game/foundation/GroundSpaceFinder.h"

#include "engine/physics/Physics.h"
#include "engine/time/World.h"

namespace game {
namespace {

constexpr float rayLength = 150;

const engine::Physics& Physics() { return engine::World::Current().Get<engine::Physics>(); }

}  // namespace

bool IsInside(engine::Vector2 point, std::uint32_t layers) {
  return !Physics().OverlapPoint(point, layers, engine::Triggers::Skip).empty();
}

GroundSpaceFinder::GroundSpaceFinder(std::uint32_t groundLayers, DirectionPreferenceY preference,
                                     float offset, int offsetAmount)
    : layerMask(groundLayers) {
  float first = preference == DirectionPreferenceY::Up ? 1 : -1;
  possibleCollideDirections = {{0, first}, {0, -first}};
  if (offsetAmount <= 1) return;
  int each = offsetAmount / 2;
  if (preference == DirectionPreferenceY::Both) {
    for (int i = 1; i <= each; ++i) {
      for (float way : {first, -first}) {
        possibleOffsets.push_back({0, way * offset * static_cast<float>(i)});
      }
    }
    return;
  }
  for (float way : {first, -first}) {
    for (int i = 1; i <= each; ++i) {
      possibleOffsets.push_back({0, way * offset * static_cast<float>(i)});
    }
  }
}

GroundSpaceFinder::GroundSpaceFinder(std::uint32_t groundLayers,
                                     const std::vector<int>& rayDirections,
                                     const std::vector<float>& offsets)
    : layerMask(groundLayers) {
  for (int direction : rayDirections) {
    possibleCollideDirections.push_back({0, static_cast<float>(direction)});
  }
  for (float offset : offsets) possibleOffsets.push_back({0, offset});
}

void GroundSpaceFinder::GetPoints(engine::Vector2 start, int direction, int amount, int startOffset,
                                  int spaceBetween, std::vector<engine::Vector2>& buffer) const {
  GetGroundPoints(GetFirePoints(start, direction, amount, startOffset, spaceBetween), buffer);
}

void GroundSpaceFinder::GetPointsBothDirections(engine::Vector2 start, int amount, int startOffset,
                                                int spaceBetween,
                                                std::vector<engine::Vector2>& buffer) const {
  GetGroundPoints(GetFirePointsBothDirections(start, amount, startOffset, spaceBetween), buffer);
}

std::vector<engine::Vector2> GroundSpaceFinder::GetFirePoints(engine::Vector2 start, int direction,
                                                              int amount, int startOffset,
                                                              int spaceBetween) const {
  std::vector<engine::Vector2> points;
  for (int i = 0; i < amount; ++i) {
    int aside = direction * (startOffset + i * spaceBetween);
    points.push_back(start + engine::Vector2{static_cast<float>(aside), 0});
  }
  ReplaceInsidePoints(points);
  return points;
}

std::vector<engine::Vector2> GroundSpaceFinder::GetFirePointsBothDirections(
    engine::Vector2 start, int amount, int startOffset, int spaceBetween) const {
  std::vector<engine::Vector2> points;
  for (int i = 0; i < amount / 2; ++i) {
    engine::Vector2 aside{static_cast<float>(startOffset + i * spaceBetween), 0};
    points.push_back(start + aside);
    points.push_back(start - aside);
  }
  ReplaceInsidePoints(points);
  return points;
}

void GroundSpaceFinder::ReplaceInsidePoints(std::vector<engine::Vector2>& points) const {
  std::erase_if(points, [this](engine::Vector2& point) {
    if (!IsInside(point, layerMask)) return false;
    for (engine::Vector2 offset : possibleOffsets) {
      if (IsInside(point + offset, layerMask)) continue;
      point += offset;
      return false;
    }
    return true;
  });
}

void GroundSpaceFinder::GetGroundPoints(const std::vector<engine::Vector2>& firePoints,
                                        std::vector<engine::Vector2>& buffer) const {
  for (engine::Vector2 point : firePoints) {
    for (engine::Vector2 direction : possibleCollideDirections) {
      auto hits = Physics().RayCast(point, direction, rayLength, layerMask, engine::Triggers::Skip);
      if (hits.empty()) continue;
      buffer.push_back(hits.front().point);
      break;
    }
  }
}

}  // namespace game
