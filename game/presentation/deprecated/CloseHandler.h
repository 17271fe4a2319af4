#pragma once

#include <vector>

#include "engine/canvas/PointerEvents.h"
#include "engine/object/Component.h"

namespace game {

class CloseHandler;

// An element that is never open together with others: activating or pressing it closes all other
// CloseElements of the same CloseHandler.
class CloseElement : public engine::Component, public engine::IPointerDown {
 public:
  // Tells this element which CloseHandler it belongs to. Call this for elements that were inactive
  // when their handler awoke, because the handler finds only active ones.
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

// Manages the CloseElements on its object and on all objects below it. A tap outside of them closes
// them all.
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
