/*
 * Loads the location editor's scene into the real game content and drives the editor in two ways.
 * Some tests hand commands straight to ExecuteCommand. Others choose a tool in EditorUI and press
 * on the world, which goes through the camera and the input queue to WorldClickArea. The results
 * are read back from the first layer's tilemap and from the Decoration components in the scene,
 * often after one more frame so that created or destroyed objects have settled.
 */
#include "engine/canvas/Canvases.h"
#include "engine/canvas/PointerRouter.h"
#include "engine/device/Input.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/SpriteRenderer.h"
#include "game/devtools/editor/Editor.h"
#include "game/devtools/editor/EditorUI.h"
#include "game/devtools/editor/Layers.h"
#include "game/devtools/editor/WorldClickArea.h"
#include "game/world/tiles/TilemapExtensions.h"
#include "tests/Templates.h"
#include "tests/game/RealContent.h"

namespace game {
namespace {

using namespace LocationEditor;

struct EditorTest : RealContentTest {
  // The save folder and the text settings are global, so they are set before the scene is created
  // and anything that starts with it can read them.
  EditorTest() {
    SaveSystem::SetFolder(memory.path);
    engine::TextSettings::SetCurrent(assets.Get<engine::TextSettings>("fonts/settings"));
    assets.Get<engine::Template>("devtools/editor/scene")->Create();
    editor = app.world.scene.FindFirst<Editor>();
    screen = app.world.scene.FindFirst<EditorUI>();
  }
  engine::Tilemap& Map() { return editor->LayerManager().Layers().at(0)->GetTilemap(); }
  engine::Ref<engine::Tile> Tile(std::size_t i) { return editor->Tiles().at(i); }
  // The world position {5, 5} lies in cell {0, 0}, which is the cell that the tests read
  // afterwards.
  void Place(std::size_t i) {
    editor->ExecuteCommand(std::make_unique<PlaceTileCommand>(Tile(i), engine::Vector2{5, 5}));
  }
  std::vector<engine::Vector2> PlacesOfThings() {
    std::vector<engine::Vector2> places;
    for (auto* each : app.world.scene.FindAll<Decoration>()) {
      places.push_back(each->Object().Position());
    }
    return places;
  }
  // The position may lie between grid points, because the command moves the decoration to its grid
  // point.
  void PlaceThing(engine::Vector2 position) {
    editor->ExecuteCommand(
        std::make_unique<PlaceDecorationCommand>(editor->Decorations().at(2), position));
    app.Frame(0.02, false);
  }
  // The pointer is first moved to the place and a frame is run, so that the input already knows
  // the position when the click arrives.
  void Press(engine::Vector2 world) {
    engine::PointerEvent event;
    event.position = engine::Camera::Main()->WorldToScreen(world);
    engine::InputEvent moved;
    moved.kind = engine::InputEvent::Kind::FingerMove;
    moved.position = event.position;
    app.world.Get<engine::Input>().Push(moved);
    app.Frame(0.02, false);
    app.world.scene.FindFirst<WorldClickArea>()->OnPointerDown(event);
  }

  // Both components belong to the scene, so these pointers dangle once their objects are
  // destroyed.
  Editor* editor;
  EditorUI* screen;
};

// In the editor, a placeholder image shows where a monster will appear. In the game, players must
// see only the monster.
TEST_F(EditorTest, MonsterPlaceholdersAreHiddenFromPlayers) {
  const engine::TemplateOf<Decoration> goblin{
      assets.Get<engine::Template>("devtools/editor/things/goblin")};
  const engine::Vector2 place = engine::Camera::Main()->Object().Position();
  editor->ExecuteCommand(std::make_unique<PlaceDecorationCommand>(goblin, place));
  // This search must come before the goblin is created a second time below. Until then, the
  // editor's copy is the one to find.
  const auto* painted =
      app.world.scene.FindFirst<InfoTrigger>()->Object().Get<engine::SpriteRenderer>();
  const auto* played = goblin.Create().Object().Get<engine::SpriteRenderer>();
  app.Frame(0.02, false);
  app.Frame(0.02, false);
  EXPECT_GT(painted->color.a, 0);
  EXPECT_EQ(played->color.a, 0);
}

TEST_F(EditorTest, ShowsTheTilesThatPlayersDontSee) {
  const engine::Ref<engine::Tile> hidden = Tile(3);
  EXPECT_EQ(hidden->color.a, 1);
  // The editor changes the colour of the shared tile itself, so its end must set the alpha back
  // from 1 to 0.
  editor->Object().Destroy();
  app.Frame(0.02, false);
  EXPECT_EQ(hidden->color.a, 0);
  EXPECT_EQ(assets.Get<engine::Tile>("locations/tiles/hidden_boards")->color.a, 0);
}

TEST_F(EditorTest, UndoesAndRedoesCommands) {
  // With an empty history, both calls must do nothing.
  editor->UndoCommand();
  editor->RedoCommand();
  Place(0);
  Place(1);
  editor->UndoCommand();
  EXPECT_EQ(Map().TileAt({0, 0}), Tile(0));
  editor->UndoCommand();
  EXPECT_FALSE(Map().TileAt({0, 0}));
  editor->RedoCommand();
  editor->RedoCommand();
  EXPECT_EQ(Map().TileAt({0, 0}), Tile(1));
  // This brings back tile 0 and leaves tile 1 to be redone, until placing tile 2 drops it.
  editor->UndoCommand();
  Place(2);
  editor->RedoCommand();
  EXPECT_EQ(Map().TileAt({0, 0}), Tile(2)) << "a new command clears the redo history";
  editor->LayerManager().AddLayer("Default");
  EXPECT_EQ(editor->LayerManager().Layers().size(), 1u);
}

TEST_F(EditorTest, PlacesOneDecorationPerGridPoint) {
  using Places = std::vector<engine::Vector2>;
  PlaceThing({3, 3});
  editor->UndoCommand();
  app.Frame(0.02, false);
  EXPECT_EQ(PlacesOfThings(), Places());
  // {15, 10} and {3, 3} share the grid point {0, 0}, so the second placing adds nothing. {-1, 17}
  // belongs to another point.
  PlaceThing({15, 10});
  EXPECT_EQ(PlacesOfThings(), (Places{{0, 0}}));
  PlaceThing({3, 3});
  EXPECT_EQ(PlacesOfThings(), (Places{{0, 0}}));
  PlaceThing({-1, 17});
  EXPECT_EQ(PlacesOfThings().size(), 2u);
}

TEST_F(EditorTest, TheEraserEndsWhenSomethingElseIsChosen) {
  screen->SelectTilePlacing(Tile(0));
  screen->SelectTilePlacing(Tile(1));
  Press({5, 5});
  EXPECT_EQ(Map().TileAt({0, 0}), Tile(1));
  screen->SelectEraser();
  Press({5, 5});
  EXPECT_FALSE(Map().TileAt({0, 0}));
  screen->SelectTilePlacing(Tile(0));
  Press({5, 5});
  EXPECT_EQ(Map().TileAt({0, 0}), Tile(0));
  screen->SelectDecorationPlacing(editor->Decorations().at(2));
  // {40, 5} lies in cell {2, 0}. It must get a decoration but no tile.
  Press({40, 5});
  EXPECT_FALSE(Map().TileAt({2, 0}));
  EXPECT_EQ(PlacesOfThings().size(), 1u);
}

}  // namespace
}  // namespace game
