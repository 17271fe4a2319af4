#pragma once

#include <string>
#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/picture/particles/ParticleSystem.h"

namespace engine {
class Animator;
}

namespace game {

class Character;
struct HitResult;

// Gives blows their weight: both figures halt for a moment, the one that is hit is thrown back, and
// sparks fly away from the attacker. The larger the share of the health that a blow takes, the more
// of it. Only the pictures move and halt. It sits on the figure, below the character.
class Recoil : public engine::Component {
 public:
  static void Describe(engine::Description<Recoil>& d);

  // Holds the picture that is shown.
  void Halt(float seconds);

 protected:
  void Wake() override;
  void LateUpdate() override;
  void OnDisable() override;

 private:
  void OnDamageTaken(const HitResult& hit);
  void ShowSparks(const HitResult& hit, float weight, float away) const;

  // Each for the lightest and the heaviest blow.
  engine::Vector2 distance{3, 10};          // units
  engine::Vector2 duration{0.14f, 0.26f};   // seconds until it is back
  engine::Vector2 halt{0.03f, 0.1f};        // seconds
  float heavy = 0.2f;                       // the share of the health that makes a blow heaviest
  engine::TemplateOf<engine::ParticleSystem> lightSparks;
  engine::TemplateOf<engine::ParticleSystem> heavySparks;
  std::string hurt = "Hurt";                           // what it plays, of its animator's states
  std::vector<std::string> interrupts{"Idle", "Run"};  // the states that this may end

  engine::Ref<engine::Animator> animator;
  engine::Ref<Character> character;
  engine::Vector2 home;
  float side = 1;  // as the parent sees it
  float thrown = 0;
  float lasts = 1;
  float secondsLeft = 0;
  float haltLeft = 0;
};

}  // namespace game
