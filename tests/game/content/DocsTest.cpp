// Checks that all JSON examples in docs/ load, since readers copy them.
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/content/ClassInfo.h"
#include "engine/content/Json.h"
#include "engine/content/Kind.h"
#include "engine/content/Reader.h"
#include "tests/game/RealContent.h"

namespace game {
namespace {

namespace fs = std::filesystem;

// Describing a class must work without a World, since "quillmor --describe" doesn't start the game.
TEST(ClassTexts, NeedNoWorld) {
  for (const std::string& name : engine::ClassNames()) {
    EXPECT_TRUE(engine::Describe(*engine::ClassByName(name)).starts_with(name));
  }
}

class DocsTest : public RealContentTest {
 protected:
  std::vector<engine::ContentError> ErrorsInAsset(const engine::Json& asset) {
    engine::ReadingContext context;
    context.strict = context.complete = true;
    context.assets = &assets;
    const engine::RegisteredClass* known = engine::ClassByName(asset["$class"].get<std::string>());
    if (!known) return {{"$class", "there is no class " + asset["$class"].dump()}};
    auto made = known->create();
    known->info().Read(known->cast(made.get()), engine::Reader(asset, context),
                       [](std::string_view member) { return member == "$class"; });
    return context.errors;
  }

  // Some examples are parts of a monster, and refer to other parts of the monster. So checks all
  // objects as children of a monster. Paths to objects above the monster, which don't exist here,
  // are no errors.
  std::vector<engine::ContentError> ErrorsInObjects(const engine::Json& objects) {
    engine::ReadingContext context;
    context.strict = true;
    context.assets = &assets;
    engine::Template monster(
        {{"unfinished", true}, {"from", "characters/monsters/monster"}, {"children", objects}});
    monster.Check(context);
    return monster.OwnErrors();
  }

  // An example may use a class or a file that the same document tells the reader to write. Returns
  // whether the error only says that this class or file is missing.
  static bool IsAddedBy(const std::string& text, const std::string& message) {
    const auto end = message.rfind('"');
    if (end == 0 || end == message.npos) return false;
    const auto begin = message.rfind('"', end - 1) + 1;
    const std::string name = fs::path(message.substr(begin, end - begin)).stem();
    return text.find("class " + name + " ") != text.npos ||
           text.find("/" + name + ".json`") != text.npos;
  }
};

TEST_F(DocsTest, EveryExampleLoads) {
  int examples = 0;
  for (const auto& file : fs::directory_iterator(fs::path(SOURCE_FOLDER) / "docs")) {
    const std::string name = file.path().filename();
    // The JSON in art.md is input for the bake tool, not content of the game.
    if (!name.ends_with(".md") || name == "art.md") continue;
    std::ifstream stream(file.path());
    const std::string text{std::istreambuf_iterator<char>(stream), {}};
    constexpr std::string_view fence = "```json\n";
    for (auto at = text.find(fence); at != text.npos; at = text.find(fence, at + 1)) {
      const auto begin = at + fence.size();
      const std::string example = text.substr(begin, text.find("```", begin) - begin);
      // Some examples are only a member of an object, which can't be loaded by itself.
      if (example[example.find_first_not_of(' ')] != '{') continue;
      engine::Json list;
      std::string error;
      ASSERT_TRUE(engine::ParseJson("[" + example + "]", list, error)) << name << error << example;
      ++examples;
      for (const engine::ContentError& wrong :
           list[0].contains("$class") ? ErrorsInAsset(list[0]) : ErrorsInObjects(list)) {
        if (IsAddedBy(text, wrong.message)) continue;
        ADD_FAILURE() << name << ": " << wrong.place << ": " << wrong.message << "\n" << example;
      }
    }
  }
  EXPECT_GT(examples, 20);
}

}  // namespace
}  // namespace game
