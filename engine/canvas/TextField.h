#pragma once

#include <string>

#include "engine/canvas/Label.h"
#include "engine/canvas/PointerEvents.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/device/Input.h"

namespace engine {

class Image;

// Lets the player type one line of text. A tap begins the typing; Enter, Escape or a tap elsewhere
// ends it. Meanwhile all keys go to the text field, so they do nothing else in the game. A text
// that is too long is shifted so that the cursor stays visible. Put a Mask around the label to hide
// the rest.
class TextField : public Component, public IPointerDown, public IPointerClick, public ITyping {
 public:
  // Shows the typed text. Must be set in the JSON. If the player types a tag such as <b>, the label
  // shows the tag itself instead of bold letters.
  Ref<Label> label;
  // Shown while the text is empty.
  Ref<SceneObject> placeholder;
  AuthoredEvent<const std::string&> Changed;
  AuthoredEvent<> Submitted;  // raised when the player presses Enter

  const std::string& Text() const { return text; }
  void SetText(const std::string& newText);
  // Like SetText, but doesn't raise Changed.
  void SetTextSilently(const std::string& newText);

  void Focus();
  bool IsFocused() const;
  // The cursor's position as an index of a byte in Text(). It is always between two characters.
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
  // Return the nearest cursor position before or after the given one.
  std::size_t Before(std::size_t position) const;
  std::size_t After(std::size_t position) const;
  void Edit(std::size_t from, std::size_t to, std::string_view with);
  void MoveCursor(std::size_t position);
  void Show();

  std::string text;
  std::size_t cursor = 0;
  Ref<Image> caret;
  Vector2 labelPosition;  // where the label lies while the text isn't shifted
  double blinkStart = 0;
};

}  // namespace engine
