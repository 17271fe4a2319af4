// Steps for what a player does between fights: talking to NPCs, using things, travelling, and
// looking into the bag.
#include <algorithm>
#include <cstdio>
#include <set>
#include <utility>

#include "game/characters/actors/Player.h"
#include "game/core/GameTimer.h"
#include "game/core/Localization.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/world/locations/LocationManager.h"
#include "tests/drive/Driver.h"

namespace drive {

using game::Player;

// Goes to an NPC, chooses the quest with this title, and agrees to what the NPC says. By that, the
// hero takes the quest on, continues it or hands it in.
void Driver::Talk(const Words& words) {
  constexpr double aMoment = 0.4;
  Walk({words[0]});
  // The first tap may not open the NPC's window, because its button may belong to something else
  // within reach, such as a rock to break.
  constexpr int patience = 5;
  for (int i = 0; i < patience && !Sees("", "Person"); ++i) {
    if (i > 0) Walk({words[0]});
    if (!Sees("", "Action1")) continue;  // a fight has led the hero away from the NPC
    Tap({Sees("Interactions", "Talk") ? "Interactions/Talk" : "Interactions/Action1"});
    Run(aMoment);
  }
  Tap({"Person/" + words[1]});
  Run(aMoment);
  for (const char* agree : {"Accept", "Finish", "Okay"}) {
    if (!Sees("", agree)) continue;
    Tap({agree});
    break;
  }
  Run(2 * aMoment);
  if (Sees("", "Cutscene")) Skip("Cutscene");  // the talk may lead to the last scene of the story
  if (Sees("", "Person")) Tap({"Person/Close"});
  Run(aMoment);
  if (doubts) Doubt(words[0], words[1]);
}

bool Driver::IsOffered(const std::string& button) { return Sees("text", "\"" + button + "\""); }

// Taps the button of something in the world. Returns false if an attack has pushed the hero away
// from that thing before the finger was lifted.
bool Driver::TapOffered(const std::string& button) {
  constexpr double aMoment = 0.05;
  Press(button, true);
  Run(aMoment);
  const bool isTapped = IsOffered(button) || fingers[button] == asKey;
  Press(button, false);
  Run(aMoment);
  return isTapped;
}

// Goes to a thing in the world, and taps its button. Tries again if a fight leads the hero away.
void Driver::Use(const Words& words) {
  constexpr int patience = 12;
  const std::string& button = words[1];
  for (int i = 0; i < patience; ++i) {
    if (!IsOffered(button)) {
      Walk({words[0]});
      Run(0.3);
    }
    if (IsOffered(button) && TapOffered(button)) return Run(0.5);
    // The hero may stand on a ledge above the thing. Run off the ledge, to the left and to the
    // right in turn.
    Hold(std::set{i % 2 == 0 ? engine::Key::Left : engine::Key::Right});
    Run(0.8);
    Hold(std::set<engine::Key>());
  }
  Fail("the hero can't reach \"" + button + "\". " + EverythingVisible());
}

// Leaves the location through this exit. The exit's button appears only a few steps beyond the
// exit's object, to the right or to the left.
void Driver::Leave(const Words& words) {
  double longest = 1.5;
  Walk(words);
  for (engine::Key side : {engine::Key::Right, engine::Key::Left}) {
    Hold(std::set{side});
    for (double gone = 0; gone < longest && !Sees("text", "\"Travel\""); gone += frameLength) {
      Run(frameLength);
    }
    longest *= 2;  // from here, the other side is twice as far away
  }
  Hold(std::set<engine::Key>());
  Run(0.3);
  Tap({"Travel"});
  Run(0.5);
  if (Sees("", "Location")) Tap({"Location/Travel"});  // an exit that leads to town opens no window
  Run(2);
}

// Returns to town by the button in the pause menu.
void Driver::GoHome() {
  if (game::LocationManager::Instance()->IsInTown()) return;
  ReadGuide();
  Press("Escape", true);
  Press("Escape", false);
  Run(0.4);
  Tap({"Town"});
  Run(0.4);
  Tap({"Popups/Button"});
  Run(2);
}

// Closes all open guides (windows that explain the game). They pause the game.
void Driver::ReadGuide() {
  for (const auto& [button, text] : {std::pair("Next", "NextPage"), {"Finish", "Understood"}}) {
    while (Sees("Guide", game::Localize(text))) {
      // Release all keys: a key that was pressed while a guide was open does nothing after the
      // guide has closed.
      Hold(std::set<engine::Key>());
      Tap({std::string("Guide/") + button});
      Run(0.5);
    }
  }
}

// Opens the bag. Closes all guides that are open before or that open together with the bag.
void Driver::OpenBag() {
  ReadGuide();
  Tap({"Bag"});
  Run(0.5);
  ReadGuide();
}

// Opens the bag, turns to the page with this item, and taps the item.
void Driver::Pick(const std::string& name) {
  constexpr int onAPage = 24;
  const auto& slots = game::PlayerItems::Of(*Player::Current()).Inventory().Slots();
  const auto found = std::ranges::find_if(slots, [&name](const game::ItemSlot& slot) {
    return slot.Item() && slot.Item()->LocalizedName() == name;
  });
  if (found == slots.end()) Fail("there is no \"" + name + "\" in the bag");
  const auto place = static_cast<int>(found - slots.begin());
  OpenBag();
  // The bag opens at the page that was shown last.
  const int ahead = place / onAPage + 1 - std::stoi(Showing("Inventory/Page"));
  for (int i = 0; i < std::abs(ahead); ++i) {
    Tap({ahead > 0 ? "Inventory/Next" : "Inventory/Previous"});
    Run(0.3);
  }
  Tap({"Inventory/Slot" + std::to_string(place % onAPage + 1)});
  Run(0.3);
}

void Driver::Tell(const std::string& about) {
  if (!Player::Current()) return;  // no hero exists while the game shows the menu
  Player& player = *Player::Current();
  const auto& health = player.Stats().health;
  const engine::Vector2 place = player.Object().Position();
  std::printf(
      "%5.1f min  level %2d  gold %7d  gear %5d  deaths %2d  health %.0f of %.0f  at %.0f, %.0f  "
      "%s\n",
      static_cast<double>(game::GameTimer::CurrentTime()) / 60, player.Lvl(),
      game::PlayerItems::Of(player).Wallet().Gold(),
      player.Object().Get<game::Equipment>()->GearScore(), deaths, health.CurrentValue(),
      health.MaxValue(), place.x, place.y, about.c_str());
  std::fflush(stdout);
}

}  // namespace drive
