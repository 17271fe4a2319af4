/*
 * Decides when a guide opens and remembers for each hero which ones are done with. Two of the
 * components share a list of ids in the hero's save: GuideCaller checks it before it opens its
 * guide, and GuideTrigger before it raises its event. New entries go through
 * GuideWindow::WhenRead, which holds them back while a guide is open. So a guide has to be opened
 * first and remembered second; in the other order it would count as read before the player saw it.
 */
#include "game/people/guides/GuideCallers.h"

#include <algorithm>
#include <utility>

#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/GroundWalk.h"
#include "game/core/SaveKey.h"
#include "game/core/SaveSystem.h"
#include "game/core/SavedRecords.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/people/guides/GuideWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(GuideCaller);
ENGINE_CLASS(InventoryGuideCaller);
ENGINE_CLASS(GuideTrigger);
ENGINE_CLASS(InventoryGuide);

namespace {

const SaveKey shownKey("InventoryGuideShown", SaveKey::Kind::Number);

std::string MetKey() { return CharacterKey(Player::Current()->Id(), "MetGuides"); }
bool HasMet(const std::string& id) { return Contains(LoadList<std::string>(MetKey()), id); }
// The key is built now, so the entry goes to the hero who is playing at this moment. The list is
// loaded only inside the callback, so ids that were added while the guide was open aren't
// overwritten.
void RememberWhenRead(const std::string& id) {
  GuideWindow::WhenRead([key = MetKey(), id] {
    auto met = LoadList<std::string>(key);
    met.push_back(id);
    SaveList(key, met);
  });
}

bool HasAnyOf(const std::vector<std::shared_ptr<Item>>& items,
              const std::vector<EquipmentTypeEnum>& types) {
  return std::ranges::any_of(items, [&](const auto& item) {
    auto* gear = dynamic_cast<const EquipmentItem*>(item.get());
    return gear && Contains(types, static_cast<EquipmentTypeEnum>(gear->EquipmentType()));
  });
}

// Swimming doesn't count as being in the air. A player whose walk isn't a GroundWalk doesn't
// either, so GuideTrigger doesn't wait for a landing then.
bool IsInAir(const Player& player) {
  auto* walk = dynamic_cast<const GroundWalk*>(player.Walk());
  return walk && !walk->Grounded() && !walk->InWater();
}

}  // namespace

void GuideCaller::Describe(engine::Description<GuideCaller>& d) {
  d.Needed("guideAsset", &GuideCaller::guideAsset)
      .Method("Call", &GuideCaller::Call)
      .Method("CallOnce", &GuideCaller::CallOnce);
}

void GuideCaller::Call() {
  if (auto* window = UserInterface::GetWindow<GuideWindow>()) window->Open(*guideAsset);
}

void GuideCaller::CallOnce() {
  if (HasMet(guideAsset->key)) return;
  Call();
  RememberWhenRead(guideAsset->key);
}

void InventoryGuideCaller::Describe(engine::Description<InventoryGuideCaller>& d) {
  d.Base<GuideCaller>().Field("typesToCheck", &InventoryGuideCaller::typesToCheck);
}

void InventoryGuideCaller::Awake() {
  player = Player::Current();
  if (!player || SaveSystem::Settings().GetInt(shownKey.Of(player->Id())) == 0) return;
  player = nullptr;  // makes OnEnable do nothing: it still runs once in this frame
  Destroy();
}

void InventoryGuideCaller::OnEnable() {
  if (!player || !HasAnyOf(PlayerItems::Of(*player).Inventory().GetItems(), typesToCheck)) return;
  // If the hero wears such armour already, nothing opens, but the next line still marks the guide
  // as shown.
  if (!HasAnyOf(Equipment::Of(*player).GetItems(), typesToCheck)) Call();
  SaveShownAndDestroy();
}

void InventoryGuideCaller::SaveShownAndDestroy() {
  // The callback holds a copy of the key and not this component, which is destroyed before the
  // player closes the guide.
  GuideWindow::WhenRead(
      [key = shownKey.Of(player->Id())] { SaveSystem::Settings().SetInt(key, 1); });
  Destroy();
}

void GuideTrigger::Describe(engine::Description<GuideTrigger>& d) {
  d.Field("id", &GuideTrigger::id).Field("Event", &GuideTrigger::Event);
}

void GuideTrigger::OnTriggerEnter(engine::Collider& other) {
  // The tag is tested first, so a monster that touches the trigger doesn't use it up. The flag
  // then keeps a second touch from starting another routine while the first still waits.
  if (other.Object().tag != "Player" || std::exchange(isCalled, true)) return;
  if (!id.empty() && HasMet(id)) return;
  StartRoutine(CallWhenSafe(other.Object().Get<Player>()));
}

engine::Routine GuideTrigger::CallWhenSafe(engine::Ref<Player> player) {
  // The reference is tested again in each round, because the player object can disappear between
  // two frames.
  while (player && (player->Dead() || IsInAir(*player) || IsHunted(*player))) {
    co_yield engine::NextFrame{};
  }
  if (!player) co_return;
  Event();
  if (!id.empty()) RememberWhenRead(id);
  Object().Destroy();
}

void InventoryGuide::Describe(engine::Description<InventoryGuide>& d) {
  d.Needed("image", &InventoryGuide::image);
}

void InventoryGuide::Initialize(Player& newPlayer) {
  player = &newPlayer;
  PlayerItems::Of(*player).Inventory().ChangedEvent.Add(this, &InventoryGuide::OnInventoryChanged);
}

// Unlike InventoryGuideCaller, this accepts any EquipmentItem, not only the types in a list.
void InventoryGuide::OnInventoryChanged() {
  auto items = PlayerItems::Of(*player).Inventory().GetItems();
  bool carriesGear = std::ranges::any_of(
      items, [](const auto& item) { return dynamic_cast<EquipmentItem*>(item.get()); });
  image->SetEnabled(carriesGear && !Equipment::Of(*player).HasAnyItem());
}

}  // namespace game
