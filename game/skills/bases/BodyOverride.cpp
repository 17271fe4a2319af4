/*
 * Applies temporary changes to a character and remembers enough to take them back. SetOwner must
 * come first, because the setters use the owner without checking it. They act at once and return
 * the same object, so that calls can be chained. RestoreBody undoes the changes and lets go of the
 * owner, after which SetOwner is needed again.
 */
#include "game/skills/bases/BodyOverride.h"

#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsMaterial.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/Gravitable.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/movement/Walk.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/status/Effectable.h"
#include "game/presentation/visuals/SpriteAfterImage.h"

namespace game {

void BodyOverride::SetOwner(Character& newOwner) { owner = &newOwner; }

BodyOverride& BodyOverride::Movement() {
  // This object is passed along as the key with which RestoreBody later ends the override.
  if (Walk* walk = owner->Walk()) walk->SetOverrideMovement(*this);
  return *this;
}

BodyOverride& BodyOverride::Facing() {
  if (Walk* walk = owner->Walk()) walk->SetBlockFlip(*this);
  return *this;
}

BodyOverride& BodyOverride::Slippery() {
  hasMaterial = true;
  if (Walk* walk = owner->Walk()) walk->SetMaterial(CharacterFiles::Instance()->Zero);
  return *this;
}

BodyOverride& BodyOverride::Sticky() {
  // Needs no flag, because Sticky is also the material that RestoreBody puts back after Slippery.
  if (Walk* walk = owner->Walk()) walk->SetMaterial(CharacterFiles::Instance()->Sticky);
  return *this;
}

BodyOverride& BodyOverride::Slowdown(float percent) {
  hasSlowdown = true;
  if (Walk* walk = owner->Walk()) walk->SetSlowdown(percent);
  return *this;
}

BodyOverride& BodyOverride::Gravity(float scale) {
  if (!owner->Walk()) return *this;
  // Remove what an earlier call has set, or the list of gravity changes would grow with each call.
  owner->Walk()->Gravitable().RemoveGravity(*this);
  owner->Walk()->Gravitable().SetGravity(scale, *this);
  return *this;
}

BodyOverride& BodyOverride::Drag(float drag) {
  hasDrag = true;
  if (Walk* walk = owner->Walk()) walk->Body().SetDrag(drag);
  return *this;
}

BodyOverride& BodyOverride::Layer(PhysicalLayer layer) {
  hasLayer = true;
  owner->Object().SetLayer(static_cast<int>(layer));
  return *this;
}

BodyOverride& BodyOverride::Modifiers(std::vector<StatModifier> added) {
  owner->Stats().AddModifiers(added);
  // Calls add up here, so that RestoreBody can remove the modifiers of all of them together.
  modifiers.insert(modifiers.end(), added.begin(), added.end());
  return *this;
}

BodyOverride& BodyOverride::ControlImmunity() {
  // A Multiplier of -100 percent amounts to a factor of 0, so the duration of control by enemies
  // becomes zero.
  return Modifiers({{StatName::EnemyControlDuration, -100, ModifierType::Multiplier}});
}

BodyOverride& BodyOverride::AfterImage() {
  // Stays null if the owner has no such component, and RestoreBody then skips it.
  afterImage = owner->Object().GetInChildren<SpriteAfterImage>(true);
  if (afterImage) owner->Effectable().SwitchOn(*afterImage);
  return *this;
}

void BodyOverride::RestoreBody() {
  // The owner is cleared at the end, so a second call in a row does nothing.
  if (!owner) return;
  if (Walk* walk = owner->Walk()) {
    walk->ResetOverrideMovement(*this);
    walk->ResetBlockFlip(*this);
    walk->Gravitable().RemoveGravity(*this);
    // The flags limit the reset to what was changed through this object.
    if (hasMaterial) walk->SetMaterial(CharacterFiles::Instance()->Sticky);
    if (hasDrag) walk->ResetDrag();
    if (hasSlowdown) walk->SetSlowdown(0);
  }
  // A character that died meanwhile is already on the layer for corpses, and stays there.
  if (hasLayer && !owner->Dead()) {
    owner->Object().SetLayer(static_cast<int>(PhysicalLayer::Character));
  }
  owner->Stats().RemoveModifiers(modifiers);
  // SwitchOff leaves the after-image visible if an effect on the owner still needs it.
  if (afterImage) owner->Effectable().SwitchOff(*afterImage);
  // Forget all that was recorded, or the next RestoreBody would undo these changes on an owner
  // that never had them.
  modifiers.clear();
  afterImage = nullptr;
  hasMaterial = hasDrag = hasSlowdown = hasLayer = false;
  owner = nullptr;
}

}  // namespace game
