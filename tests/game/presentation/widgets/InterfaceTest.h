#pragma once

#include <fstream>

#include "engine/canvas/Label.h"
#include "engine/content/Assets.h"
#include "tests/Templates.h"
#include "tests/engine/canvas/CanvasTest.h"

namespace game {

// Base class for tests of the user interface. It has a canvas on which one unit is one pixel, and
// builds elements from JSON.
struct InterfaceTest : engine::CanvasTest {
  std::filesystem::path folder = std::filesystem::path(BUILD_FOLDER) / "test_content" /
                                 testing::UnitTest::GetInstance()->current_test_info()->name();
  engine::Assets& assets = world.Add<engine::Assets>(std::vector{folder});
  std::vector<std::unique_ptr<engine::Template>> templates;

  void Write(const std::string& key, std::string_view json) {
    std::filesystem::create_directories(folder);
    std::ofstream(folder / (key + ".json")) << json;
  }

  engine::SceneObject& Build(std::string_view json) {
    templates.emplace_back(new engine::Template(engine::MakeTemplate(json)));
    return templates.back()->Create(&canvas.Object());
  }
  template <class T>
  T& Build(std::string_view json) {
    return *Build(json).Get<T>();
  }
  // Presses and releases the element within one frame.
  void Tap(const engine::SceneObject& element) {
    engine::Vector2 place = element.Get<engine::RectTransform>()->ToScreen().origin;
    pointers.Press(1, place);
    pointers.Release(1, place);
  }
  static std::string TextOf(const engine::SceneObject& object) {
    return object.GetInChildren<engine::Label>(true)->Text();
  }
};

struct Log : engine::Tracked {
  std::string text;
  void On() { text += "on "; }
  void Off() { text += "off "; }
  void Disabled() { text += "disabled "; }
  void Value(bool value) { text += value ? "true " : "false "; }
  void Index(int index) { text += std::to_string(index) + " "; }
  std::string Take() { return std::exchange(text, ""); }
};

}  // namespace game
