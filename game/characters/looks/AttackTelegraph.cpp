#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/looks/FigureOutline.h"
#include "game/core/GlobalEvents.h"
#include "game/skills/SkillCaster.h"
#include "game/skills/bases/AttackSkill.h"

namespace game {
namespace {

// Shows which monster in a crowd attacks next. An outline around the monster grows until the attack
// hits. The monster is also drawn in front of others that attack later or not at all.
class AttackTelegraph : public FigureOutline {
 public:
  static void Describe(engine::Description<AttackTelegraph>& d) { d.Base<FigureOutline>(); }

 protected:
  void Awake() override {
    FigureOutline::Awake();
    order = Figure().SortingOrder();
    character = &RequireInParents<Character>(*this);
    character->SkillCaster().CastBeganEvent.Add(this, &AttackTelegraph::OnCastBegan);
  }
  void LateUpdate() override {
    if (attack && (!attack->InUse() || attack->Interrupted())) OnAction(false);
    if (attack) passed += Time().Delta() / attack->CastDuration();
    const int forward = attack ? 1 + static_cast<int>(Share() * (ordersForward - 1)) : 0;
    Figure().SetSortingOrder(order + 2 * forward);
    FigureOutline::LateUpdate();
    if (attack) GlobalEvents::CallThreat(Figure().WorldBounds());
  }
  void Paint(engine::DrawList& list) const override {
    if (attack) PaintRim(list, Share());
  }

 private:
  // Sorting orders by which an attacking monster is drawn in front of the idle ones, still behind
  // the hero.
  static constexpr int ordersForward = 4;
  static constexpr float shortest = 0.3f;  // seconds; a faster attack leaves no time for a warning

  float Share() const { return std::min(passed, 1.0f); }

  void OnCastBegan(Skill& skill) {
    if (!skill.BlockOtherSkills() || skill.CastDuration() < shortest) return;
    if (attack) attack->ActionEvent.Remove(this, &AttackTelegraph::OnAction);
    attack = dynamic_cast<AttackSkill*>(&skill);
    if (attack) attack->ActionEvent.Add(this, &AttackTelegraph::OnAction);
    passed = 0;
  }
  // The telegraph lasts until the end of the action, because a leap or a charge can hit until then.
  void OnAction(bool begins) {
    if (begins || !attack) return;
    attack->ActionEvent.Remove(this, &AttackTelegraph::OnAction);
    attack = nullptr;
  }

  engine::Ref<Character> character;
  engine::Ref<Skill> attack;
  int order = 0;
  float passed = 0;  // how much of the cast duration has passed, from 0 to 1
};
ENGINE_CLASS(AttackTelegraph);

}  // namespace
}  // namespace game
