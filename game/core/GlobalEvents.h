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

// Events through which modules notify each other without knowing each other. Each event has many
// senders and one or two listeners.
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

  // Logs a line for developers.
  static void CallLog(const std::string& info) { LogEvent(info + "\n"); }
  // Shows a message to the player. `info` must already be translated. Red, the default, is for
  // messages that say that something can't be done.
  static void CallWarning(const std::string& info, const engine::Color& color = {1, 0, 0}) {
    WarningEvent(info, color);
  }
  // Adds a line to the log on the player's screen, for news to which the player needn't react.
  static void SendLogMessage(const LogMessage& message) { LogMessageEvent(message); }
  // Shakes the camera. With a position, the shake is weaker the farther away the position is.
  static void CallShake(float power) { ShakeEvent(power); }
  static void CallShake(float power, engine::Vector2 position) {
    ShakeDistanceEvent(power, position);
  }
  // Reports an enemy who is about to attack. The bounds are the area in the world that this enemy
  // covers. Controls on the screen become see-through while they hide this area. Call this in each
  // frame until the attack begins.
  static void CallThreat(const engine::Rect& bounds) { ThreatEvent(bounds); }
  static void CallDamageDealt(float damage, Character* attacker) {
    DamageDealtEvent(damage, attacker);
  }
  // `begins` is true when the player starts to drag an item, and false when the player lets go of
  // it. Does nothing if the item is null.
  static void CallItemDrag(bool begins, Item* item) {
    if (item) ItemDragEvent(begins, *item);
  }
  // Call this for each item that the hero gets, also for items that quests and locations give.
  // `position` is where the item came from.
  static void CallItemPickedUp(Item& item, engine::Vector2 position) {
    ItemPickedUpEvent(item, position);
  }
  // Shows several received items at once. If bestFirst is true, the best item comes first. Pass
  // copies: the items themselves may be destroyed before they are shown.
  static void CallItemsReceived(const std::vector<std::shared_ptr<Item>>& copies, bool bestFirst) {
    ItemsReceivedEvent(copies, bestFirst);
  }
};

}  // namespace game
