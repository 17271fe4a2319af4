/*
 * Fades a gray image in while the player is stunned and out again afterwards. The effect events
 * only switch isStunned and restart the fade; Update changes the opacity. The player's setting
 * acts on the canvas group instead of the image, so the fade goes on unseen while the flash is
 * turned off.
 */
#include "game/characters/looks/StunFlash.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/core/GameSettings.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/Effectable.h"

namespace game {

ENGINE_CLASS(StunFlash);

namespace {

constexpr engine::Color flashColor{0.7f, 0.7f, 0.7f};
constexpr float fullAlpha = 0.5f;
// Change of the opacity per second: the way from 0 to fullAlpha takes 0.25 seconds.
constexpr float fadeSpeed = 2;

bool IsStun(const Effect& effect) { return OfKind(EffectKind::Stun)(effect); }

}  // namespace

void StunFlash::Initialize(Character& player) {
  player.Effectable().EffectAddedEvent.Add(this, &StunFlash::OnEffectAdded);
  player.Effectable().EffectRemovedEvent.Add(this, &StunFlash::OnEffectRemoved);
  auto& setting = GameSettings::Other().WhiteFlashStunEffect;
  setting.Changed.Add(this, &StunFlash::OnSettingsChanged);
  // The event reports only later changes, so the current value has to be applied once here.
  OnSettingsChanged(setting);
}

void StunFlash::OnEffectAdded(Effect& effect) {
  if (IsStun(effect)) StartStun();
}

void StunFlash::OnEffectRemoved(Effect& effect) {
  if (IsStun(effect)) EndStun();
}

void StunFlash::OnSettingsChanged(bool isShown) { canvasGroup->SetAlpha(isShown ? 1 : 0); }

void StunFlash::StartStun() {
  isStunned = true;
  // Another stun during a running one starts the fade from 0 again, so that it is noticed as well.
  Show(0);
  flashImage->SetEnabled(true);
}

void StunFlash::EndStun() { isStunned = false; }

void StunFlash::Update() {
  float step = fadeSpeed * Time().Delta();
  if (isStunned && alpha < fullAlpha) return Show(std::min(alpha + step, fullAlpha));
  // Nothing changes while the flash is held at full opacity or after it has faded out.
  if (isStunned || !flashImage->Enabled()) return;
  Show(std::max(alpha - step, 0.0f));
  // The comparison is exact because std::max above ends the fade at precisely 0.
  if (alpha == 0) flashImage->SetEnabled(false);
}

void StunFlash::Show(float newAlpha) {
  alpha = newAlpha;
  flashImage->SetColor(flashColor.WithAlpha(alpha));
}

void StunFlash::Describe(engine::Description<StunFlash>& d) {
  d.Field("flashImage", &StunFlash::flashImage).Needed("canvasGroup", &StunFlash::canvasGroup);
}

}  // namespace game
