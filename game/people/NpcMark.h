#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class AsyncAlphaChanger;

// Shows the name of an NPC above its head, and a mark above the name if there is one. Plays a sound
// when a new mark is on the screen for the first time.
class NpcMark : public engine::Component {
 public:
  void SetName(const std::string& name);
  void SetMark(engine::Ref<engine::Sprite> sprite, bool playsSound);
  // Call this when the NPC enters or leaves the screen.
  void SetSeen(bool seen);

  // These functions hide and show the marks of all NPCs. The marks are hidden while an NPC's window
  // is open.
  static void HideAll();
  static void RevealAll();

  static void Describe(engine::Description<NpcMark>& d);

 private:
  void Chime();

  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::Image> image;
  engine::Ref<AsyncAlphaChanger> fade;
  bool isSeen = false;
  bool soundPending = false;  // whether the mark's sound is still to be played
};

}  // namespace game
