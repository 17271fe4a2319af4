/*
 * Keeps a button visible only while a consent form is available, and asks the ad service to load
 * that form on a click.
 */
#include "game/ui/community/ConsentButton.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/core/services/RewardedAds.h"

namespace game {

ENGINE_CLASS(ConsentButton);

void ConsentButton::Describe(engine::Description<ConsentButton>& d) {
  d.Method("OnClick", &ConsentButton::OnClick);
}

void ConsentButton::Awake() {
  if (auto* ads = RewardedAds::Instance()) {
    ads->ConsentInfoUpdatedEvent.Add(this, &ConsentButton::Show);
  }
  // The event reports only later updates, so the present state is applied here.
  Show();
}

void ConsentButton::Show() {
  Object().SetActive(RewardedAds::Instance() && RewardedAds::IsConsentFormAvailable());
}

void ConsentButton::OnClick() { RewardedAds::Instance()->TryLoadConsentForm(); }

}  // namespace game
