#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/Color.h"
#include "engine/object/Event.h"
#include "engine/object/Geometry.h"
#include "game/core/LogMessage.h"

namespace game {

class Character;
class Item;

// Where parts of the game that don't know each other exchange notices. Each kind has many who
// raise it and one or two who listen.
class GlobalEvents {
 public:
  static inline engine::Event<const std::string&> LogEvent;
  static inline engine::Event<float> ShakeEvent;
  static inline engine::Event<float, engine::Vector2> ShakeDistanceEvent;
  static inline engine::Event<const std::string&, const engine::Color&> WarningEvent;
  static inline engine::Event<const engine::Rect&> ThreatEvent;
  static inline engine::Event<float, Character*> DamageDealtEvent;
  static inline engine::Event<const LogMessage&> LogMessageEvent;
  static inline engine::Event<bool, Item&> ItemDragEvent;
  static inline engine::Event<Item&, engine::Vector2> ItemPickedUpEvent;
  static inline engine::Event<const std::vector<std::shared_ptr<Item>>&, bool> ItemsReceivedEvent;

  // A line for developers.
  static void CallLog(const std::string& info) { LogEvent(info + "\n"); }
  // A text for the player, translated already. Red says that something can't be done.
  static void CallWarning(const std::string& info, const engine::Color& color = {1, 0, 0}) {
    WarningEvent(info, color);
  }
  // Good to know, but nothing to react to.
  static void SendLogMessage(const LogMessage& message) { LogMessageEvent(message); }
  // Shakes the camera; with a position, less the farther away it is.
  static void CallShake(float power) { ShakeEvent(power); }
  static void CallShake(float power, engine::Vector2 position) {
    ShakeDistanceEvent(power, position);
  }
  // In each frame, where an enemy is seen that winds up.
  static void CallThreat(const engine::Rect& bounds) { ThreatEvent(bounds); }
  static void CallDamageDealt(float damage, Character* attacker) {
    DamageDealtEvent(damage, attacker);
  }
  // True when the player begins to drag an item, false when it is let go. None counts for nothing.
  static void CallItemDrag(bool begins, Item* item) {
    if (item) ItemDragEvent(begins, *item);
  }
  // Also for what quests and places give. The position is where it came from.
  static void CallItemPickedUp(Item& item, engine::Vector2 position) {
    ItemPickedUpEvent(item, position);
  }
  // Several at once, to be shown, perhaps with the best first. Hand over copies: the items
  // themselves may be gone by then.
  static void CallItemsReceived(const std::vector<std::shared_ptr<Item>>& copies, bool bestFirst) {
    ItemsReceivedEvent(copies, bestFirst);
  }
};

}  // namespace game
