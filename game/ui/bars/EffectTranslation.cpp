/*
 * Fills one effect icon with sprites, remaining time and stack count, or hides it when there is no
 * effect. SetTranslation does the work and leaves the time text to ShowDuration; both format
 * numbers in a small buffer on the stack.
 */
#include "game/ui/bars/EffectTranslation.h"

#include <charconv>
#include <cmath>

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "game/effects/status/Effect.h"

namespace game {
namespace {

constexpr long secondsInMinute = 60;

// A number with its unit as a text. The text lies in a fixed buffer, because it changes often and
// shouldn't allocate memory each time.
class ShortText {
 public:
  // A 64-bit number takes at most 20 characters, so a unit of up to 12 fits. The length isn't
  // checked, and no terminating zero is written.
  ShortText(long number, std::string_view unit = "") {
    char* end = std::to_chars(text.data(), text.data() + text.size(), number).ptr;
    end = std::ranges::copy(unit, end).out;
    length = static_cast<std::size_t>(end - text.data());
  }
  // The view points into this object, so a temporary ShortText serves only within the same full
  // expression, as in the SetText calls below.
  operator std::string_view() const { return {text.data(), length}; }

 private:
  std::array<char, 32> text;
  std::size_t length;
};

}  // namespace

ENGINE_CLASS(EffectTranslation);

void EffectTranslation::Look::Describe(engine::Description<Look>& d) {
  d.Needed("frame", &Look::frame)
      .Needed("fill", &Look::fill)
      .Needed("background", &Look::background);
}

void EffectTranslation::Describe(engine::Description<EffectTranslation>& d) {
  d.Needed("icon", &EffectTranslation::icon)
      .Needed("background", &EffectTranslation::background)
      .Needed("frame", &EffectTranslation::frame)
      .Needed("fill", &EffectTranslation::fill)
      .Needed("currentDurationText", &EffectTranslation::currentDurationText)
      .Needed("stacksText", &EffectTranslation::stacksText)
      .Field("positive", &EffectTranslation::positive)
      .Field("negative", &EffectTranslation::negative);
}

void EffectTranslation::SetTranslation(const Effect* effect) {
  Object().SetActive(effect != nullptr);
  if (!effect) return;
  const Look& look = effect->IsNegative() ? negative : positive;
  icon->SetSprite(effect->Icon());
  frame->SetSprite(look.frame);
  fill->SetSprite(look.fill);
  // An effect without a maximum duration shows a full icon, and nothing is divided by 0.
  fill->SetFillAmount(effect->MaxDuration() > 0 ? effect->CoefDurationLeft() : 1);
  background->SetSprite(effect->Background() ? effect->Background() : look.background);
  ShowDuration(*effect);
  int stacks = effect->CurrentStacks();
  stacksText->SetText(stacks > 1 ? std::string_view(ShortText(stacks)) : "");
}

void EffectTranslation::ShowDuration(const Effect& effect) {
  if (effect.DurationType() == DurationType::Manual) return currentDurationText->SetText("-");
  // The clamp keeps the result within even a 32-bit long. Rounding comes before the choice of
  // unit: 59.6 becomes 60 and shows "1 min", and 119 seconds also show "1 min", because the
  // division drops the rest.
  long seconds = std::lrint(std::clamp(effect.CurrentDuration(), 0.0f, 1e9f));
  currentDurationText->SetText(seconds < secondsInMinute
                                   ? ShortText(seconds)
                                   : ShortText(seconds / secondsInMinute, " min"));
}

}  // namespace game
