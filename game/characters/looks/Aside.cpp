#include <algorithm>
#include <array>
#include <vector>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/picture/SpriteRenderer.h"
#include "game/characters/actors/Character.h"
#include "game/characters/ai/EfficiencyChecker.h"
#include "game/characters/stats/StatName.h"
#include "game/skills/Skill.h"

namespace game {
namespace {

// Monsters that go for the same enemy would stand at the same spot and strike as one. Gives each a
// place of its own among them, so that one sees how many there are and who strikes next.
class Aside : public engine::Component {
 public:
  static void Describe(engine::Description<Aside>& d) { d.Needed("parts", &Aside::parts); }

 protected:
  void Wake() override {
    static std::size_t came = 0;
    place = &places[came++ % places.size()];
    for (const auto& part : parts) part->SetLocalPosition(part->LocalPosition() + place->step);
    for (auto* checker : Object().GetAllInChildren<EfficiencyChecker>(true)) {
      if (&checker->Skill().Object() == &checker->Object()) Stretch(checker->Object());
    }
    character = Object().Get<Character>();
    figure = parts.front()->Get<engine::SpriteRenderer>();
  }
  void Start() override {
    character->Stats().AddModifier(StatName::AttackSpeed, place->haste, ModifierType::Multiplier);
  }
  // Whoever strikes is seen before the others.
  void LateUpdate() override {
    if (figure) figure->SetSortingOrder(character->Casting() ? 1 : 0);
  }

 private:
  struct Place {
    engine::Vector2 step;  // of its picture
    float reach;           // how much farther than others of its kind it strikes, in units
    float haste;           // per cent
  };
  static constexpr std::array<Place, 3> places{
      {{{-6, 0}, 9, -10}, {{6, 2}, -9, 10}, {{0, -2}, 0, 0}}};

  // What sees whether somebody is in reach, together with what strikes there.
  void Stretch(engine::SceneObject& reach) const {
    constexpr float longest = 70;  // who shoots spreads over more
    const auto* seen = reach.Get<engine::BoxCollider>();
    if (!seen) return;
    const float factor = 1 + place->reach / std::min(seen->Size().x, longest);
    reach.SetLocalScale(reach.LocalScale() * engine::Vector2{factor, 1});
  }

  std::vector<engine::Ref<engine::SceneObject>> parts;  // the figure first
  engine::Ref<Character> character;
  engine::Ref<engine::SpriteRenderer> figure;
  const Place* place = nullptr;
};
ENGINE_CLASS(Aside);

}  // namespace
}  // namespace game
