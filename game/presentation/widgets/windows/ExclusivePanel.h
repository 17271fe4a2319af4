#pragma once

#include <string>
#include <vector>

#include "engine/object/Component.h"

namespace game {

// A panel that shares its place on the screen with others. Of all panels that are open in the same
// place, only the newest is visible. When the newest closes, the previous one becomes visible
// again. For example, a shop replaces the buttons of its trader.
class ExclusivePanel : public engine::Component {
 public:
  static void Describe(engine::Description<ExclusivePanel>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  // The newest open panel in the same place; null if there is none.
  ExclusivePanel* Newest() const;
  void SetShown(bool shown);

  static inline std::vector<ExclusivePanel*> open;  // in the order in which they were opened

  std::string place;
};

}  // namespace game
