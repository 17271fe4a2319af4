/*
 * Turns held keys into movement and skill casts, polling the input instead of waiting for events.
 * KeyMoveInput answers whenever its direction is asked for, while SkillKeys checks its keys on
 * each update.
 */
#include "game/devtools/Sparring.h"

#include "engine/content/Describe.h"
#include "engine/device/Input.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/characters/actors/Character.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/skills/SkillCaster.h"

namespace game {

ENGINE_CLASS(KeyMoveInput);
ENGINE_CLASS(SkillKeys);

engine::Vector2 KeyMoveInput::GetInput() {
  auto& input = World().Get<engine::Input>();
  auto held = [&input](engine::Key key) { return input.IsHeld(key) ? 1.0f : 0.0f; };
  float up = input.IsHeld(engine::Key::Space) ? 1 : held(engine::Key::Up);
  // Left and right held together cancel out: 1 - 1 = 0.
  return {held(engine::Key::Right) - held(engine::Key::Left), up};
}

void SkillKeys::Describe(engine::Description<SkillKeys>& d) { d.Field("keys", &SkillKeys::keys); }

void SkillKeys::Start() {
  if (auto* camera = Object().Scene().FindFirst<Camera2DFollow>()) camera->Initialize(Object());
}

void SkillKeys::Update() {
  auto& character = RequireComponent<Character>(*this);
  auto skills = character.Skills();
  // Keys and skills are paired by index, and the shorter list ends the loop, so surplus keys do
  // nothing. A held key tries its skill again on each update.
  for (std::size_t i = 0; i < keys.size() && i < skills.size(); ++i) {
    if (World().Get<engine::Input>().IsHeld(keys[i])) character.SkillCaster().TryCast(*skills[i]);
  }
}

}  // namespace game
