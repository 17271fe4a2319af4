#include <algorithm>
#include <map>
#include <utility>

#include "engine/content/Describe.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/collections/Lists.h"
#include "game/quests/QuestFiles.h"
#include "game/quests/QuestNote.h"
#include "game/quests/screens/QuestHUD.h"
#include "game/world/locations/LocationManager.h"

namespace game {
namespace {

// When the player makes progress in a quest that isn't selected, shows this progress for a few
// seconds below the selected quest. For example, one kill may count for several quests.
//
// When the player enters the game, also shows the goals of story quests. When the player enters a
// location, writes to the log which NPC offers the next chapter of the story.
class OtherQuests : public engine::Component, public IPlayerView {
 public:
  void Initialize(Player& player) override {
    note = &QuestNote::Of(player);
    note->ChangedEvent.Add(this, &OtherQuests::Look);
    note->SelectedQuestChangedEvent.Add(this, &OtherQuests::Look);
    Look();
    TellOfTheStory();
    if (auto* locations = LocationManager::Instance()) {
      locations->AfterLocationLoaded.Add(this, &OtherQuests::LogNextChapter);
    }
  }

  static void Describe(engine::Description<OtherQuests>& d) {
    d.Needed("content", &OtherQuests::content)
        .Needed("objectivePanelTemplate", &OtherQuests::objectivePanelTemplate)
        .Needed("followed", &OtherQuests::followed);
  }

 protected:
  void Update() override {
    if (news.empty() || Time().Time() < news.front().until) return;
    news.erase(news.begin());
    Show();
  }

 private:
  using Lines = std::vector<std::string>;
  struct News {
    std::string questId;
    std::string line;
    bool isDone;
    double until;
  };

  void Look() {
    std::map<std::string, Lines> now;
    for (const auto& quest : note->TakenQuests()) {
      Lines& lines = now[quest->Id()] = QuestPanel::GetObjectives(*quest);
      const auto before = known.find(quest->Id());
      if (before == known.end() || before->second == lines) continue;
      std::erase_if(news, [&](const News& each) { return each.questId == quest->Id(); });
      if (quest.get() != note->SelectedQuest()) Tell(*quest, before->second, lines);
    }
    known = std::move(now);
    // Remove messages about quests that have ended or are selected now.
    std::erase_if(news, [&](const News& each) {
      const Quest* selected = note->SelectedQuest();
      return !known.contains(each.questId) || (selected && selected->Id() == each.questId);
    });
    Show();
  }

  // Shows the goals of story quests that aren't selected. A player who returns after days may have
  // selected an errand, and have forgotten the story.
  void TellOfTheStory() {
    for (const auto& quest : note->TakenQuests()) {
      const bool isShown = quest.get() == note->SelectedQuest();
      if (quest->Asset().IsStory() && !isShown) Tell(*quest, {}, known[quest->Id()]);
    }
    Show();
  }

  // Writes to the log which NPC offers the next chapter. The marks above the NPCs don't tell this:
  // they look the same for errands. Doesn't repeat the same text for some seconds, in case the
  // player goes back and forth between two locations.
  void LogNextChapter(Location&) {
    constexpr double repeatAfter = 30;
    const Lines now = DescribeNextChapter();
    if (now == told && Time().Time() < toldAt + repeatAfter) return;
    told = now;
    toldAt = Time().Time();
    for (const std::string& line : told) GlobalEvents::SendLogMessage({line, {}});
  }

  Lines DescribeNextChapter() const {
    int begun = 0;
    for (const QuestAsset* quest : QuestFiles::Assets()) {
      if (note->GetQuestState(*quest) == QuestState::NotTaken) continue;
      begun = std::max(begun, quest->Chapter());
    }
    Lines lines;
    for (const QuestAsset* quest : QuestFiles::Assets()) {
      if (quest->Chapter() <= begun || !note->CanBeAccepted(*quest)) continue;
      const StartQuestModule& start = quest->StartModule();
      const std::string what = Localize(quest->Name()), who = Localize(start.NpcName()->Name());
      const std::string title = what == who ? "" : quest->Title() + "\n";
      lines.push_back(title + who + ", " + Localize(start.LocationAsset()->Name()));
    }
    return lines;
  }

  // Adds messages about the goals that are new or have changed. If there are none, adds messages
  // about the goals that were completed.
  void Tell(const Quest& quest, const Lines& before, const Lines& now) {
    constexpr double newsDuration = 5;
    constexpr std::size_t maxNews = 3;
    const double until = Time().Time() + newsDuration;
    const std::string name = quest.Asset().Title() + ": ";
    auto add = [&](const Lines& lines, const Lines& old, bool isDone) {
      for (const std::string& line : lines) {
        if (!Contains(old, line)) news.push_back({quest.Id(), name + line, isDone, until});
      }
    };
    const std::size_t count = news.size();
    add(now, before, false);
    if (news.size() == count) add(before, now, true);
    if (news.size() > maxNews) news.erase(news.begin(), news.end() - maxNews);
  }

  void Show() {
    // If the player has folded the panel of the selected quest, hide the other quests, too.
    content->SetActive(!news.empty() && followed->ActiveSelf());
    rows.Show(news,
              [](ObjectivePanel& row, const News& each) { row.Translate(each.line, each.isDone); });
  }

  engine::Ref<engine::SceneObject> content;
  engine::TemplateOf<ObjectivePanel> objectivePanelTemplate;
  engine::Ref<engine::SceneObject> followed;
  AutoIncreasedList<ObjectivePanel*> rows{
      [this] { return &objectivePanelTemplate.Create(content.Get()); }};
  engine::Ref<QuestNote> note;
  std::map<std::string, Lines> known;
  std::vector<News> news;  // the oldest first
  Lines told;              // the lines that LogNextChapter has last written to the log
  double toldAt = 0;
};
ENGINE_CLASS(OtherQuests);

}  // namespace
}  // namespace game
