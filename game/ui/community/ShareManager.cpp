/*
 * Captures the frame without the sharing window, writes it to a PNG file in the cache folder and
 * hands it to the sharing service. The work runs as a routine, because it has to wait for a frame
 * to be drawn.
 */
#include "game/ui/community/ShareManager.h"

#include "engine/FrameRenderer.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/services/Services.h"
#include "engine/graphics/Png.h"
#include "engine/object/Log.h"
#include "engine/time/Routines.h"
#include "engine/time/World.h"
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(ShareManager);

void ShareManager::Describe(engine::Description<ShareManager>& d) {
  d.Needed("Eng", &ShareManager::Eng)
      .Needed("Ukr", &ShareManager::Ukr)
      .Needed("Rus", &ShareManager::Rus)
      .Needed("subject", &ShareManager::subject)
      .Field("hidden", &ShareManager::hidden)
      .Method("ClickShare", &ShareManager::ClickShare);
}

void ShareManager::Start() {
  const engine::KeyValueStore& settings = SaveSystem::Settings();
  // Ukrainian wins if both flags are set, and English is used if neither is. The text is chosen
  // only here, so a later change of the flags has no effect on this object.
  ShareText = settings.GetInt("Ukr") == 1 ? Ukr : settings.GetInt("Rus") == 1 ? Rus : Eng;
}

void ShareManager::ClickShare() { StartRoutine(TakeSSAndShare()); }

engine::Routine ShareManager::TakeSSAndShare() {
  if (hidden) hidden->SetAlpha(0);
  // The window is transparent only in a frame drawn after the change, so the capture has to wait.
  co_yield engine::EndOfFrame{};
  auto& services = World().Get<engine::Services>();
  const std::filesystem::path file = services.cache / "shared img.png";
  try {
    const engine::Pixels picture = World().Get<engine::FrameRenderer>().CaptureFrame();
    // Shown again before the slower work on the file. If the capture itself throws, the handler
    // below does this instead.
    if (hidden) hidden->SetAlpha(1);
    std::filesystem::create_directories(services.cache);
    engine::WritePng(file, picture);
  } catch (const std::exception& error) {
    if (hidden) hidden->SetAlpha(1);
    engine::LogError(error.what());
    co_return;
  }
  // If sharing isn't possible, the player is told where the file lies.
  if (services.sharing->Share(file, subject, ShareText)) co_return;
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      Localize("Share"), Localize("PictureLiesIn") + "\n" + file.string(), Localize("Okay"));
}

}  // namespace game
