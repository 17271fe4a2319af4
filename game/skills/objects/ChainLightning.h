#pragma once

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/time/Routine.h"
#include "game/characters/damage/IExplosion.h"

namespace engine {
class Body;
}

namespace game {

class OverlapTrigger;
class Stretcher;

// One bolt of a chain: strikes the nearest enemy around it whom the chain hasn't struck, and sends
// the next bolt from there.
class ChainLightning : public engine::Component {
 public:
  struct Chain {
    engine::TemplateOf<ChainLightning> bolt;
    HitData hit;
    int charges = 0;  // bolts that may still follow
    IgnoreList alreadyDamaged = std::make_shared<IgnoreList::element_type>();
  };

  // The bolt is drawn from there; it strikes around the place where it lies.
  void Initialize(Chain struck, engine::Vector2 from);

  static void Describe(engine::Description<ChainLightning>& d);

 private:
  engine::Routine Strike(engine::Vector2 start);
  IDamageable* FindTarget() const;

  engine::Ref<Stretcher> stretcher;
  engine::Ref<OverlapTrigger> overlapTrigger;
  engine::Ref<engine::Template> hitEffect;
  Chain chain;
};

// Turns along its flight, and leaves an explosion where it first touches something.
class ControlMissile : public engine::Component {
 public:
  static void Describe(engine::Description<ControlMissile>& d);

 protected:
  void Start() override;
  void FixedStep() override;
  void OnContactBegin(const engine::Contact& contact) override;

 private:
  void Explode();

  float lifeTime = 5;
  engine::Ref<engine::Template> explosion;
  engine::Ref<engine::Body> body;
};

}  // namespace game
