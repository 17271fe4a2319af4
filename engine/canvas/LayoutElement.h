#pragma once

#include "engine/canvas/Layout.h"

namespace engine {

// Says what size a layout group should give to this element, or takes it out of the group.
class LayoutElement : public Component, public ILayoutSized {
 public:
  // None leaves it to the element's content. Negative counts as 0.
  void SetPreferredWidth(std::optional<float> preferred);
  std::optional<float> PreferredHeight() const { return height; }
  void SetPreferredHeight(std::optional<float> preferred);
  // The group neither places this element nor keeps room for it.
  bool IgnoresLayout() const { return ignoresLayout; }
  void SetIgnoresLayout(bool ignores);

  std::optional<float> PreferredSize(Axis axis) const override;

  static void Describe(Description<LayoutElement>& d);

 protected:
  void OnEnable() override { MarkLayout(); }
  void OnDisable() override { MarkLayout(); }

 private:
  void MarkLayout() const;

  std::optional<float> width;
  std::optional<float> height;
  bool ignoresLayout = false;
};

}  // namespace engine
