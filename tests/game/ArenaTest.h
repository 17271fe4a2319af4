// The base class for tests with characters that have bodies and move on plain ground.
#pragma once

#include <fstream>

#include "engine/content/Assets.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsLayers.h"
#include "engine/physics/PhysicsMaterial.h"
#include "game/characters/actors/Damageable.h"
#include "game/characters/movement/GroundWalk.h"
#include "game/characters/movement/MoveInput.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/stats/StatName.h"
#include "tests/Templates.h"
#include "tests/game/FightTest.h"

namespace game {

// Input that a test controls: the character goes in the direction of "input".
class TestInput : public MoveInput {
 public:
  engine::Vector2 input;
  engine::Vector2 GetInput() override { return input; }
};

class ArenaTest : public FightTest {
 protected:
  static constexpr const char* arrowText = R"({'name': 'arrow', 'layer': 10, 'components': {
      'BoxCollider': {'size': [8, 2], 'trigger': true},
      'Body': {'kind': 'Kinematic', 'gravityScale': 30, 'fixedRotation': false},
      'OverlapBoxTrigger': {'size': [400, 400]},
      'Projectile': {'collider': '.', 'body': '.'}}})";

  ArenaTest() {
    physics.SetLayers(*assets.Get<engine::PhysicsLayers>("physics/layers"));
    zero.friction = 0;
    sticky.friction = 2;
    files.Zero = &zero;
    files.Sticky = &sticky;
  }

  // Adds a content file (JSON), for code that looks the file up by its key. Single quotes in the
  // text are replaced by double quotes.
  void AddContent(const std::string& key, std::string text) {
    std::ranges::replace(text, '\'', '"');
    std::filesystem::path file = folder.path / "content" / (key + ".json");
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << text;
  }
  engine::Template& MakeTemplate(std::string text) {
    std::ranges::replace(text, '\'', '"');
    templates.emplace_back(new engine::Template(engine::MakeTemplate(text)));
    return *templates.back();
  }

  // Creates a character with a body. "fields" are the JSON fields of the character component.
  // "children" are further child objects (JSON), such as skills.
  Character& MakeBody(engine::Vector2 position, const std::string& characterClass,
                      const std::string& fields, const std::string& children = "") {
    engine::Template& fighter = MakeTemplate(R"({
      'name': 'fighter', 'layer': 8,
      'components': {
        ')" + characterClass + R"(': {)" + fields +
                                             R"(},
        'Damageable': {},
        'CapsuleCollider': {'size': [16, 40]},
        'Body': {'gravityScale': 30, 'drag': 1, 'walks': true, 'canSleep': false},
        'Waterable': {}, 'AutomaticGroundChecker': {},
        'GroundWalk': {}},
      'children': [)" + children + "]}");
    return *fighter.CreateAt(position).Get<Character>();
  }

  // Creates a character with health, mana, damage and all other stats that a fight needs.
  Character& MakeFighter(engine::Vector2 position, Side side = Side::Ruvira,
                         const std::string& children = "",
                         const std::string& characterClass = "Character") {
    auto& character = MakeBody(position, characterClass,
                               "'side': " + std::to_string(static_cast<int>(side)), children);
    auto& input = character.Object().Add<TestInput>();
    character.Walk()->SetMoveInput(&input);
    Stats& stats = character.Stats();
    for (StatName name : {StatName::MovementSpeed, StatName::AttackSpeed, StatName::Mana,
                          StatName::Energy, StatName::MinDamage, StatName::MaxDamage}) {
      stats.AddModifier(name, 100, ModifierType::Flat);
    }
    stats.AddModifier(StatName::Health, 1000, ModifierType::Flat);
    return character;
  }
  static engine::Vector2& InputOf(Character& character) {
    return character.Object().Get<TestInput>()->input;
  }
  static float LostHealth(const Character& character) {
    return character.Stats().health.MaxValue() - character.Stats().health.CurrentValue();
  }

  engine::BoxCollider& MakeGround(engine::Vector2 center, engine::Vector2 size) {
    auto& object = world.scene.Create("ground");
    object.SetPosition(center);
    return object.Add<engine::BoxCollider>([&](auto& box) { box.SetSize(size); });
  }

  engine::Physics& physics = world.Add<engine::Physics>();
  engine::Assets& assets = world.Add<engine::Assets>(
      std::vector{std::filesystem::path(SOURCE_FOLDER) / "content", folder.path / "content"});
  engine::PhysicsMaterial zero;
  engine::PhysicsMaterial sticky;
  std::vector<std::unique_ptr<engine::Template>> templates;
};

}  // namespace game
