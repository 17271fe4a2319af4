/*
 * Measures the pieces of an island chain so that they can be joined, and lets an island limit the
 * camera and close its ends. Sublocation::Initialize moves both points to the ends of the ground,
 * so the island's StartOffset and EndPosition are right only afterwards. A connector uses its
 * points as they are. The camera limits are worked out from the ground at each call, and the
 * barriers stand at corners of the same bounds.
 */
#include "game/world/arenas/Sublocation.h"

#include <limits>

#include "engine/content/Describe.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/SceneObject.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/world/locations/Location.h"
#include "game/world/tiles/TilemapExtensions.h"

namespace game {

ENGINE_CLASS(Sublocation);
ENGINE_CLASS(Connector);

namespace {

constexpr float endless = std::numeric_limits<float>::max();

void Restrict(const Limit& limit) {
  if (auto* follow = Camera2DFollow::Instance()) follow->SetLimit(limit);
}
void Unrestrict(const Limit& limit) {
  if (auto* follow = Camera2DFollow::Instance()) follow->RemoveLimit(limit);
}

engine::Vector2 OffsetOf(const engine::SceneObject& point, const engine::Component& piece) {
  return point.Position() - piece.Object().Position();
}

}  // namespace

Limit WidthOf(const engine::Tilemap& first, const engine::Tilemap& last) {
  // The bounds are relative to the tilemap's object, so its position is added. A first tilemap at
  // x = 10 with a local minimum of -5 and a last one at 60 with a local maximum of 20 give the
  // range 5 to 80. The height stays unlimited.
  return {.MinX = first.Object().Position().x + first.LocalBounds().min.x,
          .MaxX = last.Object().Position().x + last.LocalBounds().max.x,
          .MinY = -endless,
          .MaxY = endless};
}

void Sublocation::Initialize(Location& ownLocation) {
  location = &ownLocation;
  groundTilemap->CompressBounds();
  // Tells SpawnBarriers that it needn't compress the bounds again.
  boundsCompressed = true;
  // An island without ground has no ends: both points go to the world's origin.
  const bool hasGround = TilemapExtensions::GetTilesCount(*groundTilemap) > 0;
  startPoint->SetPosition(hasGround ? TilemapExtensions::GetStartPosition(*groundTilemap)
                                    : engine::Vector2{});
  endPoint->SetPosition(hasGround ? TilemapExtensions::GetEndPosition(*groundTilemap)
                                  : engine::Vector2{});
  startPoint->z = endPoint->z = 0;
  for (auto* each : Object().GetAllInChildren<IInitializable<Location&>>()) {
    // The search also finds this island itself. Without the check, Initialize would call itself
    // without end.
    if (each != this) each->Initialize(ownLocation);
  }
}

engine::Vector2 Sublocation::StartOffset() const { return OffsetOf(*startPoint, *this); }
engine::Vector2 Sublocation::EndPosition() const { return endPoint->Position(); }

void Sublocation::SetLimitsToCamera() { Restrict(WidthOf(*groundTilemap, *groundTilemap)); }
// The limit isn't stored but computed again. It equals the one from SetLimitsToCamera only while
// the ground has neither moved nor changed its bounds.
void Sublocation::ResetLimit() { Unrestrict(WidthOf(*groundTilemap, *groundTilemap)); }

Limit Sublocation::RightLimit() const {
  Limit limit = WidthOf(*groundTilemap, *groundTilemap);
  limit.MinX = -endless;
  return limit;
}
void Sublocation::SetRightLimitToCamera() { Restrict(RightLimit()); }
void Sublocation::ResetRightLimit() { Unrestrict(RightLimit()); }

void Sublocation::SpawnBarriers() {
  if (!std::exchange(boundsCompressed, true)) groundTilemap->CompressBounds();
  const engine::Vector2 at = groundTilemap->Object().Position();
  const engine::Rect bounds = groundTilemap->LocalBounds();
  // One barrier stands at the lower left corner and one at the upper right. For a ground at (40,
  // 0) with bounds from (0, -5) to (30, 4), they are created at (40, -5) and (70, 4).
  for (engine::Vector2 corner : {bounds.min, bounds.max}) {
    barriers.push_back(&barrierTemplate->CreateAt(at + corner, &Object()));
  }
}

void Sublocation::DestroyBarriers() {
  for (const auto& barrier : barriers) {
    if (barrier) barrier->Destroy();
  }
}

void Sublocation::Describe(engine::Description<Sublocation>& d) {
  d.Needed("groundTilemap", &Sublocation::groundTilemap)
      .Needed("startPoint", &Sublocation::startPoint)
      .Needed("endPoint", &Sublocation::endPoint)
      .Field("barrierTemplate", &Sublocation::barrierTemplate)
      .Method("SetLimitsToCamera", &Sublocation::SetLimitsToCamera)
      .Method("ResetLimit", &Sublocation::ResetLimit)
      .Method("SetRightLimitToCamera", &Sublocation::SetRightLimitToCamera)
      .Method("ResetRightLimit", &Sublocation::ResetRightLimit)
      .Method("SpawnBarriers", &Sublocation::SpawnBarriers)
      .Method("DestroyBarriers", &Sublocation::DestroyBarriers);
}

engine::Vector2 Connector::StartOffset() const { return OffsetOf(*startPoint, *this); }
engine::Vector2 Connector::EndPosition() const { return endPoint->Position(); }

void Connector::Describe(engine::Description<Connector>& d) {
  d.Field("groundTilemap", &Connector::groundTilemap)
      .Needed("startPoint", &Connector::startPoint)
      .Needed("endPoint", &Connector::endPoint);
}

}  // namespace game
