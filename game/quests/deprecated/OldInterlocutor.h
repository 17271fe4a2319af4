#pragma once

#include <functional>
#include <vector>

#include "game/foundation/GameTime.h"
#include "game/people/InteractAction.h"
#include "game/quests/deprecated/DialogueGraph.h"

namespace engine {
class Label;
class WorldText;
}  // namespace engine

namespace game {

class Printer;

// Lets an NPC run a dialogue graph. The quests in the graph decide which mark the NPC shows. The
// mark is updated only while the NPC is on the screen.
class OldInterlocutor : public InteractAction {
 public:
  const Dialogues::DataAssets::Dialogue& Dialogue() const { return *dialogue; }

  IInteractable::Data InteractableData() const override;
  game::ActionMark ActionMark() const override { return actionMark; }
  void Interact(Player& player) override;

  void SetDirty();
  void UpdateUI();

  static void Describe(engine::Description<OldInterlocutor>& d);

 protected:
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnVisible() override;
  void OnInvisible() override { isVisible = false; }

 private:
  engine::Ref<Dialogues::DataAssets::Dialogue> dialogue;
  engine::Ref<engine::Sprite> talkIcon;
  engine::Ref<engine::Sprite> hasQuestIcon;
  engine::Ref<engine::Sprite> finishQuestIcon;
  engine::Ref<engine::WorldText> questStatusText;
  engine::Ref<Player> player;
  bool isVisible = false;
  bool dirty = false;
  game::ActionMark actionMark = ActionMark::None;
  engine::Ref<engine::Sprite> icon;
  std::string interactionName;
  engine::Color color;
};

// The button of one answer in the OldDialogueUI.
class DialogueVariantUI : public engine::Component {
 public:
  void SetTranslation(const std::string& text, std::function<void()> newAction);
  void OnClick();

  static void Describe(engine::Description<DialogueVariantUI>& d);

 private:
  engine::Ref<engine::Label> nameText;
  std::function<void()> action;
};

// The window of a dialogue graph. Stays open from the first text until the graph reaches an End
// node.
class OldDialogueUI : public engine::Component, public IPauseCaller {
 public:
  void Open(const Dialogues::DataAssets::Replica& replica, OldInterlocutor& interlocutor,
            Player& player);
  void ForcePrintAll();
  void Close();

  static void Describe(engine::Description<OldDialogueUI>& d);

 protected:
  void OnDestroy() override { Unpause(*this); }

 private:
  engine::Routine ShowVariants();

  engine::Ref<engine::Label> nameText;
  engine::Ref<Printer> replicasText;
  // One button for each answer. There must be enough for the text with the most answers.
  std::vector<engine::Ref<DialogueVariantUI>> variantUIs;
  engine::Ref<engine::SceneObject> variantsParent;
};

}  // namespace game
