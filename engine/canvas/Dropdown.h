#pragma once

#include <string>
#include <vector>

#include "engine/canvas/PointerEvents.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"

namespace engine {

class Label;
class Template;

// Shows one of several options, and all of them in a list above everything else when it is clicked.
// A tap elsewhere, or Escape, closes the list.
class Dropdown : public Component, public IPointerClick {
 public:
  AuthoredEvent<int> Changed;

  // The list holds the rows, usually in a layout group, and is shown only while it is open. A row
  // is something that takes hits, with a label.
  void SetParts(Ref<Label> newCaption, Ref<SceneObject> newList, Ref<Template> newRow);

  void ClearOptions();
  void AddOptions(const std::vector<std::string>& texts);

  // The index of the chosen option. A new one also changes the caption.
  int Value() const { return value; }
  void SetValue(int index);
  // Without telling anybody.
  void SetValueSilently(int index);

  // May differ from the option's text until the next choice.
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
  void KeepOnScreen();

  Ref<Label> caption;
  Ref<SceneObject> list;
  Ref<Template> row;

  std::vector<std::string> options;
  int value = 0;
  std::vector<Ref<SceneObject>> rows;
};

}  // namespace engine
