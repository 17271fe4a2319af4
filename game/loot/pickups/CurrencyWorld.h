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

// The animations of money on the ground. Larger amounts look like larger heaps.
class CurrencyAnimations : public engine::Asset {
 public:
  struct Heap {
    CurrencyType currency{};
    int amount = 1;  // the smallest amount that is shown as this heap
    engine::Ref<engine::SpriteClip> clip;
    float scale = 1;

    static void Describe(engine::Description<Heap>& d);
  };

  // Null if there is no animation for this currency.
  const Heap* GetAnimation(CurrencyType currency, int amount) const;

  static void Describe(engine::Description<CurrencyAnimations>& d);

 private:
  // The heaps of each currency must be sorted by their amounts, the smallest first.
  std::vector<Heap> heaps;
};

// Money on the ground: gold or crystals. It flies out and falls to the ground. After a second, the
// hero can pick it up by touching it.
class CurrencyWorld : public engine::Component {
 public:
  void Initialize(CurrencyType currency, int newAmount, engine::Vector2 position);
  void PickUp(Player& player);

  static void Describe(engine::Description<CurrencyWorld>& d);

 protected:
  void Update() override;
  void OnDisable() override;

 private:
  // While this object is active, the hero can touch it and thereby call PickUp.
  engine::Ref<engine::SceneObject> touchable;
  engine::Ref<engine::Body> rigidbody;
  engine::Ref<engine::ClipPlayer> animator;
  engine::Ref<CurrencyAnimations> animations;
  engine::Ref<engine::Template> pickUpEffectTemplate;
  CurrencyType currencyType{};
  int amount = 1;
  std::optional<GroundLoot> groundLoot;
  Timer touchableEnableTimer;
  Timer disableTimer;
};

}  // namespace game
