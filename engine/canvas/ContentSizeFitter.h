#pragma once

#include "engine/object/Component.h"

namespace engine {

// Gives its element the size that its content needs: that of its text or of its layout group.
// Inside a layout group this isn't needed, the group does it.
class ContentSizeFitter : public Component {
 public:
  bool FitsWidth() const { return fitsWidth; }
  bool FitsHeight() const { return fitsHeight; }
  void SetFits(bool width, bool height);

  static void Describe(Description<ContentSizeFitter>& d);

 protected:
  void OnEnable() override;

 private:
  bool fitsWidth = false;
  bool fitsHeight = true;
};

}  // namespace engine
