#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/PaintSprite.h"
#include "engine/picture/Sprite.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/skills/SkillCaster.h"
#include "game/skills/bases/AttackSkill.h"

namespace game {
namespace {

// Shows in a heap who strikes next: a rim around the figure, which grows until the blow, and a
// place before all who strike later or not at all. It sits on the figure.
class WindUp : public engine::Renderer {
 public:
  static void Describe(engine::Description<WindUp>& d) {
    d.Base<Renderer>().Field("color", &WindUp::color).Field("width", &WindUp::width);
  }

  engine::Rect WorldBounds() const override {
    engine::Rect bounds = figure ? figure->WorldBounds() : engine::Rect{};
    const engine::Vector2 rim{width.y, width.y};
    return {bounds.min - rim, bounds.max + rim};
  }

 protected:
  void Wake() override {
    figure = Object().Get<engine::SpriteRenderer>();
    order = figure->SortingOrder();
    character = Object().GetInParents<Character>();
    character->SkillCaster().CastBeganEvent.Add(this, &WindUp::OnCastBegan);
  }
  void LateUpdate() override {
    if (strike && (!strike->InUse() || strike->Interrupted())) OnAction(false);
    if (strike) passed += Time().Delta() / strike->CastDuration();
    const int place = strike ? 1 + static_cast<int>(Share() * (places - 1)) : 0;
    figure->SetSortingOrder(order + 2 * place);
    SetSortingOrder(figure->SortingOrder() - 1);
    if (SortingLayer() != figure->SortingLayer()) SetSortingLayer(figure->SortingLayer());
  }
  void Paint(engine::DrawList& list) const override {
    if (!strike || !figure->Sprite()) return;
    constexpr int copies = 8;
    const float share = Share();
    const float away = std::lerp(width.x, width.y, share);
    const engine::Color shown = color.WithAlpha(std::lerp(0.6f, 1.0f, share) * figure->color.a);
    for (int i = 0; i < copies; ++i) {
      const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / copies;
      engine::Placement place = DrawnPlacement();
      place.origin += engine::Vector2{std::cos(angle), std::sin(angle)} * away;
      engine::PaintSprite(list, figure->Sprite(), figure->fit, figure->LocalBounds(), place, shown,
                          Material());
    }
  }

 private:
  // Between the hero and those who only stand there.
  static constexpr int places = 4;
  static constexpr float shortest = 0.3f;  // seconds: what comes faster is no warning

  float Share() const { return std::min(passed, 1.0f); }

  void OnCastBegan(Skill& skill) {
    if (!skill.BlockOtherSkills() || skill.CastDuration() < shortest) return;
    if (strike) strike->ActionEvent.Remove(this, &WindUp::OnAction);
    strike = dynamic_cast<AttackSkill*>(&skill);
    if (strike) strike->ActionEvent.Add(this, &WindUp::OnAction);
    passed = 0;
  }
  // A leap or a charge is a threat until it is over.
  void OnAction(bool begins) {
    if (begins || !strike) return;
    strike->ActionEvent.Remove(this, &WindUp::OnAction);
    strike = nullptr;
  }

  engine::Color color{1, 0.78f, 0.23f};
  engine::Vector2 width{0.8f, 1.3f};  // units, at the beginning and at the blow

  engine::Ref<engine::SpriteRenderer> figure;
  engine::Ref<Character> character;
  engine::Ref<Skill> strike;
  int order = 0;
  float passed = 0;  // of the wind-up, from 0 to 1
};
ENGINE_CLASS(WindUp);

}  // namespace
}  // namespace game
