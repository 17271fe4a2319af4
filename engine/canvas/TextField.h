#pragma once

#include <string>

#include "engine/canvas/Label.h"
#include "engine/canvas/PointerEvents.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/device/Input.h"

namespace engine {

class Image;

// One line of text that the player types. A tap begins, Enter, Escape or a tap elsewhere ends it;
// meanwhile no key does anything else in the game. Long texts slide so that the cursor stays in
// sight; a mask around the label hides the rest.
class TextField : public Component, public IPointerDown, public IPointerClick, public ITyping {
 public:
  // Has to be there. Shows what is typed as it stands, without tags.
  Ref<Label> label;
  // Shown while there is no text.
  Ref<SceneObject> placeholder;
  AuthoredEvent<const std::string&> Changed;
  AuthoredEvent<> Submitted;  // by Enter

  const std::string& Text() const { return text; }
  void SetText(const std::string& newText);
  // Without telling anybody.
  void SetTextSilently(const std::string& newText);

  void Focus();
  bool IsFocused() const;
  // In bytes, always between two characters.
  std::size_t Cursor() const { return cursor; }

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent&) override {}
  void OnText(std::string_view typed) override;
  void OnKey(Key key, bool shift, bool control) override;
  void OnTypingEnded() override;

  static void Describe(Description<TextField>& d);

 protected:
  void Awake() override;
  void OnDisable() override;
  void Update() override;

 private:
  std::size_t Before(std::size_t position) const;
  std::size_t After(std::size_t position) const;
  void Edit(std::size_t from, std::size_t to, std::string_view with);
  void MoveCursor(std::size_t position);
  void Show();

  std::string text;
  std::size_t cursor = 0;
  Ref<Image> caret;
  Vector2 labelPosition;  // before it slides
  double blinkStart = 0;
};

}  // namespace engine
