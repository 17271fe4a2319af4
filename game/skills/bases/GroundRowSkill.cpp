#include "game/skills/bases/GroundRowSkill.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace game {

ENGINE_CLASS(GroundRowSkill);

GroundRowSkill::GroundRowSkill()
    : spaceFinder(PhysicalLayers::DefaultLayer, DirectionPreferenceY::Both, 30, 10) {
  attackType = AttackType::Spell;
}

void GroundRowSkill::Describe(engine::Description<GroundRowSkill>& d) {
  d.Base<AttackSkill>()
      .Field("amount", &GroundRowSkill::amount)
      .Field("startOffset", &GroundRowSkill::startOffset)
      .Field("spaceBetween", &GroundRowSkill::spaceBetween)
      .Field("frequency", &GroundRowSkill::frequency)
      .Field("flipBlock", &GroundRowSkill::flipBlock)
      .Needed("explosionTemplates", &GroundRowSkill::explosionTemplates)
      .Field("markerSize", &GroundRowSkill::markerSize);
}

void GroundRowSkill::Locate() {
  spawnPoints.clear();
  FindPoints(spawnPoints);
  // Leave out points at the underside of the ground or within a wall: there is solid ground right
  // above them. The point where the caster itself strikes always stays.
  constexpr engine::Vector2 above{0, 4};
  std::erase_if(spawnPoints, [&](engine::Vector2 point) {
    return point != SpawnPosition() && IsInside(point + above, PhysicalLayers::DefaultLayer);
  });
}

void GroundRowSkill::OnBeforeCast() {
  if (flipBlock) OverrideBody().Facing();
  Locate();
  for (engine::Vector2 point : spawnPoints) Mark(engine::Rect::FromCenter(point, markerSize));
}

engine::Routine GroundRowSkill::OnLongAction() {
  IgnoreList ignoreList;
  if (hitsOnce) ignoreList = std::make_shared<IgnoreList::element_type>();
  // Iterate by index: if this cast was interrupted, the next one may change the list before this
  // routine notices.
  for (std::size_t i = 0; i < spawnPoints.size(); ++i) {
    int chosen = engine::SharedRandom().Range(0, static_cast<int>(explosionTemplates.size()));
    IExplosion& blast = GetInstance(explosionTemplates[static_cast<std::size_t>(chosen)]);
    blast.SetIgnoreList(ignoreList).Spawn(MakeHit(), spawnPoints[i]);
    co_yield engine::Seconds{frequency};
    if (Interrupted()) co_return;
  }
}

}  // namespace game
