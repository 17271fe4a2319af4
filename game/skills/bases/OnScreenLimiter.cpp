#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/GroundWalk.h"
#include "game/skills/bases/ShotSkill.h"
#include "game/skills/bases/SkillLimiter.h"

namespace game {
namespace {

// True while the character is in the air. A monster must not begin an attack there: it would move
// on while it announces the attack, and then strike elsewhere than the player expects.
bool JumpsOrFalls(const Character& character) {
  const auto* walk = dynamic_cast<const GroundWalk*>(character.Walk());
  const auto* body = character.Object().Get<engine::Body>();
  return walk && !walk->InWater() && body->GravityScale() != 0 && !body->IsOnGround();
}

// Lets a monster begin an attack only where the player can see it coming: the monster must be
// inside the camera's view, and must neither jump nor fall. A shot is cancelled if the monster is
// out of view before it shoots. Other attacks go on, because their markers can be seen.
class OnScreenLimiter : public engine::Component, public ISkillLimiter {
 public:
  bool Limit(const Skill&, const Character& owner) const override {
    return JumpsOrFalls(owner) || !IsInPicture(owner, 0);
  }

  static void Describe(engine::Description<OnScreenLimiter>&) {}

 protected:
  void Awake() override {
    skill = Object().Get<ShotSkill>();
    if (!skill) return;
    skill->CastEvent.Add(this, &OnScreenLimiter::OnCast);
    skill->ActionEvent.Add(this, &OnScreenLimiter::OnAction);
  }
  void Update() override {
    constexpr float halfAFigure = 12;
    if (!windsUp || IsInPicture(skill->Owner(), halfAFigure)) return;
    windsUp = false;
    skill->TryInterrupt();
  }

 private:
  static bool IsInPicture(const Character& owner, float beyond) {
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera) return true;
    const engine::Vector2 edge{beyond, beyond};
    const engine::Rect view = camera->View();
    return engine::Rect{view.min - edge, view.max + edge}.Contains(owner.Object().Position());
  }

  void OnCast(bool begins) { windsUp = begins; }
  void OnAction(bool) { windsUp = false; }

  engine::Ref<ShotSkill> skill;
  bool windsUp = false;
};
ENGINE_CLASS(OnScreenLimiter);

}  // namespace
}  // namespace game
