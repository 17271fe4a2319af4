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

// The player follows one quest, but a kill may count for several. Whatever goes on in the others
// shows for a moment, below the one that is followed. So does the story when the game is entered.
// Between two of its chapters, the log says at each arrival who goes on with it.
class OtherQuests : public engine::Component, public IPlayerView {
 public:
  void Initialize(Player& player) override {
    note = &QuestNote::Of(player);
    note->ChangedEvent.Add(this, &OtherQuests::Look);
    note->SelectedQuestChangedEvent.Add(this, &OtherQuests::Look);
    Look();
    TellOfTheStory();
    if (auto* locations = LocationManager::Instance()) {
      locations->AfterLocationLoaded.Add(this, &OtherQuests::TellWhoGoesOn);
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
    // Whatever has ended or is followed by now.
    std::erase_if(news, [&](const News& each) {
      const Quest* selected = note->SelectedQuest();
      return !known.contains(each.questId) || (selected && selected->Id() == each.questId);
    });
    Show();
  }

  // Who comes back after days may have followed an errand when he left.
  void TellOfTheStory() {
    for (const auto& quest : note->TakenQuests()) {
      const bool isShown = quest.get() == note->SelectedQuest();
      if (quest->Asset().IsStory() && !isShown) Tell(*quest, {}, known[quest->Id()]);
    }
    Show();
  }

  // Half the town may want something, and all have the same mark. Who turns back at the gate has
  // just read it.
  void TellWhoGoesOn(Location&) {
    constexpr double remembered = 30;
    const Lines now = WhoGoesOn();
    if (now == told && Time().Time() < toldAt + remembered) return;
    told = now;
    toldAt = Time().Time();
    for (const std::string& line : told) GlobalEvents::SendLogMessage({line, {}});
  }

  Lines WhoGoesOn() const {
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

  // What is wanted now and wasn't so before; or else what is no longer wanted.
  void Tell(const Quest& quest, const Lines& before, const Lines& now) {
    constexpr double readFor = 5;
    constexpr std::size_t most = 3;
    const double until = Time().Time() + readFor;
    const std::string name = quest.Asset().Title() + ": ";
    auto add = [&](const Lines& lines, const Lines& old, bool isDone) {
      for (const std::string& line : lines) {
        if (!Contains(old, line)) news.push_back({quest.Id(), name + line, isDone, until});
      }
    };
    const std::size_t count = news.size();
    add(now, before, false);
    if (news.size() == count) add(before, now, true);
    if (news.size() > most) news.erase(news.begin(), news.end() - most);
  }

  void Show() {
    // Whoever has folded the quest away wants to see nothing of others, either.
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
  Lines told;              // who goes on with the story
  double toldAt = 0;
};
ENGINE_CLASS(OtherQuests);

}  // namespace
}  // namespace game
