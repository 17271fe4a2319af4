/*
 * A handler collects its elements in Awake and gives each a reference to itself. An element that
 * is enabled or pressed reports back through OnSelected, and the handler then closes the others it
 * collected.
 */
#include "game/presentation/deprecated/CloseHandler.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(CloseElement);
ENGINE_CLASS(CloseHandler);

void CloseElement::Describe(engine::Description<CloseElement>& d) {
  d.Field("handler", &CloseElement::handler)
      .Method("Selected", &CloseElement::Selected)
      .Method("Close", &CloseElement::Close);
}

void CloseElement::Initialize(CloseHandler& newHandler) { handler = &newHandler; }

void CloseElement::Selected() {
  // Without a handler, which is the case until Initialize has been called, enabling or pressing
  // the element closes nothing.
  if (handler) handler->OnSelected(*this);
}

void CloseElement::Close() { Object().SetActive(false); }

// If only the component is disabled, deactivate its object as well.
void CloseElement::OnDisable() {
  if (Object().IsActive()) Close();
}

void CloseHandler::Describe(engine::Description<CloseHandler>& d) {
  d.Method("CloseAll", &CloseHandler::CloseAll);
}

void CloseHandler::Awake() {
  for (CloseElement* element : Object().GetAllInChildren<CloseElement>()) {
    elements.push_back(element);
    element->Initialize(*this);
  }
}

void CloseHandler::CloseAllExcept(const CloseElement* exceptionalElement) {
  for (const auto& element : elements) {
    // A null exceptionalElement matches no element here, so CloseAll closes them all.
    if (element && element.Get() != exceptionalElement) element->Close();
  }
}

}  // namespace game
