#pragma once

#include "engine/canvas/Layout.h"

namespace engine {

// Tells a layout group which size to give to this element, or to ignore the element.
class LayoutElement : public Component, public ILayoutSized {
 public:
  // If empty, the element gets the size that its text or children need. Negative values count as 0.
  void SetPreferredWidth(std::optional<float> preferred);
  std::optional<float> PreferredHeight() const { return height; }
  void SetPreferredHeight(std::optional<float> preferred);
  // If true, the group neither places this element nor keeps space for it.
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
