/*
 * Keeps a daily random selection of quests for the player who reads the board and lets that player
 * finish the selected ones. Open restores the saved selection and then passes the network time to
 * OnTimeKnown, at once or as soon as it arrives. OnTimeKnown replaces a selection that is out of
 * date, makes the player's QuestNote forget that the new quests were finished, and saves the time
 * and the ids.
 */
#include "game/quests/QuestBoard.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "game/characters/actors/Player.h"
#include "game/core/RealTime.h"
#include "game/core/SaveKey.h"
#include "game/core/SavedRecords.h"
#include "game/foundation/collections/Lists.h"
#include "game/quests/QuestNote.h"

namespace game {

ENGINE_CLASS(QuestBoard);

namespace {

const SaveKey lastUpdateTimeKey("QuestBoardLastUpdateTime", SaveKey::Kind::Text);
const SaveKey rolledQuestIdsKey("QuestBoardRolledQuestIds", SaveKey::Kind::ListFile);

}  // namespace

void QuestBoard::Open(Player& reader) {
  player = &reader;
  lastUpdateTime = SaveSystem::LoadTime(lastUpdateTimeKey.Of(player->Id()));
  const auto rolledIds = LoadList<std::string>(rolledQuestIdsKey.Of(player->Id()));
  dailyQuestBases.clear();
  for (const auto& quest : possibleQuestBases) {
    if (Contains(rolledIds, quest->Id())) dailyQuestBases.push_back(quest.Get());
  }
  // Remove an earlier subscription first, so that opening the board repeatedly while the time is
  // unknown doesn't register the handler twice.
  RealTime::TimeReceived.Remove(this, &QuestBoard::OnTimeKnown);
  if (const auto now = RealTime::CurrentTime()) {
    OnTimeKnown(*now);
  } else {
    RealTime::TimeReceived.Add(this, &QuestBoard::OnTimeKnown);
  }
}

void QuestBoard::OnTimeKnown(std::int64_t now) {
  if (!player || IsFromToday(now)) return;
  dailyQuestBases = Roll();
  QuestNote::Of(*player).RemoveFinishedQuests(dailyQuestBases);
  lastUpdateTime = now;
  SaveSystem::SaveTime(now, lastUpdateTimeKey.Of(player->Id()));
  std::vector<std::string> ids;
  for (const QuestAsset* quest : dailyQuestBases) ids.push_back(quest->Id());
  SaveList(rolledQuestIdsKey.Of(player->Id()), ids);
}

// Whether the selected quests are less than a day old. Also returns false if the saved time lies in
// the future, so that the board selects new quests. Such a time must be an error, because the board
// saves only the current network time.
bool QuestBoard::IsFromToday(std::int64_t now) const {
  // A selection saved at 1000 is kept up to and including 87,400; from 87,401 on, the board
  // selects anew.
  return lastUpdateTime > 0 && lastUpdateTime <= now && now - lastUpdateTime <= updateEvery;
}

std::vector<const QuestAsset*> QuestBoard::Roll() const {
  std::vector<const QuestAsset*> rolled;
  for (const auto& quest : possibleQuestBases) rolled.push_back(quest.Get());
  // Erasing keeps the order of the rest. With 8 possible quests, three are erased; with five or
  // fewer, all are offered.
  while (rolled.size() > dailyQuestAmount) {
    rolled.erase(rolled.begin() +
                 engine::SharedRandom().Range(0, static_cast<int>(std::ssize(rolled))));
  }
  return rolled;
}

bool QuestBoard::TryFinishQuest(Player& reader, const Quest& quest) {
  return Contains(dailyQuestBases, &quest.Asset()) &&
         QuestNote::Of(reader).TryFinishQuest(quest.Asset());
}

void QuestBoard::Describe(engine::Description<QuestBoard>& d) {
  d.Needed("possibleQuestBases", &QuestBoard::possibleQuestBases).Method("Open", &QuestBoard::Open);
}

}  // namespace game
