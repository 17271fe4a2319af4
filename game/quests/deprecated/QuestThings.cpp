// Components that connect objects in locations with quests. Content files (JSON) can use them.
#include "engine/content/AuthoredEvent.h"
#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/items/containers/PlayerItems.h"
#include "game/loot/DropManager.h"
#include "game/presentation/hooks/Caller.h"
#include "game/quests/QuestNote.h"
#include "game/world/interaction/Interactables.h"

namespace game {

ENGINE_ENUM(StateCheck, int, Equals, NotEquals);

namespace {

// Offers an item while any goal of a quest is in progress. The player can take the item once, and
// again only after leaving the location and coming back.
class QuestCollectable : public engine::Component, public ITouchable {
 public:
  void Touch(Player& player) override {
    if (used) return;
    QuestNote& note = QuestNote::Of(player);
    cachedQuest = note.FindQuest(*questInProgress);
    if (!note.IsInProgress(*questInProgress)) return;
    cachedQuest->ChangedEvent.Add(this, &QuestCollectable::OnQuestChanged);
    Activate();
  }
  void Untouch(Player&) override {
    if (cachedQuest) cachedQuest->ChangedEvent.Remove(this, &QuestCollectable::OnQuestChanged);
    cachedQuest = nullptr;
    Deactivate();
  }

  static void Describe(engine::Description<QuestCollectable>& d) {
    d.Needed("spriteRenderer", &QuestCollectable::spriteRenderer)
        .Needed("collider", &QuestCollectable::collider)
        .Needed("spawnPoint", &QuestCollectable::spawnPoint)
        .Needed("itemBaseInfo", &QuestCollectable::itemBaseInfo)
        .Needed("questInProgress", &QuestCollectable::questInProgress)
        .Field("interactEvent", &QuestCollectable::interactEvent);
  }

 private:
  IInteractable::Data GetInteractableData() const {
    return {Localize("Interact"), {1, 1, 1}, spriteRenderer->Sprite()};
  }
  void OnQuestChanged() {
    if (!cachedQuest || cachedQuest->IsCompleted()) {
      Deactivate();
    } else {
      Activate();
    }
  }
  void Activate() {
    if (used) return;
    if (!interactable) {
      constexpr int order = 10;
      interactable = &Interactable::Create(
          Object(), *collider, [this](Player&) { Use(); }, [this] { return GetInteractableData(); },
          order);
      interactable->SetAskedFor();
    }
    interactable->Object().SetActive(true);
  }
  void Deactivate() {
    if (interactable) interactable->Object().SetActive(false);
  }
  void Use() {
    if (std::exchange(used, true)) return;
    DropManager::DropItem(itemBaseInfo, spawnPoint->Position());
    Deactivate();
    interactEvent();
  }

  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  engine::Ref<engine::BoxCollider> collider;
  engine::Ref<engine::SceneObject> spawnPoint;
  ItemAssetInfo itemBaseInfo;
  engine::Ref<QuestAsset> questInProgress;
  engine::AuthoredEvent<> interactEvent;
  bool used = false;
  engine::Ref<Interactable> interactable;
  engine::Ref<Quest> cachedQuest;
};
ENGINE_CLASS(QuestCollectable);

// Adds 1 to a goal of the player's quests when an event in a content file (JSON) calls one of its
// methods.
class IncreaseGoalProgress : public engine::Component {
 public:
  void Invoke(Player& player) {
    Goal* goal = QuestNote::Of(player).FindGoalInProgress(*questInProgress, questGoalName);
    if (goal) goal->AddAmount(1);
  }
  void InvokeForCurrent() { Invoke(*Player::Current()); }

  static void Describe(engine::Description<IncreaseGoalProgress>& d) {
    d.Needed("questInProgress", &IncreaseGoalProgress::questInProgress)
        .Needed("questGoalName", &IncreaseGoalProgress::questGoalName)
        .Method("Invoke", &IncreaseGoalProgress::Invoke)
        .Method("InvokeForCurrent", &IncreaseGoalProgress::InvokeForCurrent);
  }

 private:
  engine::Ref<QuestAsset> questInProgress;
  std::string questGoalName;
};
ENGINE_CLASS(IncreaseGoalProgress);

// Gives the player new items when an event in a content file (JSON) calls Invoke.
class ItemGiver : public engine::Component {
 public:
  void Invoke(Player& player) {
    PlayerItems::Of(player).Inventory().ForceAddItem(itemInfo.GetItemInstance());
  }

  static void Describe(engine::Description<ItemGiver>& d) {
    d.Needed("itemInfo", &ItemGiver::itemInfo).Method("Invoke", &ItemGiver::Invoke);
  }

 private:
  ItemAssetInfo itemInfo;
};
ENGINE_CLASS(ItemGiver);

// Takes items from the player when an event in a content file (JSON) calls Invoke. If the player
// has too few of them, takes none and warns the player.
class ItemRemover : public engine::Component {
 public:
  void Invoke(Player& player) {
    if (PlayerItems::Of(player).Inventory().TryRemoveItem(itemInfo)) return removedEvent(player);
    const ItemAsset& asset = *itemInfo.Asset();
    const std::string item =
        "<color=#" + GetHex(asset.Rarity()->Color()) + ">[" + Localize(asset.Name()) + "]</color>";
    GlobalEvents::CallWarning(Replace(Localize("YouDontHaveEnough"), "{item}", item));
  }

  static void Describe(engine::Description<ItemRemover>& d) {
    d.Needed("itemInfo", &ItemRemover::itemInfo)
        .Field("removedEvent", &ItemRemover::removedEvent)
        .Method("Invoke", &ItemRemover::Invoke);
  }

 private:
  ItemAssetInfo itemInfo;
  engine::AuthoredEvent<Player&> removedEvent;
};
ENGINE_CLASS(ItemRemover);

// Compares the state of a quest with `state`. Depending on stateCheck, raises an event if they are
// equal, or if they differ. callType decides when the states are compared.
class QuestStateChecker : public Caller {
 public:
  static void Describe(engine::Description<QuestStateChecker>& d) {
    d.Base<Caller>()
        .Field("stateCheck", &QuestStateChecker::stateCheck)
        .Field("state", &QuestStateChecker::state)
        .Needed("asset", &QuestStateChecker::asset)
        .Field("action", &QuestStateChecker::action);
  }

 protected:
  void CallInternal() override {
    const bool isEqual = QuestNote::Of(*Player::Current()).GetQuestState(*asset) == state;
    if (isEqual == (stateCheck == StateCheck::Equals)) action();
  }

 private:
  StateCheck stateCheck = StateCheck::Equals;
  QuestState state = QuestState::NotTaken;
  engine::Ref<QuestAsset> asset;
  engine::AuthoredEvent<> action;
};
ENGINE_CLASS(QuestStateChecker);

}  // namespace
}  // namespace game
