#pragma once

#include <optional>
#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/foundation/Timer.h"
#include "game/loot/GroundLoot.h"

namespace engine {
class Body;
class ClipPlayer;
class SpriteClip;
}  // namespace engine

namespace game {

class Player;
enum class CurrencyType : int;

// How heaps of money look: the larger, the more there is to see.
class CurrencyAnimations : public engine::Asset {
 public:
  struct Heap {
    CurrencyType currency{};
    int amount = 1;  // from so much on
    engine::Ref<engine::SpriteClip> clip;
    float scale = 1;

    static void Describe(engine::Description<Heap>& d);
  };

  // Null for a currency that never lies about.
  const Heap* GetAnimation(CurrencyType currency, int amount) const;

  static void Describe(engine::Description<CurrencyAnimations>& d);

 private:
  // Of each currency the smallest first.
  std::vector<Heap> heaps;
};

// A heap of gold or crystals. Flies out, comes to rest on the ground, and after a second goes to
// whoever touches it.
class CurrencyWorld : public engine::Component {
 public:
  void Initialize(CurrencyType currency, int newAmount, engine::Vector2 position);
  void PickUp(Player& player);

  static void Describe(engine::Description<CurrencyWorld>& d);

 protected:
  void Update() override;
  void OnDisable() override;

 private:
  // What the player touches; tells PickUp.
  engine::Ref<engine::SceneObject> touchable;
  engine::Ref<engine::Body> rigidbody;
  engine::Ref<engine::ClipPlayer> animator;
  engine::Ref<CurrencyAnimations> animations;
  engine::Ref<engine::Template> pickUpEffectTemplate;
  CurrencyType currencyType{};
  int amount = 1;
  std::optional<GroundLoot> lying;
  Timer touchableEnableTimer;
  Timer disableTimer;
};

}  // namespace game
