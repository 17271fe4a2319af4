/*
 * Places one line at each boundary between the parts by rotating copies of a template. Build
 * passes the indices to `segments`, which gets additional lines from SpawnSegment.
 */
#include "game/presentation/widgets/layout/CircleSegmenter.h"

#include <ranges>

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(CircleSegmenter);

void CircleSegmenter::Describe(engine::Description<CircleSegmenter>& d) {
  d.Field("segmentAmount", &CircleSegmenter::segmentAmount)
      .Needed("rectTransform", &CircleSegmenter::rectTransform)
      .Needed("lineTemplate", &CircleSegmenter::lineTemplate)
      .Field("startingRotation", &CircleSegmenter::startingRotation)
      .Method("Build", &CircleSegmenter::Build)
      .Method("BuildInEditor", &CircleSegmenter::BuildInEditor);
}

engine::RectTransform* CircleSegmenter::SpawnSegment() {
  engine::RectTransform& line = lineTemplate.Create(&rectTransform->Object());
  // All lines share this position and differ only in the rotation that Build sets.
  line.SetAnchoredPosition({0, 0});
  return &line;
}

void CircleSegmenter::Build(int newSegmentAmount) {
  segmentAmount = newSegmentAmount < 2 ? 0 : newSegmentAmount;
  segments.Show(std::views::iota(0, segmentAmount), [this](engine::RectTransform& line, int i) {
    // With 0 parts the range is empty, so this division isn't reached. Four parts and a starting
    // rotation of 0 give 0, -90, -180 and -270 degrees.
    const float part = 360.0f / static_cast<float>(segmentAmount);
    line.Object().SetRotation(startingRotation - part * static_cast<float>(i));
  });
}

}  // namespace game
