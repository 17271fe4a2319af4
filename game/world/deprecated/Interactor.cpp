#include "engine/content/Describe.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Player.h"
#include "game/foundation/Delays.h"
#include "game/foundation/Interaction.h"

namespace game {
namespace {

// Interact enables a trigger for a moment. The owner uses every object that the trigger touches in
// this time. No file in content/ uses this class.
class Interactor : public engine::Component {
 public:
  void Interact() {
    constexpr float duration = 0.1f;
    col->SetEnabled(true);
    WaitFor(*this, duration, [this] { col->SetEnabled(false); });
  }

  static void Describe(engine::Description<Interactor>& d) {
    d.Needed("owner", &Interactor::owner)
        .Needed("col", &Interactor::col)
        .Method("Interact", &Interactor::Interact);
  }

 protected:
  void Awake() override { col->SetEnabled(false); }
  void OnTriggerEnter(engine::Collider& other) override {
    if (auto* interactable = other.Object().Get<IInteractable>()) interactable->Interact(*owner);
  }

 private:
  engine::Ref<Player> owner;
  engine::Ref<engine::Collider> col;
};
ENGINE_CLASS(Interactor);

}  // namespace
}  // namespace game
