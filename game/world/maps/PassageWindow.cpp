/*
 * Shows a small window while its passage is touched, with texts that are looked up at the first
 * touch and then kept, and passes clicks on to the passage.
 */
#include "game/world/maps/PassageWindow.h"

#include "engine/content/Describe.h"
#include "engine/graphics/text/WorldText.h"
#include "engine/object/SceneObject.h"
#include "game/core/Localization.h"
#include "game/world/locations/LocationAsset.h"
#include "game/world/locations/LocationPassage.h"

namespace game {

ENGINE_CLASS(PassageWindow);

void PassageWindow::Awake() {
  Object().SetActive(false);
  // The subscriptions must outlast the inactive state set above, since a touch is what activates
  // the window.
  target->TouchEvent.Add(this, &PassageWindow::Show);
  target->UntouchEvent.Add(this, &PassageWindow::Hide);
}

void PassageWindow::Show() {
  if (!touchedBefore) Fill();
  touchedBefore = true;
  Object().SetActive(true);
}

void PassageWindow::Hide() { Object().SetActive(false); }

void PassageWindow::Fill() {
  // The passage must have a location to load by the first touch, because the result is used
  // without a check for null.
  const LocationAsset& asset = *target->GetLocationAssetToLoad();
  NameText->SetText(Localize(asset.Name()));
  TypeText->SetText(Localize(asset.Type()));
  Lvls lvls = asset.Lvls();
  // Without a positive average the text is empty, so no bare "Lvl" is left standing.
  LvlText->SetText(lvls.GetAverage() > 0 ? Localize("Lvl") + " " + lvls.ToString() : "");
}

void PassageWindow::OnClick() { target->Interact(); }

void PassageWindow::Describe(engine::Description<PassageWindow>& d) {
  d.Needed("target", &PassageWindow::target)
      .Needed("NameText", &PassageWindow::NameText)
      .Needed("TypeText", &PassageWindow::TypeText)
      .Needed("LvlText", &PassageWindow::LvlText)
      .Method("OnClick", &PassageWindow::OnClick);
}

}  // namespace game
