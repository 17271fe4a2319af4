/*
 * Turns calls made once per frame into key or finger events at a limited rate, and keeps count of
 * how the game answers them. Taking pickups and pressing in vain share one time stamp, so a press
 * for either delays the next press for both. Failed presses add to a streak that a success ends,
 * and the totals are printed on destruction.
 */
#include "tests/drive/QuickHands.h"

#include <algorithm>
#include <cstdio>

#include "engine/App.h"
#include "engine/content/Assets.h"
#include "engine/device/Input.h"
#include "game/characters/actors/Player.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemAssetInfo.h"
#include "game/items/ItemInstance.h"
#include "game/loot/DropManager.h"
#include "game/ui/messages/Interactions.h"
#include "tests/drive/Driver.h"

namespace drive {

using engine::InputEvent;
using engine::Vector2;
using game::InteractTranslation;

QuickHands::~QuickHands() {
  std::printf("quick presses: %d accepted, %d ignored, at most %d in a row\n", heard, lost, most);
}

bool QuickHands::AreReady(engine::App& app) const {
  constexpr double apart = 1.0 / 3;
  // The absolute difference also copes with a clock that starts again: at 2 after a press at 500,
  // the difference is 498, so presses go on.
  return std::abs(app.world.clock.RealTime() - pressedAt) >= apart;
}

void QuickHands::Press(engine::App& app, Vector2 place, bool byKey) {
  constexpr int finger = 90;
  using Kind = InputEvent::Kind;
  pressedAt = app.world.clock.RealTime();
  for (const bool down : {true, false}) {
    InputEvent event;
    event.kind =
        byKey ? (down ? Kind::KeyDown : Kind::KeyUp) : (down ? Kind::FingerDown : Kind::FingerUp);
    event.key = engine::Key::F;
    event.finger = finger;
    event.position = place;
    app.world.Get<engine::Input>().Push(event);
  }
}

void QuickHands::Take(engine::App& app, bool byKey) {
  // Between presses this leaves areTaking as the last look set it.
  if (!AreReady(app)) return;
  constexpr int lies = 2;  // the urgency of buttons for pickups that fit into the bag
  const auto buttons = app.world.scene.FindAll<InteractTranslation>();
  const auto found = std::ranges::find(buttons, lies, &InteractTranslation::Urgency);
  areTaking = found != buttons.end();
  if (areTaking) Press(app, MiddleOf((*found)->Object()), byKey);
}

bool QuickHands::HasKey(const engine::SceneObject& element) {
  const auto* button = element.GetInParents<InteractTranslation>();
  const auto* keys = element.GetInParents<game::InteractorUI>();
  // Without the null check, two missing targets would count as equal.
  return button && keys && button->WorldTarget() && keys->WorldTarget() == button->WorldTarget();
}

bool QuickHands::Distract(engine::App& app, const engine::SceneObject& element) {
  if (!element.GetInParents<InteractTranslation>()) return false;
  const auto wood = app.world.Get<engine::Assets>().Get<game::ItemAsset>("items/resources/wood");
  game::DropManager::DropItem(game::ItemAssetInfo(wood, 1).GetItemInstance(),
                              game::Player::Current()->Object().Position(), {});
  return true;
}

void QuickHands::PressInVain(engine::App& app, const std::string& wanted, Vector2 place,
                             bool byKey) {
  constexpr int patience = 4;
  if (!AreReady(app)) return;
  Press(app, place, byKey);
  ++lost;
  // Only presses really sent reach this line. The fifth in a row makes inVain 5, which exceeds the
  // patience of 4 and fails the test.
  most = std::max(most, ++inVain);
  if (inVain > patience) Fail("\"" + wanted + "\" ignores quick presses for too long");
}

void QuickHands::Succeed() {
  ++heard;
  inVain = 0;
}

}  // namespace drive
