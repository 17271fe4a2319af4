// Roads on the map.
#pragma once

#include <optional>
#include <vector>

#include "engine/canvas/Graphic.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/world/maps/ZoomedView.h"

namespace engine {
class AudioClip;
class Sprite;
}  // namespace engine

namespace game {

class StretcherUI;

// A way drawn in short strokes: with ink as far as it is written, scratched beyond.
class InkedWay : public engine::Graphic {
 public:
  // In its own units.
  void SetPoints(std::vector<engine::Vector2> curve);
  // From 0 to 1.
  void SetWritten(float share);

  void Paint(const Painting& painting) override;

  static void Describe(engine::Description<InkedWay>& d);

 private:
  struct Stroke {
    engine::Vector2 place;
    float degrees = 0;
  };

  engine::Ref<engine::Sprite> ink;
  engine::Ref<engine::Sprite> scratch;
  engine::Vector2 strokeSize{9, 4.2f};
  float distance = 9.6f;  // from one stroke to the next
  float gap = 22;         // that the markers at both ends need
  std::vector<Stroke> strokes;
  float written = 0;
};

// A road between two places. However the map is zoomed, its strokes keep their size.
class MapLineUI : public engine::Component {
 public:
  void Initialize(Scalable& map);
  void SetValues(engine::SceneObject& first, engine::SceneObject& second);
  void Stretch();

  engine::SceneObject* First() const { return firstTransform.Get(); }
  engine::SceneObject* Second() const { return secondTransform.Get(); }
  void Show(bool isWon);
  // Somebody writes it, stroke by stroke, while one looks on.
  void Write();

  static void Describe(engine::Description<MapLineUI>& d);

 private:
  void OnScaled(engine::Vector2 scale);
  engine::Routine WriteSlowly();

  engine::Ref<engine::SceneObject> firstTransform;
  engine::Ref<engine::SceneObject> secondTransform;
  engine::Ref<StretcherUI> stretcher;
  engine::Ref<Scalable> scalable;
  engine::Ref<InkedWay> way;
  // Through which points of the map it bends.
  std::vector<engine::Vector2> bends;
  engine::Ref<engine::AudioClip> writingSound;
  std::optional<ScaleFixer> scaleFixer;
};

}  // namespace game
