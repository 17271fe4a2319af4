/*
 * Once per frame, Look notes when each monster's skill began and when its health first dropped.
 * Hits arrive through the hero's damage event, and OnDamageTaken explains them with these notes,
 * so it measures time up to the latest Look. Monsters serve as map keys by address only.
 */
#include "tests/drive/Blows.h"

#include <cmath>
#include <iostream>

#include "engine/App.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/characters/damage/HitData.h"
#include "game/skills/Skill.h"

namespace drive {

namespace {

const game::Skill* CastBy(const game::MobCharacter& character) {
  for (const auto* skill : character.Object().GetAllInChildren<game::Skill>()) {
    if (skill->InUse() && skill->BlockOtherSkills()) return skill;
  }
  return nullptr;
}

}  // namespace

void Blows::Look(engine::App& app) {
  now = app.world.clock.Time();
  const auto player = game::Player::Current();
  if (!player) return casts.clear();
  if (watched != player) player->Stats().health.DamageTakenEvent.Add(this, &Blows::OnDamageTaken);
  watched = player;
  for (const auto* each : app.world.scene.FindAll<game::MobCharacter>()) {
    const game::Skill* skill = CastBy(*each);
    Cast& cast = casts[each];
    // Only the first frame of a cast sets its beginning. An ended cast stays in the map, so a hit
    // that lands later still finds its skill.
    if (skill && !cast.goesOn) cast = {skill->Object().name, now};
    cast.goesOn = skill != nullptr;
    LookAtHealth(*each);
  }
}

void Blows::LookAtHealth(const game::MobCharacter& foe) {
  constexpr double longFight = 10;
  const auto& health = foe.Stats().health;
  if (health.CurrentValue() >= health.MaxValue()) {
    fights.erase(&foe);
    return;
  }
  // emplace keeps an existing entry, so this is the first frame with lost health. A corpse that
  // stays in the scene is entered anew with a duration of 0, so it isn't printed twice.
  const double began = fights.emplace(&foe, now).first->second;
  if (!foe.Dead()) return;
  fights.erase(&foe);
  if (now - began < longFight) return;
  std::cout << "  " << foe.Object().name << " lasted for " << std::lround(now - began) << " seconds"
            << std::endl;
}

void Blows::OnDamageTaken(const game::HitResult& hit) {
  if (hit.isIndirect || hit.damage <= 0) return;
  std::cout << "  " << std::lround(hit.damage) << " from ";
  if (!hit.attacker) {
    std::cout << "nobody" << std::endl;
    return;
  }
  const auto away = hit.attacker->Object().Position() - watched->Object().Position();
  std::cout << hit.attacker->Object().name << " at " << std::lround(away.x) << ", "
            << std::lround(away.y);
  // A cast first seen at 3.00 with now at 3.50 prints 50.
  if (const auto cast = casts.find(hit.attacker.Get()); cast != casts.end()) {
    std::cout << " by " << cast->second.skill << ", which began "
              << std::lround((now - cast->second.begin) * 100) << " hundredths of a second before";
  }
  std::cout << std::endl;
}

}  // namespace drive
