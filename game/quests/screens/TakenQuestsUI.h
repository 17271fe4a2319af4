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

// One quest with all that it wants and pays. Giving it up is asked for first.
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

// All quests that the player has taken. The one that is looked at here is the one that the screen
// follows.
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
  engine::Ref<engine::SceneObject> tabs;  // with the panel
  engine::Ref<QuestNote> questsNote;
};

}  // namespace game
