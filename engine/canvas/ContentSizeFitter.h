#pragma once

#include "engine/object/Component.h"

namespace engine {

// Gives its object the size that its text or its layout group needs. Children of a layout group
// don't need this component: the group gives them their preferred sizes anyway.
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
