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

// Makes a few quests free again each day, whatever their cooldowns say. The day goes by the
// network's time; without any, the board stays as it is. Whoever reads it opens it.
class QuestBoard : public engine::Component {
 public:
  static constexpr std::size_t dailyQuestAmount = 5;
  static constexpr std::int64_t updateEvery = 86'400;  // seconds

  void Open(Player& reader);
  // Those of the day, in the order of all.
  const std::vector<const QuestAsset*>& DailyQuests() const { return dailyQuestBases; }
  // False when it isn't one of the day's, or not done yet.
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
