// Lets the hero search a location as a quest tells the player to: the hero goes on until something
// nearby offers the right button, and climbs up to it.
#include <cmath>
#include <cstdio>
#include <deque>
#include <optional>
#include <set>

#include "engine/content/Assets.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/characters/LineOfSight.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/GroundWalk.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/core/Localization.h"
#include "game/items/ItemAsset.h"
#include "game/items/containers/PlayerItems.h"
#include "game/quests/QuestNote.h"
#include "game/world/interaction/Interactables.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/maps/MapMarks.h"
#include "tests/drive/Driver.h"
#include "tests/drive/Errands.h"
#include "tests/drive/Fighter.h"

namespace drive {

using engine::Key;
using engine::SceneObject;
using engine::Vector2;
using game::Player;

namespace {

constexpr float cell = 16;
constexpr float jump = 64;  // in world units; how high the hero can safely jump

// All positions in the area around two points at which the hero can stand. There is at most one for
// each cell of the map.
std::vector<Vector2> FootholdsAround(Vector2 one, Vector2 other) {
  constexpr float beside = 220, above = 100;
  const float left = std::floor((std::min(one.x, other.x) - beside) / cell) * cell + cell / 2;
  const float right = std::max(one.x, other.x) + beside;
  const float top = std::max(one.y, other.y) + above, bottom = std::min(one.y, other.y) - above;
  std::vector<Vector2> all;
  for (float x = left; x < right; x += cell) {
    for (float y = top; y > bottom; y -= cell) {
      const Vector2 from{x, y};
      if (game::GamePhysics::IsInsideDefault(from)) continue;
      if (auto ground = game::GamePhysics::GroundBelow(from, cell)) all.push_back(*ground);
    }
  }
  return all;
}

// Whether the hero can get from one position to the other by a single step, jump or fall.
bool IsOneLeap(Vector2 from, Vector2 to) {
  constexpr float farthest = 4.5f * cell;
  const Vector2 way = to - from;
  if (std::abs(way.x) > farthest || way.y > jump || way == Vector2{}) return false;
  const float over = std::max(from.y, to.y) + cell;
  return game::CanGo({from.x, over}, {to.x, over}) &&
         game::CanGo({from.x, from.y + 4}, {from.x, over});
}

std::size_t Nearest(const std::vector<Vector2>& places, Vector2 to) {
  std::size_t nearest = 0;
  for (std::size_t i = 0; i < places.size(); ++i) {
    if (Distance(places[i], to) < Distance(places[nearest], to)) nearest = i;
  }
  return nearest;
}

// Looks for the way to the goal with the fewest jumps, and returns the first position on that way.
// Null if there is no way.
std::optional<Vector2> NextFoothold(Vector2 feet, Vector2 goal) {
  const std::vector<Vector2> places = FootholdsAround(feet, goal);
  if (places.empty()) return std::nullopt;
  // Search from the goal back to the hero. So the first way that is found also tells where the hero
  // has to go first.
  const std::size_t start = Nearest(places, feet), end = Nearest(places, goal);
  std::vector<bool> seen(places.size());
  std::deque<std::size_t> toLookAt{end};
  seen[end] = true;
  while (!toLookAt.empty()) {
    const std::size_t place = toLookAt.front();
    toLookAt.pop_front();
    for (std::size_t i = 0; i < places.size(); ++i) {
      if (seen[i] || !IsOneLeap(places[i], places[place])) continue;
      if (i == start) return places[place];
      seen[i] = true;
      toLookAt.push_back(i);
    }
  }
  return std::nullopt;
}

bool IsQuiet(const View& view, float far) {
  const Vector2 own = Player::Current()->Object().Position();
  return std::ranges::none_of(view.There().foes, [&](const game::MobCharacter* foe) {
    const Vector2 way = foe->Object().Position() - own;
    return std::abs(way.x) < far && std::abs(way.y) < far;
  });
}

// The nearest thing that offers a button with this name at present. Null if there is none.
const SceneObject* NearestWith(const std::string& button, engine::Scene& scene) {
  const Vector2 own = Player::Current()->Object().Position();
  const SceneObject* nearest = nullptr;
  for (auto* each : scene.FindAll<game::Interactable>()) {
    const auto* box = each->Object().Get<engine::BoxCollider>();
    if (!box || !box->Enabled() || each->InteractableData().Name != button) continue;
    const SceneObject& object = each->Object();
    if (!nearest || Distance(object.Position(), own) < Distance(nearest->Position(), own)) {
      nearest = &object;
    }
  }
  return nearest;
}

float HealthOf(const std::vector<const game::MobCharacter*>& foes) {
  float health = 0;
  for (const auto* foe : foes) health += foe->Stats().health.CurrentValue();
  return health;
}

std::string Describe(const View& view) {
  auto place = [](const SceneObject& object) {
    const Vector2 at = object.Position();
    return std::to_string(static_cast<int>(at.x)) + ", " + std::to_string(static_cast<int>(at.y));
  };
  std::string text = "The hero is at " + place(Player::Current()->Object());
  const auto& foes = view.There().foes;
  if (!foes.empty()) text += ", " + foes[0]->Object().name + " at " + place(foes[0]->Object());
  return text + ". ";
}

}  // namespace

// Runs and jumps to a position that is one step or jump away. Gives up after a moment.
void Driver::Leap(Vector2 to) {
  constexpr double longest = 1.6;
  constexpr float near = 5;
  for (double leapt = 0; leapt < longest; leapt += frameLength) {
    const Player& player = *Player::Current();
    const View view{App().world.scene, App().world.Get<engine::Physics>()};
    const Vector2 feet = player.GetButtomPosition(), way = to - feet;
    auto* walk = dynamic_cast<const game::GroundWalk*>(player.Walk());
    const bool stands = walk && walk->Grounded();
    if (stands && std::abs(way.x) < near && std::abs(way.y) < near) break;
    std::set<Key> keys;
    if (std::abs(way.x) > near - 1) keys.insert(way.x < 0 ? Key::Left : Key::Right);
    const bool isHigher = way.y > near, isOverPit = view.IsPit(feet + Vector2{way.x / 2, 0});
    if (stands && (isHigher || isOverPit)) keys.insert(Key::Space);
    Hold(keys);
    Run(frameLength);
  }
  Hold(std::set<Key>());
}

// Jumps from ledge to ledge up to the goal. Returns false if there is no way, or as soon as a
// monster comes near.
bool Driver::Climb(Vector2 goal) {
  constexpr int patience = 30;
  constexpr float near = 14, tooClose = 90, drop = 60;
  goal = game::GamePhysics::GroundBelow(goal + Vector2{0, 8}, drop).value_or(goal);
  for (int leaps = 0; leaps < patience; ++leaps) {
    const Player& player = *Player::Current();
    const View view{App().world.scene, App().world.Get<engine::Physics>()};
    if (player.Dead() || !IsQuiet(view, tooClose)) return false;
    const Vector2 feet = player.GetButtomPosition();
    if (std::abs(feet.x - goal.x) < near && std::abs(feet.y - goal.y) < near) return true;
    const auto next = NextFoothold(feet, goal);
    if (!next) return false;
    Leap(*next);
  }
  return false;
}

void Driver::OpenWorldMap() {
  OpenBag();
  Tap({"HeroPanel/Map"});
  Run(2.5);
}

void Driver::ChooseOnMap(const std::string& place) {
  Tap({"Page/" + place});
  Run(0.5);
  if (Sees("", "Location")) Tap({"Location/Travel"});
  Run(3);
}

void Driver::Travel(const std::string& place) {
  OpenWorldMap();
  ChooseOnMap(place);
}

// Goes back to the location in which the hero died. The hero has been revived in town and starts
// there.
void Driver::ComeBack(const engine::Ref<game::LocationAsset>& place) {
  const auto& manager = *game::LocationManager::Instance();
  if (!place && openedMap.empty()) Fail("no map is known that leads to where the hero died");
  if (!place) return OpenMap(openedMap);
  if (place == &manager.CurrentLocation()->Asset()) return;
  // The world map leads only to locations that the hero has unlocked, usually by touching their
  // road stone (a checkpoint). To all other locations, the hero has to walk.
  if (!manager.IsVisited(*place)) return Leave({"ToField"});
  OpenWorldMap();
  for (const auto* each : App().world.scene.FindAll<game::LocationUI>()) {
    if (place == &each->LocationBase()) return ChooseOnMap(each->Object().name);
  }
  Fail("no way leads back to " + place->Id());
}

// Uses a map (an item) and travels to its location. If the bag has no such map, buys one. If the
// hero can't pay for it, first earns the money in the mine.
void Driver::OpenMap(const Words& words) {
  const std::string& key = words[0];
  auto& assets = App().world.Get<engine::Assets>();
  Player& player = *Player::Current();
  const auto map = assets.Get<game::ItemAsset>(key);
  if (!map) Fail("there is no map " + key);
  if (game::PlayerItems::Of(player).Inventory().GetAmount(*map) == 0) {
    Errands errands(player, assets);
    for (int patience = 5; !errands.TryBuy("shops/tamsin", key, 1); --patience) {
      if (patience == 0) Fail("the hero can't pay for " + key);
      Journey({"devtools/to_workings", "ToLeaves", "10"});
      GoHome();
    }
    std::printf("buys another map\n");
  }
  Pick(game::Localize(map->Name()));
  Tap({"Use"});
  Run(0.5);
  if (words.size() > 1) Tap({"     " + words[1]});  // the blanks leave room for an icon
  Tap({"Location/Travel"});
  Run(4);
  openedMap = words;
}

// Lets the hero go on through the location, and come back after a death. Ends when the hero stands
// at the object that "find" returns, or when "isDone" returns true.
void Driver::GoOn(const std::function<const SceneObject*()>& find,
                  const std::function<bool()>& isDone) {
  const double longest = care == Care::Full ? 2400 : 7200;
  constexpr double aVisit = 240, aWave = 60, aDuel = 480, aWhile = 15, aMoment = 3;
  constexpr float inSight = 220;
  engine::Ref place = &game::LocationManager::Instance()->CurrentLocation()->Asset();
  CarefulFighter fighter(care);
  double came = 0, moved = 0, tried = 0, won = 0;
  float furthest = 0, health = 0;
  std::size_t count = 0;
  for (double gone = 0; !isDone(); gone += aLook) {
    if (Player::Current()->Dead()) {
      GetUp();
      moved = gone;
      furthest = 0;
    }
    // After a while without progress, leave the location and enter it anew. The hero may have run
    // past the object and be unable to get back to it, or some monster may be unbeatable. If no
    // monster is left, don't wait that long.
    const double aStay = count == 0 ? aWave : aVisit;
    if (gone > came + aStay || gone > won + aDuel) {
      came = moved = won = gone;
      furthest = 0;
      Hold(std::set<Key>());
      GoHome();
      ComeBack(place);
    }
    const View view{App().world.scene, App().world.Get<engine::Physics>()};
    if (gone > longest)
      Fail("the search has found nothing more. " + Describe(view) + EverythingVisible());
    const float own = Player::Current()->Object().Position().x;
    const bool isQuiet = IsQuiet(view, inSight);
    const SceneObject* thing = find();
    const float way = thing ? thing->Position().x - own : 1e6f;
    if (isQuiet && gone > tried + aMoment) {
      ReadGuide();
      LookAfterHero();
      const double began = App().world.clock.Time();
      if (std::abs(way) < inSight && Climb(thing->Position())) break;
      // If no way leads up to the object, go on elsewhere before the next attempt. Do so for as
      // long as this attempt has taken.
      tried = gone + App().world.clock.Time() - began;
    }
    const auto& foes = view.There().foes;
    const float healthNow = HealthOf(foes);
    if (own > furthest + 5 || foes.size() < std::exchange(count, foes.size())) won = gone;
    if (own > furthest + 5 || healthNow != std::exchange(health, healthNow)) {
      moved = came = gone;
    }
    furthest = std::max(furthest, own);
    if (gone > moved + aWhile) {
      moved = gone;
      if (!PullLever(own)) {
        // The fighter remembers which monsters seemed out of reach. Replace it by a new one, which
        // tries them again.
        fighter = CarefulFighter(care);
        // The hero may be jumping at an edge in vain. Go back a little, for a longer run-up.
        Hold(std::set{Key::Left});
        Run(1);
      }
    }
    // A gate may stay closed until all monsters are dead, so go back to monsters that the hero has
    // passed.
    const bool turnsBack = !thing && gone > moved + aMoment && !foes.empty();
    fighter.goal = turnsBack ? foes[0]->Object().Position().x : own + way;
    Hold(fighter.Keys(view));
    Run(aLook);
  }
  Hold(std::set<Key>());
}

// Finds something in the location that offers this button, and taps the button. If the title of a
// quest is given, taps the button of one thing after another until the present step of this quest
// is done.
void Driver::Seek(const Words& words) {
  constexpr int patience = 6, most = 20;
  const std::string& button = words[0];
  std::function<bool()> isDone = [] { return false; };
  if (words.size() > 1) isDone = StepOf(words[1]);
  for (int found = 0; found < most && !isDone(); ++found) {
    for (int i = 0; i < patience && !isDone() && !IsOffered(button); ++i) {
      GoOn([&] { return NearestWith(button, App().world.scene); }, isDone);
      Run(0.3);
    }
    const bool isTapped = !isDone() && TapOffered(button);
    Run(1);
    if (isTapped && words.size() == 1) return;
  }
}

void Driver::Explore(const std::string& title) {
  GoOn([] { return nullptr; }, StepOf(title));
}

// Returns a function. That function returns true as soon as the present step of the quest is done.
std::function<bool()> Driver::StepOf(const std::string& title) {
  const auto& taken = game::QuestNote::Of(*Player::Current()).TakenQuests();
  const auto found = std::ranges::find(taken, title, &game::Quest::GetLocalizedName);
  if (found == taken.end()) Fail("\"" + title + "\" hasn't been taken on");
  const engine::Ref<game::Quest> quest = found->get();
  return [quest, step = quest->CurrentStep()] {
    return quest->IsCompleted() || quest->CurrentStep() != step;
  };
}

}  // namespace drive
