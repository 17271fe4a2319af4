// Shows the selected quest during the game: its name and its open goals.
#pragma once

#include <string>
#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "game/characters/actors/IPlayerView.h"
#include "game/foundation/collections/AutoIncreasedList.h"

namespace engine {
class AudioClip;
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class Quest;
class QuestNote;
class Tick;

class ObjectivePanel : public engine::Component {
 public:
  void Translate(const std::string& text, bool isCompleted);

  static void Describe(engine::Description<ObjectivePanel>& d);

 private:
  engine::Ref<engine::Label> objectivesText;
  engine::Ref<engine::Image> iconRenderer;
  engine::Ref<engine::Sprite> notCompleteSprite;
  engine::Ref<engine::Sprite> completeSprite;
};

// Shows one quest, and updates itself when the quest changes.
class QuestPanel : public engine::Component {
 public:
  // Null hides the panel.
  void Translate(Quest* quest);
  Quest* CurrentQuest() const { return currentQuest.Get(); }
  // Returns a line for each open goal, or the NPC to return to if all goals are complete.
  static std::vector<std::string> GetObjectives(const Quest& quest);

  static void Describe(engine::Description<QuestPanel>& d);

 private:
  void UpdateState();
  void OnProgress();
  ObjectivePanel* CreatePanel();

  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::SceneObject> content;
  engine::TemplateOf<ObjectivePanel> objectivePanelTemplate;
  AutoIncreasedList<ObjectivePanel*> objectivePanels{[this] { return CreatePanel(); }};
  engine::Ref<engine::AudioClip> progressSound;
  engine::Ref<Quest> currentQuest;
  std::vector<std::string> shownObjectives;
};

// Shows the quest that is selected in the quest log. An arrow folds the panel so that only the
// quest's name remains. A tap on the panel opens the list of all quests.
class QuestHUD : public engine::Component, public IPlayerView {
 public:
  void Initialize(Player& player) override;
  void OnContentClick();

  static void Describe(engine::Description<QuestHUD>& d);

 private:
  void Track();
  void OnTickChanged(bool value);

  engine::Ref<QuestPanel> questPanel;
  engine::Ref<engine::SceneObject> scroll;
  engine::Ref<Tick> tick;
  engine::Ref<QuestNote> questJournal;
  std::string saveKey;
};

}  // namespace game
