/*
 * Controls how the marks on the map look: visited, within reach or unknown, faded by the zoom,
 * with an arrow beside one of them. Zooming reaches a mark in two steps. Its ScaleFixer gives it
 * the inverse of the map's scale, and the mark's own ScaleChanged then leads to OnScaled, which
 * compares that scale with the limits below. The state of a location comes from the caller, who
 * must call SetUnlocked before SetWithinReach.
 */
#include "game/world/maps/MapMarks.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/content/Describe.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/presentation/scenery/Motions.h"
#include "game/presentation/scenery/Stretching.h"
#include "game/presentation/widgets/fades/CanvasFades.h"
#include "game/world/locations/LocationAsset.h"

namespace game {

ENGINE_CLASS(LocationUI);
ENGINE_CLASS(ArrowHolder);

namespace {

// Marks keep their size on the screen. When the player zooms out, the map gets smaller, and the
// marks would cover one another. So the names are hidden when the scale of the marks, relative to
// the map, exceeds tooLargeForNames. The whole marks are hidden when it exceeds tooLarge.
constexpr float tooLargeForNames = 1.4f;
// With a default scale of 1, a mark's scale is 1 divided by the map's. So the names go when the
// map is scaled below about 0.71, and the whole marks below 0.625.
constexpr float tooLarge = 1.6f;

void Fade(AsyncAlphaChanger& group, bool isShown) { isShown ? group.Reveal() : group.Hide(); }

}  // namespace

void LocationUI::Initialize(Scalable& map, OnClickAction onClick) {
  onClickAction = std::move(onClick);
  nameText->SetText(Localize(locationBase->Name()));
  ShowLvls();
  scalable->ScaleChanged.Add(this, &LocationUI::OnScaled);
  // Comes after the subscription, because the constructor of ScaleFixer sets the scale of the mark
  // at once, and OnScaled should hear of that first change too.
  scaleFixer.emplace(*scalable, map);
}

void LocationUI::ShowLvls() {
  const Lvls lvls = locationBase->Lvls();
  lvlText->SetText(lvls.GetAverage() ? Format("{0} {1}", Localize("Lvl"), lvls.ToString()) : "");
  // An average of 0 means that there are no levels to show, so the label is switched off as well
  // as emptied.
  lvlText->Object().SetActive(lvls.GetAverage() != 0);
}

void LocationUI::OnScaled(engine::Vector2 scale) {
  Fade(*textAsyncAlphaChanger, scale.x <= tooLargeForNames);
  Fade(*asyncAlphaChanger, scale.x <= tooLarge);
  // Fading changes only the look. Without this line, a hidden mark could still catch taps.
  canvasGroup->SetTakesInput(scale.x <= tooLarge);
}

void LocationUI::SetUnlocked(bool isUnlocked) {
  Object().SetActive(isUnlocked || !secret);
  button->SetInteractable(isUnlocked);
  // A locked location keeps its old medal here. SetWithinReach has to follow and choose between
  // openMedal and unknownMedal.
  if (isUnlocked) medal->SetSprite(visitedMedal);
  // Undoes the faintness of an earlier SetWithinReach, which doesn't touch the mark any more once
  // the location is unlocked.
  for (const auto& graphic : faintWhileUnknown) graphic->SetAlpha(1);
}

void LocationUI::SetWithinReach(bool isWithinReach) {
  // The button remembers what SetUnlocked was told, so a stale state here would give a visited
  // location the wrong medal.
  if (button->Interactable()) return;
  medal->SetSprite(isWithinReach ? openMedal : unknownMedal);
  constexpr float faint = 0.5f;
  for (const auto& graphic : faintWhileUnknown) graphic->SetAlpha(isWithinReach ? 1 : faint);
}

void LocationUI::SetHasQuestObjectives(bool hasObjectives) {
  hasQuestObjectiveFrame->SetActive(hasObjectives);
}

void LocationUI::SetArrowHolder(ArrowHolder& arrow) const { arrow.SetTarget(*arrowPoint); }

void LocationUI::Describe(engine::Description<LocationUI>& d) {
  d.Needed("scalable", &LocationUI::scalable)
      .Needed("locationBase", &LocationUI::locationBase)
      .Needed("button", &LocationUI::button)
      .Needed("asyncAlphaChanger", &LocationUI::asyncAlphaChanger)
      .Needed("canvasGroup", &LocationUI::canvasGroup)
      .Needed("nameText", &LocationUI::nameText)
      .Needed("lvlText", &LocationUI::lvlText)
      .Needed("textAsyncAlphaChanger", &LocationUI::textAsyncAlphaChanger)
      .Needed("arrowPoint", &LocationUI::arrowPoint)
      .Needed("hasQuestObjectiveFrame", &LocationUI::hasQuestObjectiveFrame)
      .Needed("medal", &LocationUI::medal)
      .Field("visitedMedal", &LocationUI::visitedMedal)
      .Field("openMedal", &LocationUI::openMedal)
      .Field("unknownMedal", &LocationUI::unknownMedal)
      .Field("faintWhileUnknown", &LocationUI::faintWhileUnknown)
      .Field("secret", &LocationUI::secret)
      .Method("OnClick", &LocationUI::OnClick);
}

void ArrowHolder::Initialize(Scalable& map) {
  scalable->ScaleChanged.Add(this, &ArrowHolder::OnScaled);
  scaleFixer.emplace(*scalable, map);
}

void ArrowHolder::OnScaled(engine::Vector2 scale) {
  // Zooming switches the whole object, while SetVisibility changes only the alpha. The two don't
  // interfere: zooming in again doesn't bring back an arrow that Hide has made transparent.
  Object().SetActive(scale.x < tooLargeForNames);
}

void ArrowHolder::SetTarget(engine::SceneObject& target) {
  follower->SetTarget(&target);
  // Puts the arrow in place at once, without waiting for the follower to move it.
  Object().SetPosition(target.Position());
}

void ArrowHolder::SetVisibility(bool isVisible) { canvasGroup->SetAlpha(isVisible ? 1 : 0); }

void ArrowHolder::Describe(engine::Description<ArrowHolder>& d) {
  d.Needed("follower", &ArrowHolder::follower)
      .Needed("scalable", &ArrowHolder::scalable)
      .Needed("canvasGroup", &ArrowHolder::canvasGroup);
}

}  // namespace game
