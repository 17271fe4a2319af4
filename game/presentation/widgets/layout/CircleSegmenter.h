#pragma once

#include "engine/content/Template.h"
#include "game/foundation/collections/AutoIncreasedList.h"

namespace engine {
class RectTransform;
}

namespace game {

// Divides a circle by lines into equal parts, as for the charges of a skill. Fewer than two parts
// need no line.
class CircleSegmenter : public engine::Component {
 public:
  void Build(int newSegmentAmount);
  // As many as content says.
  void BuildInEditor() { Build(segmentAmount); }
  // The next Build begins with the first line again.
  void Clear() { segments.ResetIndex(); }

  static void Describe(engine::Description<CircleSegmenter>& d);

 private:
  engine::RectTransform* SpawnSegment();

  int segmentAmount = 3;
  engine::Ref<engine::RectTransform> rectTransform;  // the lines lie in it
  engine::TemplateOf<engine::RectTransform> lineTemplate;
  float startingRotation = 0;  // degrees
  AutoIncreasedList<engine::RectTransform*> segments{[this] { return SpawnSegment(); }};
};

}  // namespace game
