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

// When a quest was finished, in seconds.
struct FinishedQuestData {
  std::int64_t t = 0;   // of play time
  std::int64_t rt = 0;  // of the network's time, where the quest goes by that
  static void Describe(engine::Description<FinishedQuestData>& d);
};

// The player's quest log: what was taken, what was finished and when, and which quest the screen
// follows. Everybody who asks about quests asks here; whoever changes them does so here, too, and
// it is saved at once.
class QuestNote : public engine::Component, public IPlayerPart, public IHasObjectives {
 public:
  static constexpr std::size_t maxTakenQuests = 20;

  static QuestNote& Of(Player& player);

  Player& Owner() const { return *owner; }
  // In the order in which they were taken.
  const std::vector<std::shared_ptr<Quest>>& TakenQuests() const { return takenQuests; }

  // Finished counts more than taken, also for one that was taken again.
  QuestState GetQuestState(const QuestAsset& asset) const;
  bool IsFinished(const QuestAsset& asset) const;
  bool IsTaken(const QuestAsset& asset) const { return FindQuest(asset) != nullptr; }
  bool IsCompleted(const QuestAsset& asset) const;
  // Null when it isn't taken.
  Quest* FindQuest(const QuestAsset& asset) const;
  // Null when it isn't taken, or completed already.
  Quest* FindQuestInProgress(const QuestAsset& asset) const;
  bool IsInProgress(const QuestAsset& asset) const { return FindQuestInProgress(asset) != nullptr; }
  // Null when the player isn't at it just now.
  Goal* FindGoalInProgress(const QuestAsset& asset, const std::string& goalName) const;

  // In seconds; endless while the network, by whose time it goes, hasn't told any.
  std::int64_t GetRemainingCooldownTime(const QuestAsset& asset) const;
  bool InCooldown(const QuestAsset& asset) const { return GetRemainingCooldownTime(asset) > 0; }
  std::int64_t GetFinishedTime(const QuestAsset& asset) const;

  std::set<const LocationAsset*> GetLocationBasesObjectives() const override;

  bool CanBeAccepted(const QuestAsset& asset) const;
  // The same, and whether there is room for one more: if not, the player is told.
  bool AllowsAccepting(const QuestAsset& asset) const;
  bool TryAcceptQuest(const QuestAsset& asset);

  bool CanBeFinished(const QuestAsset& asset) const { return IsCompleted(asset); }
  // The same, and whether its end can be written down: if not, the player is told.
  bool AllowsFinishing(const QuestAsset& asset) const;
  // Pays the rewards.
  bool TryFinishQuest(const QuestAsset& asset);

  // These two also do what whoever offers the quest or takes it back does then, such as giving a
  // letter. Nothing is given or taken when the log refuses the quest or the gifts don't fit in.
  bool TryTakeOn(const QuestAsset& asset);
  bool TryHandIn(const QuestAsset& asset);

  void AbandonQuest(Quest& quest);
  // They can be taken again.
  void RemoveFinishedQuests(const std::vector<const QuestAsset*>& assets);

  // Null when there is none.
  Quest* SelectedQuest() const { return selectedQuest.Get(); }
  // -1 when there is none.
  int SelectedQuestIndex() const;
  void SetSelectedQuest(int index);
  void SetSelectedQuest(Quest* quest);

  engine::Event<Quest&> QuestAdded;
  engine::Event<Quest&> QuestRemoved;
  // Any progress, and any change of the lists.
  engine::Event<> ChangedEvent;
  engine::Event<> SelectedQuestChangedEvent;
  // For goals. They come and go while it is told, which the owner's own list takes amiss.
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

  // What was only for this quest, wherever the player keeps it.
  void TakeBackThings(const QuestAsset& finished);
  void DropWhatIsLeftUnasked(const Character& prey) const;

  void PassOnChange() { ChangedEvent(); }
  void OnKill(Character& prey);

  engine::Ref<Player> owner;
  std::vector<std::shared_ptr<Quest>> takenQuests;
  // Of quests that can't be read just now, for the day when they can again.
  std::vector<QuestData> keptRecords;
  engine::Ref<Quest> selectedQuest;
  std::map<std::string, FinishedQuestData> finishedQuestsData;  // by id
};

}  // namespace game
