/*
 * Runs a story from its first picture to its end. Play pauses the game and shows the first
 * picture, Click and GoOn lead through the rest, and Close ends the pause and disables the
 * enabler. The final cleanup and the end event are in OnDisable. For a story started by Tell, a
 * saved key outlives the scene until Close empties it.
 */
#include "game/ui/cutscenes/CutscenePlayer.h"

#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/graphics/Sprite.h"
#include "engine/time/World.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/SaveKey.h"
#include "game/core/SaveSystem.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/presentation/widgets/fades/Enabler.h"
#include "game/ui/cutscenes/Printer.h"

namespace game {

ENGINE_CLASS(CutscenePlayer);

namespace {

const SaveKey unheardKey("UnheardStory", SaveKey::Kind::Text);

// Built at each use, so that it follows a change of the current character.
std::string UnheardKey() { return unheardKey.Of(CharacterDatabase::CurrentCharId()); }

}  // namespace

void CutscenePlayer::Play(const CutsceneAsset& asset) {
  cutscene.emplace(asset);
  Pause(*this);
  enabler->Enable();
  ShowContent();
  auto* sound = AudioManager::Instance();
  if (sound && asset.Music()) sound->PlayMusic(*asset.Music());
}

void CutscenePlayer::Tell(const CutsceneAsset& asset) {
  // Saved before the story starts, so that leaving at any picture still leaves the key for
  // TellAgain.
  SaveSystem::Settings().SetString(UnheardKey(), asset.key);
  isRemembered = true;
  Play(asset);
}

void CutscenePlayer::TellAgain() {
  const std::string unheard = SaveSystem::Settings().GetString(UnheardKey());
  auto& assets = World().Get<engine::Assets>();
  if (unheard.empty() || !assets.Exists(unheard)) return;
  // Goes through Tell rather than Play, so a repeated story that is left early again can be
  // repeated once more.
  if (auto story = assets.Get<CutsceneAsset>(unheard)) Tell(*story);
}

void CutscenePlayer::ShowContent() {
  const Content& content = cutscene->CurrentContent();
  image->SetSprite(content.sprite);
  printer->Print(content.Text());
  std::vector<std::shared_ptr<const engine::Resources>> needed;
  for (const Content* each : {&content, cutscene->NextContent()}) {
    if (!each || !each->sprite) continue;
    needed.push_back(World().Get<engine::Assets>().Prepare(*each->sprite));
  }
  // Replaced only after the new list is complete. The old list thus still holds the picture that
  // was prepared as the next one while it is requested again as the current one.
  pixels = std::move(needed);
}

void CutscenePlayer::Click() {
  if (!cutscene) return;
  printer->IsPrinting() ? printer->ForcePrintAll() : GoOn();
}

void CutscenePlayer::GoOn() {
  if (!cutscene) return;
  cutscene->IncreaseIndex() ? ShowContent() : Close();
}

void CutscenePlayer::Close() {
  // Only a story from Tell empties the key. One started by Play alone leaves an unheard story in
  // place.
  if (std::exchange(isRemembered, false)) SaveSystem::Settings().SetString(UnheardKey(), "");
  Unpause(*this);
  enabler->Disable();
}

void CutscenePlayer::OnDisable() {
  // End the pause here as well: the player may leave the scene in the middle of a story, and then
  // Close isn't called.
  Unpause(*this);
  image->SetSprite(nullptr);
  printer->Reset();
  cutscene.reset();
  pixels.clear();
  // Raised after the cleanup, so that listeners find no story running.
  OnEndSingle();
  OnEndSingle.Clear();
}

void CutscenePlayer::Describe(engine::Description<CutscenePlayer>& d) {
  d.Needed("image", &CutscenePlayer::image)
      .Needed("printer", &CutscenePlayer::printer)
      .Needed("enabler", &CutscenePlayer::enabler)
      .Method("Click", &CutscenePlayer::Click);
}

}  // namespace game
