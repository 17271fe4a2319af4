#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/characters/actors/IPlayerPart.h"
#include "game/quests/Quest.h"
#include "game/world/maps/IHasObjectives.h"

namespace game {

class Character;

// The time when the player finished a quest, in seconds.
struct FinishedQuestData {
  std::int64_t t = 0;   // measured by GameTimer, which counts play time
  std::int64_t rt = 0;  // network time; 0 for quests that don't use it
  static void Describe(engine::Description<FinishedQuestData>& d);
};

// The player's quest log: the taken quests, the finished quests with their times, and the selected
// quest, which is shown on the screen during the game. All other code reads and changes quests
// through this component, which saves each change at once.
class QuestNote : public engine::Component, public IPlayerPart, public IHasObjectives {
 public:
  static constexpr std::size_t maxTakenQuests = 20;

  static QuestNote& Of(Player& player);

  Player& Owner() const { return *owner; }
  // In the order in which the player took them.
  const std::vector<std::shared_ptr<Quest>>& TakenQuests() const { return takenQuests; }

  // Finished takes precedence: a repeatable quest that the player has finished and taken again
  // counts as Finished.
  QuestState GetQuestState(const QuestAsset& asset) const;
  bool IsFinished(const QuestAsset& asset) const;
  bool IsTaken(const QuestAsset& asset) const { return FindQuest(asset) != nullptr; }
  bool IsCompleted(const QuestAsset& asset) const;
  // Null if the quest isn't taken.
  Quest* FindQuest(const QuestAsset& asset) const;
  // Null if the quest isn't taken, or if all its goals are complete.
  Quest* FindQuestInProgress(const QuestAsset& asset) const;
  bool IsInProgress(const QuestAsset& asset) const { return FindQuestInProgress(asset) != nullptr; }
  // Null if the quest isn't taken, or if the goal is complete or belongs to another step.
  Goal* FindGoalInProgress(const QuestAsset& asset, const std::string& goalName) const;

  // In seconds. If the cooldown depends on the network time and that time isn't known, returns the
  // largest possible number.
  std::int64_t GetRemainingCooldownTime(const QuestAsset& asset) const;
  bool InCooldown(const QuestAsset& asset) const { return GetRemainingCooldownTime(asset) > 0; }
  std::int64_t GetFinishedTime(const QuestAsset& asset) const;

  std::set<const LocationAsset*> GetLocationBasesObjectives() const override;

  bool CanBeAccepted(const QuestAsset& asset) const;
  // Like CanBeAccepted, but also checks that the log has room for one more quest, and warns the
  // player if it doesn't.
  bool AllowsAccepting(const QuestAsset& asset) const;
  bool TryAcceptQuest(const QuestAsset& asset);

  bool CanBeFinished(const QuestAsset& asset) const { return IsCompleted(asset); }
  // Like CanBeFinished, but warns the player and returns false if the quest needs the network time
  // and that time isn't known.
  bool AllowsFinishing(const QuestAsset& asset) const;
  // Finishes the quest and pays its rewards.
  bool TryFinishQuest(const QuestAsset& asset);

  // These functions do the same as TryAcceptQuest and TryFinishQuest. They also run the actions
  // that the quest's content file (JSON) lists for its start or its end, such as giving the player
  // a letter. Nothing happens if the quest can't be accepted or finished, or if the bag has no room
  // for the gifts.
  bool TryTakeOn(const QuestAsset& asset);
  bool TryHandIn(const QuestAsset& asset);

  void AbandonQuest(Quest& quest);
  // Forgets that these quests were finished, so that the player can take them again.
  void RemoveFinishedQuests(const std::vector<const QuestAsset*>& assets);

  // Null if no quest is taken.
  Quest* SelectedQuest() const { return selectedQuest.Get(); }
  // -1 if no quest is taken.
  int SelectedQuestIndex() const;
  void SetSelectedQuest(int index);
  void SetSelectedQuest(Quest* quest);

  engine::Event<Quest&> QuestAdded;
  engine::Event<Quest&> QuestRemoved;
  // Raised after any progress in a quest and after any change in the lists of quests.
  engine::Event<> ChangedEvent;
  engine::Event<> SelectedQuestChangedEvent;
  // Raised when the player kills a character. Goals that count kills listen to this event. They
  // can't use the player's own kill handlers: a kill may complete a goal, and listeners are then
  // added and removed while the kill is still being reported. Kill handlers don't allow this.
  engine::Event<Character&> OwnerKilledSomeone;

  Step JoinsAt() const override { return Step::Quests; }
  void Join(Player& player) override;

  static void Describe(engine::Description<QuestNote>&) {}

 private:
  void LoadTakenQuests();
  void LoadFinishedQuests();
  void SaveTakenQuests();
  void SaveFinishedQuests() const;
  void Add(std::shared_ptr<Quest> quest);
  void Remove(Quest& quest);
  void PayRewards(const std::vector<ItemAssetInfo>& rewards);

  // Removes from the bag and from the player's storage the items that existed only for this quest.
  // Keeps items that another taken quest needs.
  void TakeBackThings(const QuestAsset& finished);
  void DropItemsBeforeQuest(const Character& prey) const;

  void PassOnChange() { ChangedEvent(); }
  void OnKill(Character& prey);

  engine::Ref<Player> owner;
  std::vector<std::shared_ptr<Quest>> takenQuests;
  // The saved progress of quests whose assets can't be loaded at present. It is saved again
  // unchanged, so that the player doesn't lose these quests.
  std::vector<QuestData> keptRecords;
  engine::Ref<Quest> selectedQuest;
  std::map<std::string, FinishedQuestData> finishedQuestsData;  // the keys are quest ids
};

}  // namespace game
