/*
 * Checks that a broken ComponentReference is found by checking the content files alone, without
 * creating a template. A Well refers to a template that must have a Fountain, and the test writes
 * good and bad cases into a temporary folder.
 */
#include <fstream>

#include "engine/content/Describe.h"
#include "game/core/Instances.h"
#include "tests/TempFolder.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

class Fountain : public engine::Component {
 public:
  static void Describe(engine::Description<Fountain>&) {}
};
ENGINE_CLASS(Fountain);

class Well : public engine::Component {
 public:
  ComponentReference<Fountain> fountain;
  static void Describe(engine::Description<Well>& d) { d.Field("fountain", &Well::fountain); }
};
ENGINE_CLASS(Well);

}  // namespace

TEST(ComponentReference, CheckingAllContentFindsATemplateThatLacksTheComponent) {
  engine::TempFolder folder;
  engine::TestWorld world;
  auto& assets = world.Add<engine::Assets>(std::vector{folder.path});
  auto write = [&folder](const char* name, const char* text) {
    std::ofstream(folder.path / (std::string(name) + ".json")) << text;
  };
  write("fountain", R"({"components": {"Fountain": {}}})");
  write("stone", "{}");
  write("good", R"({"components": {"Well": {"fountain": "fountain"}}})");
  write("empty", R"({"components": {"Well": {"fountain": "stone"}}})");
  write("lost", R"({"components": {"Well": {"fountain": "nowhere"}}})");
  // ElementsAre allows exactly these two messages in this order, so the other three files must
  // cause none. "stone" exists but has no Fountain, while there is no file for "nowhere", hence
  // the different messages.
  EXPECT_THAT(assets.CheckAll(),
              testing::ElementsAre(
                  testing::StartsWith("empty.json: components.Well.fountain: expected a template "
                                      "with a Fountain"),
                  testing::StartsWith("lost.json: components.Well.fountain: expected the key")));
}

}  // namespace game
