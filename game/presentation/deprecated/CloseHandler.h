#pragma once

#include <vector>

#include "engine/canvas/PointerEvents.h"
#include "engine/object/Component.h"

namespace game {

class CloseHandler;

// One of several elements of which only one can be open at a time. Activating or pressing it closes
// the others.
class CloseElement : public engine::Component, public engine::IPointerDown {
 public:
  // Needed for elements that were inactive when their handler awoke, because the handler doesn't
  // find those.
  void Initialize(CloseHandler& newHandler);
  void Selected();
  void Close();

  void OnPointerDown(const engine::PointerEvent&) override { Selected(); }

  static void Describe(engine::Description<CloseElement>& d);

 protected:
  void OnEnable() override { Selected(); }
  void OnDisable() override;

 private:
  engine::Ref<CloseHandler> handler;
};

// Manages all CloseElements on its object and below. A tap next to them closes them all.
class CloseHandler : public engine::Component, public engine::IPointerClick {
 public:
  void OnSelected(const CloseElement& element) { CloseAllExcept(&element); }
  void CloseAllExcept(const CloseElement* exceptionalElement);
  void CloseAll() { CloseAllExcept(nullptr); }

  void OnPointerClick(const engine::PointerEvent&) override { CloseAll(); }

  static void Describe(engine::Description<CloseHandler>& d);

 protected:
  void Awake() override;

 private:
  std::vector<engine::Ref<CloseElement>> elements;
};

}  // namespace game
