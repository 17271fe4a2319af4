/*
 * Puts visual changes on a character and takes them off again, in pairs of methods. Colours and
 * materials are handed to the character's Visuals, and nothing happens if it has none. The other
 * components keep the change themselves: a flag for the frozen pose, an object that is switched on
 * and off, or a darkness that fades in Update. Describe makes the fields and methods known by
 * name, so a renamed string has to be changed in the content as well.
 */
#include "game/effects/visuals/Reactions.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/actors/CharacterAnimator.h"
#include "game/characters/actors/Player.h"
#include "game/presentation/visuals/SpriteAfterImage.h"
#include "game/presentation/visuals/Visuals.h"

namespace game {

ENGINE_CLASS(AnimatorFreezer);
ENGINE_CLASS(CharacterColorChanger);
ENGINE_CLASS(MaterialChanger);
ENGINE_CLASS(AfterImageCaller);
ENGINE_CLASS(Blindfold);

void AnimatorFreezer::Freeze(Character& character) {
  isHolding = true;
  character.CharacterAnimator().SetEnabled(false);
}
void AnimatorFreezer::Unfreeze(Character& character) {
  // Cleared before the search, so that this freezer doesn't count itself as still holding.
  isHolding = false;
  // Only freezers below the character's object are found. If two hold and one lets go, the other's
  // flag keeps the animator disabled.
  const auto freezers = character.Object().GetAllInChildren<AnimatorFreezer>(true);
  const bool isHeld = std::ranges::any_of(freezers, &AnimatorFreezer::isHolding);
  character.CharacterAnimator().SetEnabled(!isHeld);
}
void AnimatorFreezer::Describe(engine::Description<AnimatorFreezer>& d) {
  d.Method("Freeze", &AnimatorFreezer::Freeze).Method("Unfreeze", &AnimatorFreezer::Unfreeze);
}

void CharacterColorChanger::Add(Character& character) {
  if (!character.Visuals()) return;
  // Only red, green and blue are passed on; the alpha of the field has no effect.
  character.Visuals()->AddColor(ColorData(color.r, color.g, color.b, {}), order);
}
void CharacterColorChanger::Remove(Character& character) {
  if (!character.Visuals()) return;
  // Names the change by the same colour and order that Add used, so neither field should change in
  // between.
  character.Visuals()->RemoveColor(ColorData(color.r, color.g, color.b, {}), order);
}
void CharacterColorChanger::Describe(engine::Description<CharacterColorChanger>& d) {
  d.Field("color", &CharacterColorChanger::color)
      .Field("order", &CharacterColorChanger::order)
      .Method("Add", &CharacterColorChanger::Add)
      .Method("Remove", &CharacterColorChanger::Remove);
}

void MaterialChanger::Add(Character& character) {
  if (character.Visuals()) character.Visuals()->AddMaterial(material, order);
}
void MaterialChanger::Remove(Character& character) {
  if (character.Visuals()) character.Visuals()->RemoveMaterial(material, order);
}
void MaterialChanger::Describe(engine::Description<MaterialChanger>& d) {
  d.Field("material", &MaterialChanger::material)
      .Field("order", &MaterialChanger::order)
      .Method("Add", &MaterialChanger::Add)
      .Method("Remove", &MaterialChanger::Remove);
}

void AfterImageCaller::Add(Character& character) {
  if (!character.Visuals()) return;
  // The renderer to copy from is set before the object becomes active.
  images->SetSpriteRenderer(character.Visuals()->SpriteRenderer());
  images->Object().SetActive(true);
}
void AfterImageCaller::Remove(Character&) { images->Object().SetActive(false); }
void AfterImageCaller::Describe(engine::Description<AfterImageCaller>& d) {
  d.Needed("images", &AfterImageCaller::images)
      .Method("Add", &AfterImageCaller::Add)
      .Method("Remove", &AfterImageCaller::Remove);
}

void Blindfold::Cover(Character& character) {
  // For any other character this is false, so Update keeps the darkness at zero.
  covers = &character == Player::Current();
  darkness->SetAlpha(0);
}
void Blindfold::Update() {
  // The duration must be above zero. With 0.35 and a frame of 0.035 seconds, alpha changes by 0.1,
  // so a full fade takes about ten frames.
  const float step = Time().Delta() / duration;
  const float alpha = darkness->color.a + (covers ? step : -step);
  // The clamp lets Update run on in every frame after a fade has finished, without alpha leaving
  // the range from 0 to 1.
  darkness->SetAlpha(std::clamp(alpha, 0.0f, 1.0f));
}
void Blindfold::Describe(engine::Description<Blindfold>& d) {
  d.Field("duration", &Blindfold::duration)
      .Needed("darkness", &Blindfold::darkness)
      .Method("Cover", &Blindfold::Cover)
      .Method("Lift", &Blindfold::Lift);
}

}  // namespace game
