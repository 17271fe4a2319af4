#include "tests/drive/Fighter.h"

#include <algorithm>
#include <utility>

#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "game/characters/LineOfSight.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/characters/damage/Projectile.h"
#include "game/characters/damage/ZoneMarker.h"
#include "game/characters/movement/GroundWalk.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/foundation/Chance.h"
#include "game/items/potions/PotionUser.h"
#include "game/loot/pickups/ItemDropHolder.h"
#include "game/skills/Skill.h"
#include "game/skills/bases/ShotSkill.h"
#include "game/skills/manager/ActiveSkillsManager.h"
#include "game/world/hazards/Spikes.h"

namespace drive {

using engine::Key;
using engine::SceneObject;
using engine::Vector2;
using game::MobCharacter;
using game::Player;

namespace {

constexpr float step = 24;  // in world units; how far ahead to look for pits and walls

template <class T>
bool AddIfIsA(engine::Component& component, std::vector<const T*>& all) {
  const T* one = SceneObject::Cast<T>(component);
  if (one) all.push_back(one);
  return one;
}

void LookAt(const SceneObject& object, View::Things& things) {
  if (!object.IsActive()) return;
  for (const auto& each : object.Components()) {
    AddIfIsA(*each, things.foes) || AddIfIsA(*each, things.marks) ||
        AddIfIsA(*each, things.flying) || AddIfIsA(*each, things.spikes) ||
        AddIfIsA(*each, things.drops);
  }
  for (const SceneObject* child : object.Children()) LookAt(*child, things);
}

bool IsInAir(const Player& player) {
  auto* walk = dynamic_cast<const game::GroundWalk*>(player.Walk());
  return walk && !walk->Grounded() && !walk->InWater();
}

bool FacesRight(const Player& player) { return player.Object().Scale().x > 0; }

// Whether the hero can dash to this side without falling into a pit.
bool IsSafe(const View& view, Vector2 feet, float side) {
  for (float far = step; far <= 6 * step; far += step) {
    if (view.IsPit(feet + Vector2{side * far, 0})) return false;
  }
  return true;
}

bool HasRoom(const View& view, Vector2 feet, float side) {
  return IsSafe(view, feet, side) && !view.IsWall(feet, side, 4 * step);
}

// How far the hero's basic attack reaches, in world units.
float ReachOf(const Player& player) {
  const bool shoots = player.Class() == game::Class::Archer || player.Class() == game::Class::Mage;
  return shoots ? 140 : 30;
}

bool IsIn(const std::vector<engine::Rect>& marks, Vector2 place) {
  return std::ranges::any_of(marks, [=](const engine::Rect& each) { return each.Contains(place); });
}

// How far the hero has to run to be outside of all markers (the areas that attacks are about to
// hit), in world units: negative means to the left, positive to the right. Null if pits or walls
// are in the way.
std::optional<float> WayOut(const View& view, const std::vector<engine::Rect>& marks, Vector2 own,
                            Vector2 feet) {
  constexpr float beside = 3;
  std::optional<float> best;
  for (const engine::Rect& each : marks) {
    for (float x : {each.min.x - beside, each.max.x + beside}) {
      const float way = x - own.x, side = way < 0 ? -1.f : 1.f;
      if (best && std::abs(way) >= std::abs(*best)) continue;
      if (IsIn(marks, {x, own.y}) || view.IsPit({x, feet.y})) continue;
      if (!view.IsWall(feet, side, std::abs(way) + beside)) best = way;
    }
  }
  return best;
}

}  // namespace

Threat::Threat(game::Skill& watched) : skill(&watched) {
  skill->CastEvent.Add(this, &Threat::OnCast);
  skill->ActionEvent.Add(this, &Threat::OnAction);
}

void Threat::OnCast(bool begins) {
  if (begins) hasHit = false;
}

void Threat::OnAction(bool begins) { hasHit = !begins; }

bool Threat::Lasts() const { return skill->InUse() && !hasHit; }

bool View::IsPit(Vector2 feet) const {
  return physics.RayCast(feet + Vector2{0, 10}, {0, -1}, 80, game::PhysicalLayers::DefaultLayer)
      .empty();
}

bool View::IsWall(Vector2 feet, float side, float far) const {
  return !physics.RayCast(feet + Vector2{0, 28}, {side, 0}, far, game::PhysicalLayers::DefaultLayer)
              .empty();
}

const View::Things& View::There() const {
  if (things) return *things;
  things.emplace();
  for (const SceneObject* root : scene.Roots()) LookAt(*root, *things);
  std::erase_if(things->foes, [](const MobCharacter* mob) {
    return mob->Dead() || mob->Side() == Player::Current()->Side();
  });
  const float own = Player::Current()->Object().Position().x;
  std::ranges::sort(things->foes, {}, [own](const MobCharacter* mob) {
    return std::abs(mob->Object().Position().x - own);
  });
  return *things;
}

void Fighter::Go(const View& view, float side, std::set<Key>& keys) {
  const Player& player = *Player::Current();
  const Vector2 feet = player.GetButtomPosition();
  keys.insert(side < 0 ? Key::Left : Key::Right);
  if (player.Walk()->InWater() || view.IsPit(feet + Vector2{side * step, 0}) ||
      view.IsWall(feet, side, step)) {
    keys.insert(Key::Space);
  }
}

std::set<Key> Fighter::Keys(const View& view) {
  constexpr float reach = 30;
  constexpr float tooHigh = 45;
  const Player* player = Player::Current();
  if (!player || player->Dead()) return {};
  // When the hero is jumping over a pit, finish the jump, whatever else happens: turning back would
  // end in the pit.
  const bool facesRight = FacesRight(*player);
  if (IsInAir(*player) || view.IsPit(player->GetButtomPosition())) {
    return {facesRight ? Key::Right : Key::Left};
  }
  // While no enemy is in sight, run to the right, since the way through a location leads there.
  const auto& foes = view.There().foes;
  const Vector2 way = foes.empty() ? Vector2{reach + step, 0}
                                   : foes[0]->Object().Position() - player->Object().Position();
  const float side = way.x < 0 ? -1.f : 1.f;
  const bool near = std::abs(way.x) < reach;
  std::set<Key> keys;
  if (near && std::abs(way.y) < tooHigh) keys.insert(Key::J);
  if (!near || (side > 0) != facesRight) Go(view, side, keys);
  return keys;
}

const MobCharacter* CarefulFighter::ChoosePrey(const View& view) {
  constexpr float sight = 260, tooHigh = 75;
  // Give up an enemy after choosing it this many times (looks) without hurting it. Enemies high
  // above the hero rarely come down, so give them up sooner.
  constexpr int mostLooks = 400, fewLooks = 60;
  const Vector2 own = Player::Current()->Object().Position();
  const MobCharacter* prey = nullptr;
  for (const auto* foe : view.There().foes) {
    const Vector2 place = foe->Object().Position();
    if (std::abs(place.x - own.x) > sight) break;
    Patience& patience = tried[foe];
    const float health = foe->Stats().health.CurrentValue();
    if (health != std::exchange(patience.health, health)) patience.looks = 0;
    if (patience.looks >= (place.y - own.y > tooHigh ? fewLooks : mostLooks)) continue;
    // Prefer enemies that the hero can reach. Enemies behind bars or a wall come last.
    const bool isOpen = game::CanGo(own, place);
    if (!prey || isOpen) prey = foe;
    if (isOpen) break;
  }
  if (prey) ++tried[prey].looks;
  return prey;
}

// Collects the markers that warn of the enemies' attacks. The hero's own skills can show markers,
// too. So a marker that appears while the hero uses a skill counts as the hero's own, until the
// skill has ended.
void CarefulFighter::LookForMarks(const View& view) {
  auto& slots = Player::Current()->ActiveSkillsManager()->SkillSlots();
  bool casts = false;
  for (std::size_t i = 1; i < slots.size(); ++i) {
    auto* skill = dynamic_cast<const game::Skill*>(slots[i].Skill());
    casts |= skill && skill->InUse();
  }
  const auto& shown = view.There().marks;
  std::erase_if(foesMarks, [&](const game::ZoneMarker* each) {
    return std::ranges::find(shown, each) == shown.end();
  });
  marks.clear();
  for (const game::ZoneMarker* each : shown) {
    if (!casts) foesMarks.insert(each);
    if (!foesMarks.contains(each)) continue;
    marks.push_back(each->Object().GetInChildren<engine::SpriteRenderer>(true)->WorldBounds());
  }
}

bool CarefulFighter::Threatens(game::Skill& skill) {
  auto& threat = threats[&skill];
  if (!threat || !threat->IsOf(skill)) threat = std::make_unique<Threat>(skill);
  return threat->Lasts();
}

// Whether an enemy next to the hero is about to strike. Attacks that show a marker on the ground
// don't count here, because Dodge already leads the hero out of the markers.
bool CarefulFighter::IsInDanger(const View& view, float& awayFrom) {
  constexpr Vector2 ofWeapon{64, 50};
  const Vector2 own = Player::Current()->Object().Position();
  for (const auto* foe : view.There().foes) {
    const Vector2 way = foe->Object().Position() - own;
    if (std::abs(way.x) > ofWeapon.x) break;
    // After a while, attack this enemy in spite of the danger. In a crowd, some enemy is always
    // about to strike. A hero who always steps back would never attack.
    constexpr int growsBold = 100;
    if (tried[foe].looks > growsBold) continue;
    // Enemies that shoot don't count: the hero can attack them while they aim.
    const bool strikes = std::ranges::any_of(foe->Skills(), [this](game::Skill* skill) {
      return !dynamic_cast<const game::ShotSkill*>(skill) && Threatens(*skill);
    });
    const bool isMarked = std::ranges::any_of(marks, [&](const engine::Rect& mark) {
      return std::abs(mark.Center().x - foe->Object().Position().x) < mark.Width() / 2 + ofWeapon.x;
    });
    if (std::abs(way.y) > ofWeapon.y || !strikes || isMarked) continue;
    awayFrom = way.x;
    return true;
  }
  return false;
}

// Uses an attack skill that is ready. If none is ready, uses the basic attack. Skills may move the
// hero, so they are used only if maySlide is true.
void CarefulFighter::Strike(const Player& player, bool maySlide, std::set<Key>& keys) const {
  constexpr Key ofSlots[] = {Key::Digit5, Key::Digit1, Key::Digit2, Key::Digit3, Key::Digit4};
  auto& slots = player.ActiveSkillsManager()->SkillSlots();
  for (std::size_t i = 0; i < slots.size() && care != Care::Brute; ++i) {
    game::SkillUnavailabilityReason reason{};
    auto* skill = dynamic_cast<const game::AttackSkill*>(slots[i].Skill());
    if (skill && i != 1 && maySlide && skill->CanBeUsed(reason)) {
      keys.insert(ofSlots[i]);
      return;
    }
  }
  keys.insert(Key::Digit1);
}

// Whether the hero reacts to the present threat. A beginner reacts only to every third threat, on
// average. Chance decides that before each new threat.
bool CarefulFighter::Notices(bool isThreatened) {
  constexpr int aPause = 6;
  constexpr float everyThird = 100.f / 3;
  calmLooks = isThreatened ? 0 : calmLooks + 1;
  if (care == Care::Beginner && calmLooks == aPause) watchesOut = game::Chance(everyThird);
  return watchesOut;
}

// Adds the keys that lead the hero away from attacks. Returns false if the hero has time to attack.
bool CarefulFighter::Dodge(const View& view, std::set<Key>& keys) {
  const Player* player = Player::Current();
  const Vector2 own = player->Object().Position(), feet = player->GetButtomPosition();
  const bool facesRight = FacesRight(*player);
  for (const auto* flying : view.There().flying) {
    const Vector2 way = flying->Object().Position() - own;
    const bool comes = flying->InUse() && flying->Hit().Side() != player->Side() &&
                       way.x * flying->Body().Velocity().x < 0;
    if (comes && std::abs(way.x) < 70 && std::abs(way.y) < 25) keys.insert(Key::Space);
  }
  LookForMarks(view);
  if (IsIn(marks, own)) {
    const auto out = WayOut(view, marks, own, feet);
    if (out) {
      keys.insert(*out < 0 ? Key::Left : Key::Right);
      if (std::abs(*out) > step && (*out > 0) == facesRight) keys.insert(Key::Shift);
      return true;
    }
  }
  float foeSide = 0;
  if (IsInDanger(view, foeSide)) {
    const float away = foeSide > 0 ? -1.f : 1.f;
    if (--looksToEvade < 0) {
      // Step back if there is room behind the hero. Otherwise step past the enemy. In a corner,
      // without room on either side, stay and fight.
      constexpr int aMoment = 8;
      looksToEvade = aMoment;
      evadeSide = HasRoom(view, feet, away) ? away : HasRoom(view, feet, -away) ? -away : 0;
    }
    if (!IsSafe(view, feet, evadeSide)) evadeSide = 0;
    if (evadeSide != 0) {
      keys.insert(evadeSide < 0 ? Key::Left : Key::Right);
      if ((evadeSide > 0) == facesRight) keys.insert(Key::Shift);
      return true;
    }
  } else {
    looksToEvade = 0;
  }
  return false;
}

std::set<Key> CarefulFighter::Keys(const View& view) {
  constexpr float tooHigh = 45, canJump = 75;
  const Player* player = Player::Current();
  if (!player || player->Dead()) return {};
  const Vector2 own = player->Object().Position(), feet = player->GetButtomPosition();
  const bool facesRight = FacesRight(*player);
  const auto& health = player->Stats().health;
  std::set<Key> keys;
  auto* potions = player->Object().Get<game::PotionUser>();
  const bool takesCare = care == Care::Full || care == Care::Beginner;
  const bool isHurt = takesCare && health.CurrentValue() < health.MaxValue() * 0.45f;
  if (isHurt && potions && !potions->InCooldown() && potions->SelectedPotionAmount() > 0) {
    keys.insert(Key::Q);
  }
  // A jump over a pit (leapSide isn't 0) must be finished. No other jump may end in a pit.
  const bool flies = IsInAir(*player);
  if (!flies) {
    leapSide = 0;
    groundHeight = feet.y;
  }
  if (flies && leapSide != 0) {
    // Land here if flying on would end in another pit.
    constexpr float further = 45;
    const bool landsHere = player->Walk()->Velocity().y < 0 && !view.IsPit(feet) &&
                           view.IsPit(feet + Vector2{leapSide * further, 0});
    if (landsHere) return {};
    return {leapSide > 0 ? Key::Right : Key::Left};
  }
  for (float side : {-1.f, 1.f}) {
    // Measure the depth from the ground that the hero has left. Seen from the top of a jump, normal
    // ground would look as deep as a pit.
    const bool isPitThere = view.IsPit({feet.x + side * step, std::min(feet.y, groundHeight)});
    if (isPitThere && flies) return {side < 0 ? Key::Right : Key::Left};
  }

  if (takesCare) {
    std::set<Key> away = keys;
    const bool isBusy = Dodge(view, away);
    if (Notices(away != keys)) {
      if (isBusy) return away;
      keys = away;
    } else {
      marks.clear();
    }
  }
  const MobCharacter* prey = ChoosePrey(view);
  const Vector2 way = prey ? prey->Object().Position() - own : Vector2{goal - own.x, 0};
  const float side = way.x < 0 ? -1.f : 1.f;
  const bool near = prey && std::abs(way.x) < ReachOf(*player);
  const bool isLevel = std::abs(way.y) < tooHigh;
  // An enemy that stands almost where the hero stands is hit whichever way the hero faces.
  const bool facesIt = (side > 0) == facesRight || std::abs(way.x) < 12;
  if (near && isLevel && facesIt) {
    Strike(*player, IsSafe(view, feet, side), keys);
    return keys;
  }
  for (const auto* spikes : view.There().spikes) {
    const Vector2 to = spikes->Object().Position() - feet;
    if (to.x * side > 0 && std::abs(to.x) < 40 && std::abs(to.y) < 20) keys.insert(Key::Space);
  }
  if (near && !isLevel && way.y > 0 && way.y < canJump) keys.insert(Key::Space);
  // If the next step would lead into an area that an attack is about to hit (a marker), wait beside
  // this area.
  const bool isBarred = IsIn(marks, own + Vector2{side * step, 0}) && !IsIn(marks, own);
  if (!isBarred && (!near || !isLevel || !facesIt)) {
    Go(view, side, keys);
    if (keys.contains(Key::Space) && view.IsPit(feet + Vector2{side * step, 0})) leapSide = side;
  }
  return keys;
}

}  // namespace drive
