/*
 * Turns a round number into the level, the features and the passive skills of that round, and
 * supplies the points where monsters appear. The level and the features follow from the number
 * alone and the configured values, whereas the skills are drawn at random on each call. The spawn
 * points are the exception: they don't depend on the round, and the object that holds them is kept
 * between calls.
 */
#include "game/world/arenas/ArenaProviders.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/collections/Lists.h"

namespace game {

ENGINE_CLASS(ArenaLevelProvider);
ENGINE_CLASS(ArenaFeatureProvider);
ENGINE_CLASS(PassiveSkillGroup);
ENGINE_CLASS(ArenaPassiveSkillProvider);
ENGINE_CLASS(ArenaSpawnPoints);

void ArenaLevelProvider::Describe(engine::Description<ArenaLevelProvider>& d) {
  d.Field("startValue", &ArenaLevelProvider::startValue)
      .Field("growth", &ArenaLevelProvider::growth)
      .Field("notBelowPlace", &ArenaLevelProvider::notBelowPlace);
}

int ArenaLevelProvider::GetLevel(int round) const {
  // Until SetAverageLvl has been called, placeLvl is 1 and raises only a startValue below that.
  const float first =
      notBelowPlace ? std::max(startValue, static_cast<float>(placeLvl)) : startValue;
  // The cast drops the fraction, so a growth below 1 raises the level only in some rounds. With
  // startValue 100 and growth 0.5, rounds 1, 2 and 3 give 100.5, 101 and 101.5, which become 100,
  // 101 and 101.
  return static_cast<int>(first + growth * static_cast<float>(round));
}

void ArenaFeatureProvider::Describe(engine::Description<ArenaFeatureProvider>& d) {
  d.Field("healthGrowthPer", &ArenaFeatureProvider::healthGrowthPer)
      .Field("damageGrowthPer", &ArenaFeatureProvider::damageGrowthPer)
      .Field("dropGrowthPer", &ArenaFeatureProvider::dropGrowthPer)
      .Field("expGrowthPer", &ArenaFeatureProvider::expGrowthPer);
}

std::vector<LocationFeature> ArenaFeatureProvider::GetFeatures(int round) const {
  if (round < 2) return {};
  const auto grown = [round](LocationFeatureType type, float growth) {
    // Growth is linear, not compound: with a growth of 5, round 2 gives 105 and round 3 gives 110.
    return LocationFeature{type, 100 + growth * static_cast<float>(round - 1)};
  };
  return {grown(LocationFeatureType::Health, healthGrowthPer),
          grown(LocationFeatureType::Damage, damageGrowthPer),
          grown(LocationFeatureType::DropQuality, dropGrowthPer),
          grown(LocationFeatureType::CurrencyDrop, dropGrowthPer),
          grown(LocationFeatureType::ExpGain, expGrowthPer)};
}

void ArenaPassiveSkillAssets::Add(engine::Ref<PassiveSkillAsset> asset, Target target) {
  (target == Target::Owner ? CharacterAssets : EnemyAssets).push_back(asset);
}

void PassiveSkillGroup::Describe(engine::Description<PassiveSkillGroup>& d) {
  d.Needed("minRound", &PassiveSkillGroup::minRound)
      .Needed("maxRound", &PassiveSkillGroup::maxRound)
      .Field("target", &PassiveSkillGroup::target)
      .Needed("passiveSkillAssets", &PassiveSkillGroup::passiveSkillAssets);
}

void PassiveSkillGroup::TryAddPassiveSkillAssets(int round, ArenaPassiveSkillAssets& assets) const {
  // Both ends count, so equal values of minRound and maxRound select a single round.
  if (minRound <= round && round <= maxRound) {
    // Drawn again on each call, so a group that spans several rounds can give a different skill in
    // each, or the same one twice.
    assets.Add(GetRandomElement(passiveSkillAssets), target);
  }
}

void ArenaPassiveSkillProvider::Describe(engine::Description<ArenaPassiveSkillProvider>& d) {
  d.Field("groups", &ArenaPassiveSkillProvider::groups);
}

ArenaPassiveSkillAssets ArenaPassiveSkillProvider::GetPassiveSkillAssets(int round) const {
  ArenaPassiveSkillAssets assets;
  // Groups whose ranges overlap each add a skill of their own, and duplicates aren't removed.
  for (const auto& group : groups) group->TryAddPassiveSkillAssets(round, assets);
  return assets;
}

void ArenaSpawnPoints::Describe(engine::Description<ArenaSpawnPoints>& d) {
  d.Needed("points", &ArenaSpawnPoints::points);
}

std::shared_ptr<SpawnPoints> ArenaSpawnPoints::Points() {
  // Created on the first call and then reused. A new object for each call would lose the shared
  // position in the list.
  if (!loopedPoints) loopedPoints = std::make_shared<SpawnPoints>(points);
  return loopedPoints;
}

}  // namespace game
