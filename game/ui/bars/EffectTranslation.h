#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class Effect;

// One effect that acts on a character: its icon, how long it still lasts, and how often it has
// been applied. Without an effect it is hidden. Told anew in every frame, it writes only what has
// changed and needs no memory.
class EffectTranslation : public engine::Component {
 public:
  // How helpful effects look, and how harmful ones.
  struct Look {
    engine::Ref<engine::Sprite> frame;
    engine::Ref<engine::Sprite> fill;
    engine::Ref<engine::Sprite> background;

    static void Describe(engine::Description<Look>& d);
  };

  void SetTranslation(const Effect* effect);

  static void Describe(engine::Description<EffectTranslation>& d);

 private:
  void ShowDuration(const Effect& effect);

  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Image> background;
  engine::Ref<engine::Image> frame;
  engine::Ref<engine::Image> fill;
  engine::Ref<engine::Label> currentDurationText;
  engine::Ref<engine::Label> stacksText;
  Look positive;
  Look negative;
};

}  // namespace game
