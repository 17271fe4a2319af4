/*
 * Every fourth call of Look shows the textures named by the draw lists of the scene and the
 * canvases. When an atlas makes painting wait, the event PaintingWaited calls OnWaited, which
 * prints the wait and counts it if it falls into a fight. Count hands over that number and starts
 * again at 0. Before the first Look no app is known, so waits until then are dropped.
 */
#include "tests/drive/Waits.h"

#include <cmath>
#include <iostream>
#include <utility>

#include "engine/App.h"
#include "engine/canvas/Canvases.h"
#include "engine/graphics/Atlases.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/text/GlyphAtlas.h"
#include "game/foundation/GameTime.h"
#include "tests/drive/Busiest.h"

namespace drive {

namespace {

void ShowAll(const engine::DrawList& list) {
  for (const auto& batch : list.Batches()) {
    if (batch.texture) batch.texture->Show();
    if (!batch.material) continue;
    for (const auto& [name, texture] : batch.material->textures) {
      if (texture) texture->Show();
    }
  }
}

}  // namespace

Waits::Waits() { engine::Atlases::PaintingWaited.Add(this, &Waits::OnWaited); }

void Waits::Look(engine::App& app) {
  // Check only every fourth frame, to save time. An atlas that isn't loaded yet is needed for more
  // than one frame, so it is still noticed.
  constexpr int apart = 4;
  playing = &app;
  // The value before the increment is tested, so the very first call looks, then the fifth and the
  // ninth.
  if (frame++ % apart) return;
  ShowAll(app.world.Get<engine::RenderSystem>().Paint());
  ShowAll(app.world.Get<engine::Canvases>().Paint());
  app.world.Get<engine::GlyphAtlas>().EndPainting();
}

int Waits::Count() { return std::exchange(inFights, 0); }

void Waits::OnWaited(const std::string& atlas, double seconds) {
  if (!playing) return;
  constexpr double inOne = 1000;
  const double now = playing->world.clock.Time();
  const bool fights = !game::GameTime::IsPaused() && EnemiesAbout(*playing) > 0;
  std::cout << "  at " << std::lround(now) << " s painting waited " << std::lround(seconds * inOne)
            << " ms for " << atlas << (fights ? ", in a fight" : "") << std::endl;
  inFights += fights;
}

}  // namespace drive
