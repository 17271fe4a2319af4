// Objects in locations that the player uses, searches or takes for a quest.
#include "engine/canvas/Image.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/Chance.h"
#include "game/items/ItemInstance.h"
#include "game/items/ItemMessages.h"
#include "game/items/containers/PlayerItems.h"
#include "game/loot/DropManager.h"
#include "game/presentation/texts/FloatingText.h"
#include "game/quests/QuestNote.h"
#include "game/quests/objects/QuestInteractable.h"

namespace game {

// Drop: the item falls to the ground, with some chance. Collect: the item goes straight into the
// bag.
ENGINE_ENUM(QuestGoalCollectableType, int, Drop, Collect);

namespace {

const engine::Color white(1, 1, 1);
const engine::Color yellow(1, 0.92156863f, 0.015686275f);

BoxColliderData BoxOf(const engine::BoxCollider& collider) {
  return {collider.Size(), collider.Offset(), collider.IsTrigger()};
}

// An object in which the player can find an item. After the search it is used up, even if the
// player found nothing.
class QuestGoalCollectable : public QuestInteractable {
 public:
  static void Describe(engine::Description<QuestGoalCollectable>& d) {
    d.Base<QuestInteractable>()
        .Field("localizationKey", &QuestGoalCollectable::localizationKey)
        .Field("spriteRenderer", &QuestGoalCollectable::spriteRenderer)
        .Field("iconSprite", &QuestGoalCollectable::iconSprite)
        .Needed("collider", &QuestGoalCollectable::collider)
        .Needed("spawnPoint", &QuestGoalCollectable::spawnPoint)
        .Field("particles", &QuestGoalCollectable::particles)
        .Field("type", &QuestGoalCollectable::type)
        .Field("dropChance", &QuestGoalCollectable::dropChance)
        .Needed("itemBaseInfo", &QuestGoalCollectable::itemBaseInfo)
        .Field("interactEvent", &QuestGoalCollectable::interactEvent);
  }

 protected:
  IInteractable::Data InteractableData() const override {
    return {Localize(localizationKey), white,
            iconSprite || !spriteRenderer ? iconSprite : spriteRenderer->Sprite()};
  }
  BoxColliderData InteractableColliderData() const override {
    return {collider->Size(), collider->Offset(), true};
  }
  void OnActivateInteractable() override {
    if (particles) particles->Play();
  }
  void OnDeactivateInteractable() override {
    if (particles) particles->Stop();
  }
  bool OnInteracted(Player& player) override {
    if (type == QuestGoalCollectableType::Collect) {
      if (!PlayerItems::Of(player).Inventory().TryAddItem(itemBaseInfo.GetItemInstance())) {
        return false;
      }
      GlobalEvents::SendLogMessage(ItemReceivedMessage(itemBaseInfo));
    } else if (Chance(dropChance)) {
      DropManager::DropItem(itemBaseInfo, spawnPoint->Position());
    } else {
      PopupTextPooler::SpawnFloatingMeshText(Localize("NothingFound"), white,
                                             spawnPoint->Position() + engine::Vector2(0, 20));
    }
    interactEvent();
    return true;
  }

 private:
  std::string localizationKey = "Collect";
  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  // The icon on the button. If this is null, the button shows the sprite of spriteRenderer.
  engine::Ref<engine::Sprite> iconSprite;
  engine::Ref<engine::BoxCollider> collider;
  engine::Ref<engine::SceneObject> spawnPoint;
  engine::Ref<engine::ParticleSystem> particles;
  QuestGoalCollectableType type = QuestGoalCollectableType::Drop;
  float dropChance = 100;  // in percent; only for the type Drop
  ItemAssetInfo itemBaseInfo;
  engine::AuthoredEvent<> interactEvent;
};
ENGINE_CLASS(QuestGoalCollectable);

// An object that adds progress to its goal when the player uses it, for example a lever or a bell.
class SimpleQuestInteractable : public QuestInteractable {
 public:
  engine::AuthoredEvent<> InteractedEvent;
  // Raised when the location is loaded, if the player has used this object before leaving the
  // location or dying. Listeners in content files (JSON) can make the object look used. If this
  // event has no listeners, the object can be used again.
  engine::AuthoredEvent<> WasUsedEvent;

  static void Describe(engine::Description<SimpleQuestInteractable>& d) {
    d.Base<QuestInteractable>()
        .Field("icon", &SimpleQuestInteractable::icon)
        .Field("actionName", &SimpleQuestInteractable::actionName)
        .Needed("collider", &SimpleQuestInteractable::collider)
        .Field("particles", &SimpleQuestInteractable::particles)
        .Field("words", &SimpleQuestInteractable::words)
        .Field("says", &SimpleQuestInteractable::says)
        .Field("InteractedEvent", &SimpleQuestInteractable::InteractedEvent)
        .Field("WasUsedEvent", &SimpleQuestInteractable::WasUsedEvent);
  }

 protected:
  void Start() override {
    QuestInteractable::Start();
    if (!WasUsedEvent.HasListeners() || !WasUsedBefore()) return;
    UseUp();
    WasUsedEvent();
  }
  IInteractable::Data InteractableData() const override {
    return {Localize(actionName), yellow, icon};
  }
  BoxColliderData InteractableColliderData() const override { return BoxOf(*collider); }
  void OnActivateInteractable() override {
    if (particles) particles->Play();
  }
  void OnDeactivateInteractable() override {
    if (particles) particles->Stop();
  }
  bool OnInteracted(Player&) override {
    Goal* goal = TryGetTargetGoalInProgress();
    if (!goal) return false;
    const auto before = static_cast<std::size_t>(goal->CurrentAmount());
    if (words && before < says.size()) words->SetKey(says[before]);
    goal->AddAmount(1);
    InteractedEvent();
    return true;
  }

 private:
  engine::Ref<engine::Sprite> icon;
  std::string actionName = "Interact";
  engine::Ref<engine::BoxCollider> collider;
  engine::Ref<engine::ParticleSystem> particles;
  engine::Ref<Localizer> words;
  // The localization keys of the texts that the Localizer "words" shows: the first after the player
  // has used one such object, the second after two, and so on.
  std::vector<std::string> says;
};
ENGINE_CLASS(SimpleQuestInteractable);

}  // namespace
}  // namespace game
