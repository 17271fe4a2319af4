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

// Shows one effect that acts on a character: its icon, how long it still lasts, and its number of
// stacks. Hidden while there is no effect. SetTranslation is called in every frame, so it changes
// only what is new and allocates no memory.
class EffectTranslation : public engine::Component {
 public:
  // The sprites around the icon. Helpful and harmful effects have different ones.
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
