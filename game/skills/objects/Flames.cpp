/*
 * Shoots a fan of sparks from a point, each of which leaves a burning area where it lands.
 */
#include "game/skills/objects/Flames.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "game/characters/damage/AffectedArea.h"
#include "game/foundation/Directions.h"
#include "game/foundation/Pools.h"
#include "game/skills/objects/FlyingSpark.h"

namespace game {

void Flames::Describe(engine::Description<Flames>& d) {
  d.Field("amount", &Flames::amount)
      .Field("startVector", &Flames::startVector)
      .Field("endVector", &Flames::endVector)
      .Field("sparkSpeed", &Flames::sparkSpeed)
      .Needed("sparkTemplate", &Flames::sparkTemplate)
      .Needed("fireAreaTemplate", &Flames::fireAreaTemplate);
}

void Flames::Burst(engine::Vector2 position, const HitData& fire, float seconds) const {
  constexpr float distance = 20;  // from the middle of the burst to where a spark appears
  constexpr float hitFrequency = 0.5f;
  if (!sparkTemplate) return;
  // Runs when a spark lands, after Burst has returned, so it holds its own copies of the template,
  // the hit and the seconds.
  auto burn = [area = fireAreaTemplate, fire, seconds](engine::Vector2 place) {
    Pooler::GetObject(area).SetPosition(place).Spawn(fire, hitFrequency, seconds);
  };
  for (engine::Vector2 direction : GetVectorsBetween(amount, startVector, endVector)) {
    const float speed = sparkSpeed * engine::SharedRandom().Range(0.75f, 1.25f);
    FlyingSpark& spark = PoolerV3::GetObject(sparkTemplate);
    spark.SetPosition(position + direction.Normalized() * distance);
    // direction keeps its own length here, unlike in the line for the position: (0.35, 0.35) with
    // a sparkSpeed of 400 and a random factor of 1 gives a velocity of (140, 140).
    spark.Initialize(direction * speed, burn);
  }
}

}  // namespace game
