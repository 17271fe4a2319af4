#pragma once

#include <string>
#include <vector>

#include "engine/canvas/PointerEvents.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"

namespace engine {

class Label;
class Template;

// Shows the chosen one of several options. A click opens a list of all options, in front of
// everything else on the screen. A tap elsewhere, or Escape, closes the list.
class Dropdown : public Component, public IPointerClick {
 public:
  AuthoredEvent<int> Changed;

  // "newCaption" shows the chosen option. "newList" is the parent of the rows, and usually has a
  // layout group; it is active only while the dropdown is open. "newRow" is the template of a row.
  // It needs a Label, and a Graphic that takes hits.
  void SetParts(Ref<Label> newCaption, Ref<SceneObject> newList, Ref<Template> newRow);

  void ClearOptions();
  void AddOptions(const std::vector<std::string>& texts);

  // The index of the chosen option. SetValue also changes the caption.
  int Value() const { return value; }
  void SetValue(int index);
  // Like SetValue, but doesn't raise Changed.
  void SetValueSilently(int index);

  // The text of the caption: normally that of the chosen option. SetCaptionText shows another text
  // until the next option is chosen.
  const std::string& CaptionText() const;
  void SetCaptionText(const std::string& text);

  void Open();
  void Close();
  void OnPointerClick(const PointerEvent&) override { Open(); }

  static void Describe(Description<Dropdown>& d);

 protected:
  void Awake() override;
  void OnDisable() override { Close(); }

 private:
  // If the open list doesn't fit on the screen, opens it in the opposite direction, for example
  // upwards instead of downwards.
  void KeepOnScreen();

  Ref<Label> caption;
  Ref<SceneObject> list;
  Ref<Template> row;

  std::vector<std::string> options;
  int value = 0;
  std::vector<Ref<SceneObject>> rows;
};

}  // namespace engine
