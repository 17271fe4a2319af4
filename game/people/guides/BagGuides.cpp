// Guides that open when the player opens the bag, if a condition is met. Each guide opens only once
// for each hero.
#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/core/SaveKey.h"
#include "game/core/SaveSystem.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/potions/HealthPotion.h"
#include "game/items/potions/PotionUser.h"
#include "game/people/guides/GuideCallers.h"
#include "game/people/guides/GuideWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/world/interaction/AutoCollect.h"

namespace game {
namespace {

// Decides whether a guide opens, while derived classes supply only the condition in IsDue and the
// key. If any check fails, nothing is recorded, so the guide gets another chance the next time the
// object is enabled.
class BagGuideCaller : public GuideCaller {
 public:
  explicit BagGuideCaller(const SaveKey& shown) : shownKey(shown) {}

  static void Describe(engine::Description<BagGuideCaller>& d) { d.Base<GuideCaller>(); }

 protected:
  virtual bool IsDue(Player& player) const = 0;

  void OnEnable() override {
    Player* player = Player::Current();
    if (!player || SaveSystem::Settings().GetInt(shownKey.Of(player->Id())) != 0) return;
    const auto* window = UserInterface::GetWindow<GuideWindow>();
    // Leaves a guide that is already open alone, and doesn't interrupt a hunted player.
    if (!window || window->IsOpen() || !IsDue(*player) || IsHunted(*player)) return;
    Call();
    // The hero's key is computed now and stored in the action. The mark thus goes to the hero who
    // was shown the guide, even if the current player has changed by then, and the action doesn't
    // need this object.
    GuideWindow::WhenRead(
        [key = shownKey.Of(player->Id())] { SaveSystem::Settings().SetInt(key, 1); });
  }

 private:
  // Only a reference, so the key must outlive the caller. Both keys below are constants of this
  // file.
  const SaveKey& shownKey;
};

const SaveKey potionGuideKey("PotionGuideShown", SaveKey::Kind::Number);
const SaveKey pickupGuideKey("PickingUpGuideShown", SaveKey::Kind::Number);

// Opens its guide if the bag has a potion that heals more than the selected one.
class PotionGuideCaller : public BagGuideCaller {
 public:
  PotionGuideCaller() : BagGuideCaller(potionGuideKey) {}

  static void Describe(engine::Description<PotionGuideCaller>& d) { d.Base<BagGuideCaller>(); }

 protected:
  bool IsDue(Player& player) const override {
    const auto* user = player.Object().Get<PotionUser>();
    if (!user) return false;
    // Without a selected potion in stock the value is 0, so any usable potion that heals at all
    // makes the guide due.
    const float health =
        user->SelectedPotionAmount() > 0 ? user->SelectedPotionAsset()->HealthFor(player) : 0;
    return std::ranges::any_of(PlayerItems::Of(player).Inventory().GetItems(), [&](auto& item) {
      const auto* potion = dynamic_cast<const HealthPotion*>(item.get());
      // Must heal strictly more, so further potions of the selected kind don't count.
      return potion && potion->ItemAssetT().CanUse(player) &&
             potion->ItemAssetT().HealthFor(player) > health;
    });
  }
};
ENGINE_CLASS(PotionGuideCaller);

// Opens its guide if the bag is nearly full and the player doesn't use automatic collecting yet.
class PickingUpGuideCaller : public BagGuideCaller {
 public:
  PickingUpGuideCaller() : BagGuideCaller(pickupGuideKey) {}

  static void Describe(engine::Description<PickingUpGuideCaller>& d) { d.Base<BagGuideCaller>(); }

 protected:
  bool IsDue(Player& player) const override {
    // The guide is due with 11 empty slots, but not with 12.
    constexpr std::size_t few = 12;
    auto* collect = player.Object().Get<AutoCollect>();
    // Also true if there are no blocks at all.
    return collect && std::ranges::none_of(collect->Blocks(), &AutoCollect::Block::Enabled) &&
           PlayerItems::Of(player).Inventory().FindEmptySlots(few).size() < few;
  }
};
ENGINE_CLASS(PickingUpGuideCaller);

}  // namespace
}  // namespace game
