#pragma once

#include "engine/object/Event.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Label;
}

namespace game {

class ItemTranslationsPanel;
class Quest;
class QuestNote;
class TabsPanel;

// Shows all goals and rewards of one quest. Lets the player abandon the quest, after a
// confirmation.
class QuestInspector : public engine::Component {
 public:
  void Inspect(Quest& inspected, bool inProgress);
  void OnAbandon();

  engine::Event<Quest&> AbandonEvent;

  static void Describe(engine::Description<QuestInspector>& d);

 private:
  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::Label> goalsText;
  engine::Ref<ItemTranslationsPanel> rewards;
  engine::Ref<Quest> quest;
};

// The list of all quests that the player has taken. The quest that the player opens here also
// becomes the selected one, which the screen shows during the game.
class TakenQuestsUI : public Window {
 public:
  void Open(QuestNote& note);

  static void Describe(engine::Description<TakenQuestsUI>& d);

 private:
  void Refresh();
  void AbandonQuest(Quest& quest);

  engine::Ref<QuestInspector> questUI;
  engine::Ref<engine::SceneObject> noQuestsText;
  engine::Ref<TabsPanel> tabsPanel;
  engine::Ref<engine::SceneObject> tabs;  // the object that contains tabsPanel
  engine::Ref<QuestNote> questsNote;
};

}  // namespace game
