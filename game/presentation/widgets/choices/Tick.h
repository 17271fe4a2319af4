// Two kinds of check boxes. They only raise events. The JSON connects these events with the images
// and texts that have to change. The check boxes don't save their value either.
#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Button;
}

namespace game {

// A check box that raises its events whenever its value is set, even if the value doesn't change.
class Tick : public engine::Component, public engine::IPointerClick {
 public:
  engine::AuthoredEvent<> onSelected;
  engine::AuthoredEvent<> onUnselected;
  // SetValue raises this event after onSelected or onUnselected if the player can't change the
  // value at the moment. The JSON can use it to grey the check box out.
  engine::AuthoredEvent<> onDisabled;
  engine::AuthoredEvent<bool> Changed;

  bool Selected() const { return selected; }
  void SetValue(bool newSelected) { SetValue(newSelected, true); }
  // If `callback` is false, the event Changed isn't raised.
  void SetValue(bool newSelected, bool callback);
  bool Interactable() const { return interactable; }
  // The look of the check box changes only with the next call of SetValue.
  void SetInteractable(bool value) { interactable = value; }

  void OnPointerClick(const engine::PointerEvent&) override;

  static void Describe(engine::Description<Tick>& d);

 private:
  bool interactable = true;
  bool selected = false;
};

// A button that stays pressed until it is clicked again. It raises events only when its value
// changes.
class ButtonTick : public engine::Component {
 public:
  engine::AuthoredEvent<> onSelected;
  engine::AuthoredEvent<> onUnselected;
  engine::AuthoredEvent<bool> Changed;
  // Setting this member directly raises no event. Use SetValue instead.
  bool selected = false;

  void SetValue(bool value);
  bool Interactable() const;
  void SetInteractable(bool interactable);
  void OnClick() { SetValue(!selected); }

  static void Describe(engine::Description<ButtonTick>& d);

 protected:
  void Awake() override;

 private:
  engine::Ref<engine::Button> button;
};

}  // namespace game
