/*
 * Moves the fills and the opacity of bars a little in each frame. Most calls only store a target,
 * a flag or a timer, and the Update methods turn these into motion, scaled by the time since the
 * last frame. DynamicStatBar has no Update: it listens to one stat of a character and hands each
 * pair of values to its events. The handlers named in Describe take such pairs.
 */
#include "game/ui/bars/ValueBar.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/stats/Stats.h"

namespace game {
namespace {

// How fast the fills of a bar move. These values are multiplied with the remaining distance, so the
// fills slow down.
constexpr float growSpeed = 5;
constexpr float trailDropSpeed = 2;
constexpr float trailGrowSpeed = 10;

// Returns how far a fill moves in `delta` seconds when it still has the distance `way` to go. The
// fill slows down towards its goal, but covers the last tenth of the bar at a constant speed, so
// that it arrives.
float Step(float way, float speed, float delta) {
  // For a trail at speed 2 and a frame of 0.02 s, a distance of 0.5 gives a step of 0.02, and a
  // distance of 0.05 counts as 0.1 and gives 0.004. The step can be longer than `way`, so the
  // trail is limited to its target in Update.
  return std::clamp(way, 0.1f, 1.0f) * speed * delta;
}

}  // namespace

float FractionOf(float current, float maximum) {
  // The replacement for a maximum of 0 or less avoids 0 / 0, which is not a number and would pass
  // through the clamp. So 0 of 0 is an empty bar, while 5 of 0 gives 50 and is cut to a full one.
  return std::clamp(current / (maximum > 0 ? maximum : 0.1f), 0.0f, 1.0f);
}

float TrailStep(float way, float delta) { return Step(way, trailDropSpeed, delta); }

ENGINE_CLASS(ValueBar);
ENGINE_CLASS(DynamicStatBar);
ENGINE_CLASS(DynamicStatBarHider);
ENGINE_CLASS(UIElementHider);

void ValueBar::Describe(engine::Description<ValueBar>& d) {
  d.Needed("primaryFillImage", &ValueBar::primaryFillImage)
      .Needed("secondaryFillImage", &ValueBar::secondaryFillImage)
      .Method("SetCurrentFill", &ValueBar::SetCurrentFill)
      .Method("SetAtOnce", &ValueBar::SetAtOnce);
}

void ValueBar::SetCurrentFill(float current, float maximum) {
  currentFillAmount = FractionOf(current, maximum);
}

void ValueBar::SetAtOnce(float current, float maximum) {
  // This has to come first, because it computes the share that both fills receive. Afterwards
  // Update finds them at the target and has nothing to animate.
  SetCurrentFill(current, maximum);
  primaryFillImage->SetFillAmount(currentFillAmount);
  secondaryFillImage->SetFillAmount(currentFillAmount);
}

void ValueBar::Update() {
  float delta = Time().Delta();
  float target = currentFillAmount;
  float fill = primaryFillImage->FillAmount();
  if (fill != target) {
    primaryFillImage->SetFillAmount(fill < target ? fill + Step(target - fill, growSpeed, delta)
                                                  : target);
  }
  fill = secondaryFillImage->FillAmount();
  if (fill > target) {
    // When the value drops from 0.8 to 0.3, the first frame of 0.02 s takes the trail to 0.78.
    fill = std::max(fill - TrailStep(fill - target, delta), target);
  } else if (fill < target) {
    // The trail grows twice as fast as the upper fill, so after a gain it runs ahead and shows
    // where the upper fill is going.
    fill = std::min(fill + Step(target - fill, trailGrowSpeed, delta), target);
  }
  secondaryFillImage->SetFillAmount(fill);
}

void DynamicStatBar::Describe(engine::Description<DynamicStatBar>& d) {
  d.Field("targetStat", &DynamicStatBar::targetStat)
      .Field("valueInitializeEvent", &DynamicStatBar::valueInitializeEvent)
      .Field("valueChangedEvent", &DynamicStatBar::valueChangedEvent);
}

void DynamicStatBar::Initialize(Character& character) {
  // Lets Initialize be called again for another character without staying subscribed to the old
  // stat.
  Unfollow();
  // The result is null if the stat isn't an IDynamicStat. Then the bar follows nothing and its
  // events aren't raised.
  dynamicStat = dynamic_cast<IDynamicStat*>(character.Stats().GetStat(targetStat));
  if (!dynamicStat) return;
  owner = &character;
  valueInitializeEvent(dynamicStat->CurrentValue(), dynamicStat->MaxValue());
  dynamicStat->DynamicValueChanged.Add(this, &DynamicStatBar::OnValueChanged);
}

void DynamicStatBar::Unfollow() {
  if (owner && dynamicStat) {
    dynamicStat->DynamicValueChanged.Remove(this, &DynamicStatBar::OnValueChanged);
  }
  dynamicStat = nullptr;
}

void DynamicStatBarHider::Describe(engine::Description<DynamicStatBarHider>& d) {
  d.Needed("canvasGroup", &DynamicStatBarHider::canvasGroup)
      .Field("hideIf", &DynamicStatBarHider::hideIf)
      .Field("hideTime", &DynamicStatBarHider::hideTime)
      .Method("OnValueChanged", &DynamicStatBarHider::OnValueChanged);
}

void DynamicStatBarHider::Awake() { canvasGroup->SetAlpha(0); }

void DynamicStatBarHider::OnValueChanged(float current, float maximum) {
  // With CurrentEquelsMax, 100 of 100 starts the fade and 99 of 100 shows the bar again at once. 0
  // of 0 starts it in both modes.
  triggered = hideIf == HideIf::ZeroMax ? maximum == 0 : current == maximum;
  if (!triggered) canvasGroup->SetAlpha(1);
}

void DynamicStatBarHider::Update() {
  if (triggered) canvasGroup->SetAlpha(canvasGroup->Alpha() - Time().Delta() / hideTime);
}

void UIElementHider::Describe(engine::Description<UIElementHider>& d) {
  d.Needed("canvasGroup", &UIElementHider::canvasGroup)
      .Field("delay", &UIElementHider::delay)
      .Field("hideTime", &UIElementHider::hideTime)
      .Method("ResetTimer", &UIElementHider::ResetTimer);
}

void UIElementHider::Awake() { canvasGroup->SetAlpha(0); }

void UIElementHider::ResetTimer() {
  timer = 0;
  canvasGroup->SetAlpha(1);
}

void UIElementHider::Update() {
  timer += Time().Delta();
  // With the default values the element stays fully visible for 5 seconds and is gone after about
  // 6. A call of ResetTimer during the fade starts all of this again.
  if (timer > delay) canvasGroup->SetAlpha(canvasGroup->Alpha() - Time().Delta() / hideTime);
}

}  // namespace game
