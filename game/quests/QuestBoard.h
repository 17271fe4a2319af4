#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/content/AssetFolder.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class Player;
class Quest;
class QuestAsset;

// Offers a few quests, which it selects at random. When the player reads the board and the
// selection is more than a day old, selects new quests and ends their cooldowns. Days are measured
// by the network time. While the network time isn't known, the selection stays the same. Call Open
// when the player reads the board.
class QuestBoard : public engine::Component {
 public:
  static constexpr std::size_t dailyQuestAmount = 5;
  static constexpr std::int64_t updateEvery = 86'400;  // seconds

  void Open(Player& reader);
  // The selected quests, in the order of their files.
  const std::vector<const QuestAsset*>& DailyQuests() const { return dailyQuestBases; }
  // Returns false if the board hasn't selected this quest, or if the quest isn't complete.
  bool TryFinishQuest(Player& reader, const Quest& quest);

  static void Describe(engine::Description<QuestBoard>& d);

 private:
  void OnTimeKnown(std::int64_t now);
  bool IsFromToday(std::int64_t now) const;
  std::vector<const QuestAsset*> Roll() const;

  engine::AssetFolder<QuestAsset> possibleQuestBases;
  engine::Ref<Player> player;
  std::vector<const QuestAsset*> dailyQuestBases;
  std::int64_t lastUpdateTime = 0;
};

}  // namespace game
