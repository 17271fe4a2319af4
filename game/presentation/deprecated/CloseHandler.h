#pragma once

#include <vector>

#include "engine/canvas/PointerEvents.h"
#include "engine/object/Component.h"

namespace game {

class CloseHandler;

// One of several things that pop out, of which only one is open at a time: showing or touching it
// closes the others.
class CloseElement : public engine::Component, public engine::IPointerDown {
 public:
  // For elements that their handler hasn't found itself, because they weren't active yet.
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

// Looks after all such elements on its object and below. A tap beside them closes them all.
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
