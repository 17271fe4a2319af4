/*
 * Shows an NPC's name and mark, and holds the mark's sound back until the NPC is seen.
 */
#include "game/people/NpcMark.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/presentation/widgets/fades/CanvasFades.h"

namespace game {

ENGINE_CLASS(NpcMark);

void NpcMark::SetName(const std::string& name) { nameText->SetText(name); }

void NpcMark::SetMark(engine::Ref<engine::Sprite> sprite, bool playsSound) {
  image->SetEnabled(bool(sprite));
  // An unchanged sprite leaves soundPending as it is, so setting the same mark again neither
  // repeats its sound nor drops one that is still waiting.
  if (sprite == image->Sprite()) return;
  image->SetSprite(sprite);
  soundPending = playsSound;
  if (isSeen) Chime();
}

void NpcMark::SetSeen(bool seen) {
  isSeen = seen;
  if (isSeen) Chime();
}

void NpcMark::Chime() {
  // The exchange clears the flag before the sound plays, so leaving and entering the screen again
  // stays silent until SetMark brings another sprite.
  if (std::exchange(soundPending, false)) AudioManager::PlaySound("Mark", Object().Position());
}

void NpcMark::HideAll() {
  // Fades only the marks found in the scene now, and leaves their sprites and pending sounds
  // untouched.
  for (auto* each : engine::World::Current().scene.FindAll<NpcMark>()) each->fade->Hide();
}
void NpcMark::RevealAll() {
  for (auto* each : engine::World::Current().scene.FindAll<NpcMark>()) each->fade->Reveal();
}

void NpcMark::Describe(engine::Description<NpcMark>& d) {
  d.Needed("nameText", &NpcMark::nameText)
      .Needed("image", &NpcMark::image)
      .Needed("fade", &NpcMark::fade);
}

}  // namespace game
