#include "game/devtools/Sparring.h"

#include "engine/content/Describe.h"
#include "engine/device/Input.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/Camera.h"
#include "engine/time/World.h"
#include "game/characters/actors/PetCharacter.h"
#include "game/characters/ai/EnemyAttackManager.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/presentation/scenery/Background.h"
#include "game/skills/SkillCaster.h"

namespace game {

ENGINE_CLASS(SparringFighter);
ENGINE_CLASS(SparringGround);
ENGINE_CLASS(KeyMoveInput);
ENGINE_CLASS(SkillKeys);

void SparringFighter::Describe(engine::Description<SparringFighter>& d) {
  d.Base<Character>()
      .Field("numbers", &SparringFighter::numbers)
      .Field("keys", &SparringFighter::keys)
      .Field("pet", &SparringFighter::pet);
}

std::vector<Skill*> SparringFighter::Skills() const {
  return Object().GetAllInChildren<Skill>(true);
}

void SparringFighter::Wake() {
  Character::Wake();
  Stats().AddModifiers(numbers);
  if (auto* mind = Object().GetInChildren<EnemyAttackManager>(true)) return mind->Initialize(*this);
  for (Skill* skill : Skills()) skill->Initialize(*this);
}

void SparringFighter::Start() {
  auto* camera = Object().Scene().FindFirst<Camera2DFollow>();
  if (camera && !keys.empty()) camera->Initialize(Object());
  if (pet) pet.CreateAt(Object().Position()).Initialize(*this, numbers);
}

void SparringFighter::Update() {
  Character::Update();
  auto skills = Skills();
  for (std::size_t i = 0; i < keys.size() && i < skills.size(); ++i) {
    if (World().Get<engine::Input>().IsHeld(keys[i])) SkillCaster().TryCast(*skills[i]);
  }
}

void SparringGround::Describe(engine::Description<SparringGround>& d) {
  d.Field("backdrop", &SparringGround::backdrop);
}

void SparringGround::Start() { backdrop.Create().Initialize(engine::Camera::Main()->Object()); }

engine::Vector2 KeyMoveInput::GetInput() {
  auto& input = World().Get<engine::Input>();
  auto held = [&input](engine::Key key) { return input.IsHeld(key) ? 1.0f : 0.0f; };
  float up = input.IsHeld(engine::Key::Space) ? 1 : held(engine::Key::Up);
  return {held(engine::Key::Right) - held(engine::Key::Left), up};
}

void SkillKeys::Describe(engine::Description<SkillKeys>& d) { d.Field("keys", &SkillKeys::keys); }

void SkillKeys::Start() {
  if (auto* camera = Object().Scene().FindFirst<Camera2DFollow>()) camera->Initialize(Object());
}

void SkillKeys::Update() {
  auto& character = *Object().Get<Character>();
  auto skills = character.Skills();
  for (std::size_t i = 0; i < keys.size() && i < skills.size(); ++i) {
    if (World().Get<engine::Input>().IsHeld(keys[i])) character.SkillCaster().TryCast(*skills[i]);
  }
}

}  // namespace game
