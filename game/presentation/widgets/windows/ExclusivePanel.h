#pragma once

#include <string>
#include <vector>

#include "engine/object/Component.h"

namespace game {

// Lies where others may lie, too. Of all that are open in one place of the screen only the newest
// is seen; when it goes, the one before it is there again. So a shop takes the place of the buttons
// of the person who keeps it.
class ExclusivePanel : public engine::Component {
 public:
  static void Describe(engine::Description<ExclusivePanel>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  // The newest one that is open there; null when there is none.
  ExclusivePanel* Newest() const;
  void SetShown(bool shown);

  static inline std::vector<ExclusivePanel*> open;  // in their order

  std::string place;
};

}  // namespace game
