#include "engine/content/Describe.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/Rarity.h"
#include "game/items/Item.h"
#include "game/presentation/sound/SoundPlayers.h"

namespace game {
namespace {

// Plays a sound for each item that gets into the inventory. Rare and unique items play a second
// sound at the same time.
class PickupSounds : public engine::Component {
 public:
  static void Describe(engine::Description<PickupSounds>& d) {
    d.Needed("found", &PickupSounds::found)
        .Needed("rare", &PickupSounds::rare)
        .Needed("unique", &PickupSounds::unique);
  }

 protected:
  void Awake() override { GlobalEvents::ItemPickedUpEvent.Add(this, &PickupSounds::OnFound); }

 private:
  void OnFound(Item& item, engine::Vector2) {
    found->PlayRandom(1);
    if (*item.Subrarity() == Subrarity::Unique) return unique->PlayRandom(1);
    if (*item.Rarity() >= Rarity::Rare) rare->PlayRandom(1);
  }

  engine::Ref<SoundGroup> found;
  engine::Ref<SoundGroup> rare;
  engine::Ref<SoundGroup> unique;
};
ENGINE_CLASS(PickupSounds);

}  // namespace
}  // namespace game
