#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/ai/EfficiencyChecker.h"
#include "game/characters/looks/HitStop.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/stats/StatName.h"
#include "game/skills/SkillCaster.h"
#include "game/skills/bases/AttackSkill.h"

namespace game {
namespace {

// Keeps monsters that attack the same enemy apart. Otherwise they would all stand at the same
// position and attack at the same moment. Players should see how many there are, and which one
// attacks next.
//
// Each monster gets a slightly different attack range and attack speed. Monsters in a crowd are
// drawn side by side, and attack one after the other.
class CrowdSpacing : public engine::Component {
 public:
  static void Describe(engine::Description<CrowdSpacing>& d) {
    d.Needed("figure", &CrowdSpacing::figure)
        .Needed("bars", &CrowdSpacing::bars)
        .Field("room", &CrowdSpacing::room);
  }

 protected:
  void Awake() override {
    static std::size_t came = 0;
    variation = &variations[came++ % variations.size()];
    for (auto* checker : Object().GetAllInChildren<EfficiencyChecker>(true)) {
      if (&checker->Skill().Object() == &checker->Object()) ChangeReach(checker->Object());
    }
    character = &RequireComponent<Character>(*this);
    character->SkillCaster().CastBeganEvent.Add(this, &CrowdSpacing::OnCastBegan);
  }
  void Start() override {
    character->Stats().AddModifier(StatName::AttackSpeed, variation->haste,
                                   ModifierType::Multiplier);
  }
  void OnEnable() override { all.emplace_back(this); }
  void OnDisable() override {
    std::erase_if(all, [this](const auto& each) { return !each || each.Get() == this; });
  }
  void LateUpdate() override {
    constexpr float pace = 40;  // world units per second
    const float most = pace * Time().Delta();
    offset += std::clamp(AllowedOffset() - offset, -most, most);
    // Compute the local offset anew each frame: the monster may have turned around, which mirrors
    // its local coordinates.
    const engine::Vector2 step{offset / Object().WorldTransform().x.x - localOffset, 0};
    if (step.x == 0) return;
    localOffset += step.x;
    figure->Shift(step);
    bars->SetLocalPosition(bars->LocalPosition() + step);
  }

 private:
  struct Variation {
    // Added to the attack range, in world units. Never above 0: with a longer range, the monster
    // could hit a hero who stands still and can't reach the monster.
    float reach;
    float haste;  // percent added to the attack speed
  };
  static constexpr std::array<Variation, 3> variations{{{0, -15}, {-9, 5}, {-5, -5}}};
  static inline std::vector<engine::Ref<CrowdSpacing>> all;

  // Changes the range of an attack: scales the trigger by which the AI notices enemies, together
  // with the area that the attack hits.
  void ChangeReach(engine::SceneObject& reach) const {
    // Ranges up to this length change by exactly variation->reach. Longer ranges change by more, so
    // that ranged attackers are spread over a larger distance.
    constexpr float longest = 70;
    const auto* seen = reach.Get<engine::BoxCollider>();
    if (!seen) return;
    const float factor = 1 + variation->reach / std::min(seen->Size().x, longest);
    reach.SetLocalScale(reach.LocalScale() * engine::Vector2{factor, 1});
  }

  template <class Call>
  void ForOthersWithin(engine::Vector2 distance, Call call) const {
    const engine::Vector2 here = Object().Position();
    // Whether the other monster comes before this one in `all`. This decides between two monsters
    // at exactly the same position: the later one in the list moves to the right.
    bool isBefore = true;
    for (const auto& each : all) {
      if (each.Get() == this) isBefore = false;
      if (!each || each.Get() == this || each->character->Dead()) continue;
      const engine::Vector2 way = each->Object().Position() - here;
      if (std::abs(way.x) < distance.x && std::abs(way.y) < distance.y) call(*each, way, isBefore);
    }
  }

  // Returns how far to draw the monster to the side, away from the monsters around it. The distance
  // is limited, because only the sprite moves, not the body.
  float OffsetOutOfCrowd() const {
    const engine::Vector2 heap{room * 3.5f, 34};
    const float farthest = room * 1.9f;
    if (character->Dead()) return offset;
    float side = 0;
    float crowd = 0;
    ForOthersWithin(heap, [&](const CrowdSpacing&, engine::Vector2 way, bool isBefore) {
      const float closeness = 1 - std::abs(way.x) / heap.x;
      const bool isLeft = way.x == 0 ? isBefore : way.x < 0;
      side += isLeft ? closeness : -closeness;
      crowd += closeness;
    });
    return side * std::min(room, farthest / std::max(crowd, 1.0f));
  }

  // Returns OffsetOutOfCrowd, but 0 if the sprite would end up in a wall or beyond an edge. In that
  // case only the other monsters make room.
  float AllowedOffset() const {
    constexpr float lowestStep = 40;
    const float way = OffsetOutOfCrowd();
    if (way == 0) return 0;
    const engine::Vector2 there = Object().Position() + engine::Vector2{way, 0};
    const auto* body = Object().Get<engine::Body>();
    const bool stands = body && body->IsOnGround();
    const bool isOff = stands && !GamePhysics::GroundBelow(there, lowestStep);
    return isOff || GamePhysics::IsInsideDefault(there) ? 0 : way;
  }

  // Delays the attack if it would hit at the same time as the attack of another monster nearby: the
  // monster raises its weapon for longer.
  void OnCastBegan(Skill& skill) {
    constexpr engine::Vector2 onTheScreen{150, 90};
    constexpr double apart = 0.22;   // seconds between two attacks
    constexpr double longest = 1.8;  // longest duration of a cast, as a multiple of the usual one
    Slow(0);
    if (!skill.BlockOtherSkills() || !dynamic_cast<AttackSkill*>(&skill)) return;
    const double now = Time().Time();
    const double usual = skill.CastDuration();
    std::vector<double> taken;
    ForOthersWithin(onTheScreen, [&](const CrowdSpacing& other, engine::Vector2, bool) {
      if (other.strikesAt > now) taken.push_back(other.strikesAt);
    });
    std::ranges::sort(taken);
    strikesAt = now + usual;
    for (double other : taken) {
      if (std::abs(other - strikesAt) < apart) strikesAt = other + apart;
    }
    if (strikesAt == now + usual) return;
    strikesAt = std::min(strikesAt, now + usual * longest);
    // No cast is shorter than a minimum duration, however fast the monster is. Ignore the minimum
    // here, and calculate with the duration that the attack speed alone would give. Otherwise a
    // very fast monster wouldn't be slowed down enough.
    const double unheld = skill.BaseCastDuration() * 100 / character->Stats().attackSpeed.Value();
    Slow(static_cast<float>(100 - 100 * unheld / (strikesAt - now)));
  }
  void Slow(float percent) {
    auto& stats = character->Stats();
    if (slower != 0) stats.RemoveModifier(StatName::AttackSpeed, -slower, ModifierType::Multiplier);
    slower = percent;
    if (slower != 0) stats.AddModifier(StatName::AttackSpeed, -slower, ModifierType::Multiplier);
  }

  engine::Ref<HitStop> figure;
  engine::Ref<engine::SceneObject> bars;
  // If two monsters are at the same position, one is drawn this far to the left and the other this
  // far to the right, in world units.
  float room = 7;
  engine::Ref<Character> character;
  const Variation* variation = nullptr;
  float offset = 0;       // how far the sprite is moved to the right, in world units
  float localOffset = 0;  // `offset` in local coordinates
  float slower = 0;
  double strikesAt = 0;
};
ENGINE_CLASS(CrowdSpacing);

}  // namespace
}  // namespace game
