#pragma once

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/time/Routine.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/damage/IExplosion.h"

namespace game {

class OverlapTrigger;
class Stretcher;

// One bolt of a chain. Strikes the nearest enemy that the chain hasn't struck yet, and sends the
// next bolt from there.
class ChainLightning : public engine::Component {
 public:
  struct Chain {
    engine::TemplateOf<ChainLightning> bolt;
    HitData hit;
    int charges = 0;  // how many more bolts may follow
    IgnoreList alreadyDamaged = std::make_shared<IgnoreList::element_type>();
  };

  // Draws the bolt from this point to its target. The target is searched around the bolt's own
  // position, not around this point.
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

}  // namespace game
