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

constexpr float step = 24;  // looks so far ahead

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

// Whether who dashes or lunges that way stays on the ground.
bool IsSafe(const View& view, Vector2 feet, float side) {
  for (float far = step; far <= 6 * step; far += step) {
    if (view.IsPit(feet + Vector2{side * far, 0})) return false;
  }
  return true;
}

bool HasRoom(const View& view, Vector2 feet, float side) {
  return IsSafe(view, feet, side) && !view.IsWall(feet, side, 4 * step);
}

// How far the character's simplest skill reaches.
float ReachOf(const Player& player) {
  const bool shoots = player.Class() == game::Class::Archer || player.Class() == game::Class::Mage;
  return shoots ? 140 : 30;
}

bool IsIn(const std::vector<engine::Rect>& marks, Vector2 place) {
  return std::ranges::any_of(marks, [=](const engine::Rect& each) { return each.Contains(place); });
}

// The nearest place beside all marks that one can walk to.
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
  if (begins) hasFallen = false;
}

void Threat::OnAction(bool begins) { hasFallen = !begins; }

bool Threat::Lasts() const { return skill->InUse() && !hasFallen; }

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
  // Who jumps over a pit goes through with it, whatever flies past.
  const bool facesRight = FacesRight(*player);
  if (IsInAir(*player) || view.IsPit(player->GetButtomPosition())) {
    return {facesRight ? Key::Right : Key::Left};
  }
  // Where nobody is to be seen, further on there may be somebody.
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
  constexpr int mostLooks = 400, fewLooks = 60;  // those who don't come down soon never do
  const Vector2 own = Player::Current()->Object().Position();
  const MobCharacter* prey = nullptr;
  for (const auto* foe : view.There().foes) {
    const Vector2 place = foe->Object().Position();
    if (std::abs(place.x - own.x) > sight) break;
    Patience& patience = tried[foe];
    const float health = foe->Stats().health.CurrentValue();
    if (health != std::exchange(patience.health, health)) patience.looks = 0;
    if (patience.looks >= (place.y - own.y > tooHigh ? fewLooks : mostLooks)) continue;
    // Who stands behind bars or a wall waits until nobody else is there.
    const bool isOpen = game::CanGo(own, place);
    if (!prey || isOpen) prey = foe;
    if (isOpen) break;
  }
  if (prey) ++tried[prey].looks;
  return prey;
}

// Some skills of heroes make marks, too: those that come while he casts one are taken for his own,
// until he has done with it.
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

// A weapon that is raised beside it. Where that will strike may be marked: then the rest is safe.
bool CarefulFighter::IsInDanger(const View& view, float& awayFrom) {
  constexpr Vector2 ofWeapon{64, 50};
  const Vector2 own = Player::Current()->Object().Position();
  for (const auto* foe : view.There().foes) {
    const Vector2 way = foe->Object().Position() - own;
    if (std::abs(way.x) > ofWeapon.x) break;
    // Who only ever waits for an opening finds none in a crowd.
    constexpr int growsBold = 100;
    if (tried[foe].looks > growsBold) continue;
    // Who shoots can be struck meanwhile.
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

// Whatever is ready, the simplest skill at the least.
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

// Whether he heeds what threatens him now, which he decides once for each blow.
bool CarefulFighter::Notices(bool isThreatened) {
  constexpr int aPause = 6;
  constexpr float everyThird = 100.f / 3;
  calmLooks = isThreatened ? 0 : calmLooks + 1;
  if (care == Care::Beginner && calmLooks == aPause) watchesOut = game::Chance(everyThird);
  return watchesOut;
}

// Away from what is about to strike. False when there is time for something else.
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
    if (--looksToStick < 0) {
      // Back, or through it to its back, or striking back in a corner.
      constexpr int aMoment = 8;
      looksToStick = aMoment;
      flight = HasRoom(view, feet, away) ? away : HasRoom(view, feet, -away) ? -away : 0;
    }
    if (!IsSafe(view, feet, flight)) flight = 0;
    if (flight != 0) {
      keys.insert(flight < 0 ? Key::Left : Key::Right);
      if ((flight > 0) == facesRight) keys.insert(Key::Shift);
      return true;
    }
  } else {
    looksToStick = 0;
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
  // A leap over a pit is brought to its end. Any other one mustn't end in a pit.
  const bool flies = IsInAir(*player);
  if (!flies) {
    leap = 0;
    ground = feet.y;
  }
  if (flies && leap != 0) {
    // Not into the next one.
    constexpr float further = 45;
    const bool landsHere = player->Walk()->Velocity().y < 0 && !view.IsPit(feet) &&
                           view.IsPit(feet + Vector2{leap * further, 0});
    if (landsHere) return {};
    return {leap > 0 ? Key::Right : Key::Left};
  }
  for (float side : {-1.f, 1.f}) {
    // Seen from the top of a jump, the ground below boards lies as deep as one.
    const bool isPitThere = view.IsPit({feet.x + side * step, std::min(feet.y, ground)});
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
  // Who stands in one's own place is hit either way.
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
  // Not into a mark: it waits beside it.
  const bool isBarred = IsIn(marks, own + Vector2{side * step, 0}) && !IsIn(marks, own);
  if (!isBarred && (!near || !isLevel || !facesIt)) {
    Go(view, side, keys);
    if (keys.contains(Key::Space) && view.IsPit(feet + Vector2{side * step, 0})) leap = side;
  }
  return keys;
}

}  // namespace drive
