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

// What stands over a person's head: the name, and above it perhaps a mark. The first time that the
// player comes to see a mark it chimes.
class NpcMark : public engine::Component {
 public:
  void SetName(const std::string& name);
  void SetMark(engine::Ref<engine::Sprite> sprite, bool isNews);
  // The person is on the screen now, or isn't any more.
  void SetSeen(bool seen);

  // All of them, while somebody's window is open.
  static void HideAll();
  static void RevealAll();

  static void Describe(engine::Description<NpcMark>& d);

 private:
  void Chime();

  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::Image> image;
  engine::Ref<AsyncAlphaChanger> fade;
  bool isSeen = false;
  bool isNews = false;  // and nobody has seen it yet
};

}  // namespace game
