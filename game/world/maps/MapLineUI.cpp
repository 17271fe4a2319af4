/*
 * Draws the line between two places on the map as a row of small strokes along a smooth curve. A
 * change of scale makes MapLineUI stretch the line and hand a new curve to InkedWay, which places
 * the strokes and paints them. The written share decides how many strokes are in ink, and it is
 * kept when the points change. Show sets that share at once, while Write raises it over time in a
 * routine.
 */
#include "game/world/maps/MapLineUI.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/graphics/PaintSprite.h"
#include "engine/graphics/Sprite.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/presentation/scenery/Stretching.h"
#include "game/presentation/sound/AudioManager.h"

namespace game {

ENGINE_CLASS(InkedWay);
ENGINE_CLASS(MapLineUI);

namespace {

// Returns the point at t (from 0 to 1) between b and c on a smooth curve through all four points.
engine::Vector2 CatmullRom(engine::Vector2 a, engine::Vector2 b, engine::Vector2 c,
                           engine::Vector2 d, float t) {
  // Gives b at t = 0 and c at t = 1, so neighbouring pieces meet exactly at their common point.
  return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) +
          (b * 3 - a - c * 3 + d) * (t * t * t)) *
         0.5f;
}

// Needs at least one point. Each stretch between two points adds 12, so 3 points become 1 + 2 * 12
// = 25.
std::vector<engine::Vector2> Smooth(const std::vector<engine::Vector2>& points) {
  constexpr int parts = 12;
  std::vector<engine::Vector2> curve{points.front()};
  for (std::size_t i = 0; i + 1 < points.size(); ++i) {
    // At either end there is no further neighbour, so the end point itself is used twice.
    const engine::Vector2 before = points[i > 0 ? i - 1 : 0];
    const engine::Vector2 after = points[std::min(i + 2, points.size() - 1)];
    for (int part = 1; part <= parts; ++part) {
      const float t = static_cast<float>(part) / parts;
      curve.push_back(CatmullRom(before, points[i], points[i + 1], after, t));
    }
  }
  return curve;
}

}  // namespace

void InkedWay::SetPoints(std::vector<engine::Vector2> curve) {
  float length = 0;
  for (std::size_t i = 1; i < curve.size(); ++i) length += Distance(curve[i - 1], curve[i]);
  strokes.clear();
  float passed = 0;
  float next = gap;
  for (std::size_t i = 1; i < curve.size(); ++i) {
    const engine::Vector2 step = curve[i] - curve[i - 1];
    const float part = step.Length();
    // Both passed and next are lengths along the whole curve, so the spacing carries on across its
    // corners. With a length of 10, a gap of 2 and a distance of 3, strokes lie at 2, 5 and 8. The
    // distance must be above 0, or the loop doesn't end.
    for (; next <= passed + part && next <= length - gap; next += distance) {
      // Turn each stroke by some degrees, so that the line looks drawn by hand.
      constexpr float tremble[] = {-3, 2, 4, -1, -4, 1, 3, -2};
      const float along = std::atan2(step.y, step.x) / engine::degreesToRadians;
      // The turn depends only on the stroke's index and repeats after eight strokes, so a stroke
      // doesn't jitter when the line is rebuilt.
      strokes.push_back({curve[i - 1] + step * ((next - passed) / part),
                         along + tremble[strokes.size() % std::size(tremble)]});
    }
    passed += part;
  }
  MarkPainting();
}

void InkedWay::SetWritten(float share) {
  if (written == share) return;
  written = share;
  MarkPainting();
}

void InkedWay::Paint(const Painting& painting) {
  const engine::Rect stroke{strokeSize * -0.5f, strokeSize * 0.5f};
  // With 7 strokes and a share of 0.5 this is 3.5, so strokes 0 to 3 are in ink and the other
  // three use scratch.
  const float inked = written * static_cast<float>(strokes.size());
  for (std::size_t i = 0; i < strokes.size(); ++i) {
    const auto place = engine::Transform2D::From(strokes[i].place, strokes[i].degrees, {1, 1});
    PaintSprite(painting.list, static_cast<float>(i) < inked ? ink : scratch,
                engine::SpriteFit::Simple, stroke, painting.toScreen * place,
                Color().WithAlpha(Alpha() * painting.alpha));
  }
}

void InkedWay::Describe(engine::Description<InkedWay>& d) {
  d.Base<Graphic>()
      .Needed("ink", &InkedWay::ink)
      .Needed("scratch", &InkedWay::scratch)
      .Field("strokeSize", &InkedWay::strokeSize)
      .Field("distance", &InkedWay::distance)
      .Field("gap", &InkedWay::gap);
}

void MapLineUI::Initialize(Scalable& map) {
  scalable->ScaleChanged.Add(this, &MapLineUI::OnScaled);
  scaleFixer.emplace(*scalable, map);
  // Sets visibility and shape for the present scale without waiting for a change. This reaches
  // Stretch, so both end objects must be set before Initialize.
  OnScaled(scalable->LocalScale());
}

void MapLineUI::OnScaled(engine::Vector2 scale) {
  constexpr float tooFar = 1.4f;
  Object().SetActive(scale.x < tooFar);
  Stretch();
}

void MapLineUI::SetValues(engine::SceneObject& first, engine::SceneObject& second) {
  firstTransform = &first;
  secondTransform = &second;
}

void MapLineUI::Stretch() {
  stretcher->Stretch(*firstTransform, *secondTransform);
  const engine::SceneObject& line = Object();
  // Read after the stretcher has run, so that the points are converted with the line's new
  // transform.
  const auto place =
      engine::Transform2D::From(line.LocalPosition(), line.LocalRotation(), line.LocalScale());
  std::vector<engine::Vector2> points{firstTransform->LocalPosition()};
  points.insert(points.end(), bends.begin(), bends.end());
  points.push_back(secondTransform->LocalPosition());
  // The ends and the bends are given in the space in which the line itself is placed; InkedWay
  // needs them in the line's own space.
  for (engine::Vector2& point : points) point = place.ToLocal(point);
  way->SetPoints(Smooth(points));
}

void MapLineUI::Show(bool isWon) {
  // A routine that is still writing would overwrite the share in the next frame.
  StopAllRoutines();
  way->SetWritten(isWon ? 1 : 0);
}

void MapLineUI::Write() {
  Show(false);
  if (Object().IsActive()) StartRoutine(WriteSlowly());
}

engine::Routine MapLineUI::WriteSlowly() {
  constexpr float seconds = 1.5f;
  AudioManager::Play(writingSound);
  // Counts real time: a frame of 0.3 seconds adds 0.2. The share can step past 1 and end the loop,
  // so the full line is set afterwards.
  for (float share = 0; share < 1; share += Time().RealDelta() / seconds) {
    way->SetWritten(share);
    co_yield engine::NextFrame{};
  }
  way->SetWritten(1);
}

void MapLineUI::Describe(engine::Description<MapLineUI>& d) {
  d.Field("firstTransform", &MapLineUI::firstTransform)
      .Field("secondTransform", &MapLineUI::secondTransform)
      .Needed("stretcher", &MapLineUI::stretcher)
      .Needed("scalable", &MapLineUI::scalable)
      .Needed("way", &MapLineUI::way)
      .Field("bends", &MapLineUI::bends)
      .Field("writingSound", &MapLineUI::writingSound);
}

}  // namespace game
