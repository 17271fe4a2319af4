// Components without any behaviour. Without them, content files (JSON) that still name them
// couldn't be loaded.
#include "engine/content/Describe.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/characters/actors/Damageable.h"
#include "game/characters/actors/DeathReactions.h"

namespace game {
namespace {

// Describes its one field so that content can still set it, but no code here reads the value.
class PlayAnimationOnHit : public engine::Component {
 public:
  static void Describe(engine::Description<PlayAnimationOnHit>& d) {
    d.Field("damageable", &PlayAnimationOnHit::damageable);
  }

 private:
  engine::Ref<Damageable> damageable;
};
ENGINE_CLASS(PlayAnimationOnHit);

// Has no fields to describe, so only its registration matters.
class Resurrectable : public engine::Component {
 public:
  static void Describe(engine::Description<Resurrectable>&) {}
};
ENGINE_CLASS(Resurrectable);

// This class and the two numbered ones below are equally empty. They stay separate types because
// each is registered on its own, and content refers to them by name, so renaming or merging them
// would break that content.
class DeletedComponent : public engine::Component {
 public:
  static void Describe(engine::Description<DeletedComponent>&) {}
};
ENGINE_CLASS(DeletedComponent);

class DeletedComponent0 : public engine::Component {
 public:
  static void Describe(engine::Description<DeletedComponent0>&) {}
};
ENGINE_CLASS(DeletedComponent0);

class DeletedComponent1 : public engine::Component {
 public:
  static void Describe(engine::Description<DeletedComponent1>&) {}
};
ENGINE_CLASS(DeletedComponent1);

}  // namespace
}  // namespace game
