#include <algorithm>
#include <vector>

#include "engine/canvas/Label.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/characters/ILocation.h"
#include "game/characters/actors/Player.h"
#include "game/characters/actors/SpawnerPortal.h"
#include "game/characters/movement/GroundWalk.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/world/arenas/IFight.h"
#include "game/world/mechanisms/ClosedRoom.h"
#include "game/world/spawners/WaveSpawner.h"

namespace game {
namespace {

// Makes one fight out of several waves that come one after the other. Each wave is an object with
// one or more WaveSpawners.
class FightInWaves : public engine::Component, public IFight {
 public:
  bool GoesOn() const override {
    return std::ranges::any_of(waves, HasStarted) && CountWon() < RoundCount();
  }
  int CurrentRound() const override { return std::min(CountWon() + 1, RoundCount()); }
  int RoundCount() const override { return static_cast<int>(waves.size()); }
  int Left() const override {
    int left = 0;
    for (const auto& wave : waves) left += LeftOf(wave);
    return left;
  }
  std::vector<MobCharacter*> Foes() const override {
    std::vector<MobCharacter*> foes;
    for (const auto& wave : waves) {
      for (const WaveSpawner* each : wave->GetAll<WaveSpawner>()) {
        std::ranges::copy(each->Living(), std::back_inserter(foes));
      }
    }
    return foes;
  }

  static void Describe(engine::Description<FightInWaves>& d) {
    d.Needed("waves", &FightInWaves::waves);
  }

 private:
  using Wave = engine::Ref<engine::SceneObject>;

  static bool HasStarted(const Wave& wave) {
    return std::ranges::any_of(wave->GetAll<WaveSpawner>(), &WaveSpawner::HasStarted);
  }
  int CountWon() const {
    const auto isWon = [](const Wave& wave) { return HasStarted(wave) && LeftOf(wave) == 0; };
    return static_cast<int>(std::ranges::count_if(waves, isWon));
  }
  static int LeftOf(const Wave& wave) {
    int left = 0;
    for (const WaveSpawner* each : wave->GetAll<WaveSpawner>()) left += each->Left();
    return left;
  }

  std::vector<Wave> waves;
};
ENGINE_CLASS(FightInWaves);

// Shows at the top of the screen the number of the current round, and how many enemies are left.
// When no enemy has been on the screen for some seconds, brings some of them close to the hero, so
// that the player needn't search for the last one. These enemies come through portals, at a
// position where the hero has stood before.
class EnemiesLeft : public engine::Component {
 public:
  static void Describe(engine::Description<EnemiesLeft>& d) {
    d.Needed("fight", &EnemiesLeft::fight)
        .Field("room", &EnemiesLeft::room)
        .Field("middle", &EnemiesLeft::middle)
        .Field("reach", &EnemiesLeft::reach)
        .Needed("board", &EnemiesLeft::board)
        .Needed("text", &EnemiesLeft::text)
        .Field("shown", &EnemiesLeft::shown)
        .Deferred("portalTemplate", &EnemiesLeft::portalTemplate);
  }

 protected:
  void Update() override {
    const Player* player = Player::Current();
    if (!player || player->Dead() || !IsFoughtBy(*player)) {
      board->SetActive(false);
      trail.clear();
      unseenFor = 0;
      return;
    }
    UpdateLine();
    RecordTrail(*player);
    BringUnseenEnemies();
  }

 private:
  bool IsFoughtBy(const Player& player) const {
    if (room) return room->IsShut();
    const engine::SceneObject& at = middle ? *middle : Object();
    return fight->GoesOn() && Distance(player.Object().Position(), at.Position()) < reach;
  }

  void UpdateLine() {
    std::string line;
    if (fight->RoundCount() > 1) {
      line = Format(Localize("RoundOf"), fight->CurrentRound(), fight->RoundCount());
    }
    if (fight->Left() > 0) {
      if (!line.empty()) line += "  \u00b7  ";
      line += Format(Localize("FoesLeft"), fight->Left());
    }
    text->SetText(line);
    const bool wasShown = board->IsActive();
    board->SetActive(!line.empty());
    if (!wasShown && board->IsActive()) shown();
  }

  // Adds the hero's position to "trail" while the hero stands on the ground. Leaves out positions
  // that are close to the previous one.
  void RecordTrail(const Player& player) {
    constexpr float step = 20;
    constexpr std::size_t longest = 40;
    const auto* walk = dynamic_cast<const GroundWalk*>(player.Walk());
    const engine::Vector2 at = player.Object().Position();
    if (!walk || !walk->Grounded() || (!trail.empty() && Distance(trail.back(), at) < step)) return;
    trail.push_back(at);
    if (trail.size() > longest) trail.erase(trail.begin());
  }

  void BringUnseenEnemies() {
    // After this many seconds without an enemy on the screen, some enemies are brought to the hero.
    constexpr float maxUnseenTime = 4;
    constexpr std::size_t atOnce = 3;
    const engine::Camera* camera = engine::Camera::Main();
    auto foes = fight->Foes();
    if (!camera || foes.empty()) return;
    const auto isSeen = [view = camera->View()](const MobCharacter* foe) {
      return foe->Object().IsActive() && view.Contains(foe->Object().Position());
    };
    unseenFor = std::ranges::any_of(foes, isSeen) ? 0 : unseenFor + Time().Delta();
    if (unseenFor < maxUnseenTime) return;
    unseenFor = 0;
    foes.resize(std::min(foes.size(), atOnce));
    for (MobCharacter* foe : foes) BringClose(*foe);
  }

  void BringClose(MobCharacter& foe) {
    constexpr engine::Vector2 aboveGround{0, 24};
    ILocation* place = ILocation::Current();
    if (!place) return;
    const engine::Vector2 at = PlaceNearPlayer() + aboveGround;
    portalTemplate.CreateAt(at, &place->Root()).Initialize([at, foe = engine::Ref(&foe)] {
      if (!foe || foe->Dead() || !Player::Current()) return;
      foe->Object().SetActive(true);
      foe->Object().SetPosition(at);
      foe->SetTargetIfAggressive(*Player::Current());
    });
  }

  // Returns the latest recorded position that isn't close to the hero. If all of them are close,
  // returns the oldest one.
  engine::Vector2 PlaceNearPlayer() const {
    constexpr float away = 90;
    const engine::Vector2 player = Player::Current()->Object().Position();
    const auto behind = std::find_if(trail.rbegin(), trail.rend(), [&](engine::Vector2 each) {
      return Distance(each, player) >= away;
    });
    if (behind != trail.rend()) return *behind;
    return trail.empty() ? player : trail.front();
  }

  engine::Ref<IFight> fight;
  // "room", "middle" and "reach" say when the number of enemies is shown. With a room, it is shown
  // while this room is closed. Without a room, it is shown while the fight goes on and the hero is
  // within "reach" of "middle", or of this object if "middle" is null.
  engine::Ref<ClosedRoom> room;
  engine::Ref<engine::SceneObject> middle;
  float reach = 400;
  engine::Ref<engine::SceneObject> board;
  engine::Ref<engine::Label> text;
  engine::AuthoredEvent<> shown;
  engine::TemplateOf<SpawnerPortal> portalTemplate;

  std::vector<engine::Vector2> trail;
  float unseenFor = 0;
};
ENGINE_CLASS(EnemiesLeft);

}  // namespace
}  // namespace game
