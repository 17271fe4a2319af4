// The editor's user interface. The developer selects a tile or a decoration in a window, and then
// presses the positions in the world at which it should appear.
#pragma once

#include <functional>
#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/object/Tracked.h"
#include "game/world/scenery/Decorations.h"

namespace engine {
class Image;
class RectTransform;
class Tile;
}  // namespace engine

namespace game::LocationEditor {

class Editor;
class WorldClickArea;

// A mode of the editor. While a mode is selected, it decides what presses in the world do.
class IRegime {
 public:
  virtual ~IRegime() = default;
  virtual void Unselect() = 0;
};

// Places tiles where the developer presses and drags.
class TilePlacing : public IRegime, public engine::Tracked {
 public:
  TilePlacing(Editor& ownEditor, WorldClickArea& area) : editor(ownEditor), worldClickArea(area) {}

  void Select(engine::Ref<engine::Tile> newTile);
  void Unselect() override;

 private:
  void PlaceTile(engine::Vector2 position);

  Editor& editor;
  WorldClickArea& worldClickArea;
  engine::Ref<engine::Tile> tile;
};

// Places one decoration with each press.
class DecorationPlacing : public IRegime, public engine::Tracked {
 public:
  DecorationPlacing(Editor& ownEditor, WorldClickArea& area)
      : editor(ownEditor), worldClickArea(area) {}

  void Select(engine::TemplateOf<Decoration> newTemplate);
  void Unselect() override;

 private:
  void PlaceTile(engine::Vector2 position);

  Editor& editor;
  WorldClickArea& worldClickArea;
  engine::TemplateOf<Decoration> decorationTemplate;
};

// A button with the icon of one tile or decoration.
class ObjectButton : public engine::Component {
 public:
  void Initialize(engine::Ref<engine::Sprite> sprite, const engine::Color& color,
                  std::function<void()> onClick);
  void Click() { onClickAction(); }

  static void Describe(engine::Description<ObjectButton>& d);

 private:
  engine::Ref<engine::RectTransform> rectTransform;
  engine::Ref<engine::Image> iconImage;
  std::function<void()> onClickAction;
};

struct SelectionalObject {
  engine::Ref<engine::Sprite> icon;
  std::function<void()> selectAction;
  engine::Color color = {};  // of the icon
};

// Shows a button for each object that the developer can select, and closes after the selection.
class SelectionWindow : public engine::Component {
 public:
  void Initialize(const std::vector<SelectionalObject>& selectables);
  void Open() { Object().SetActive(true); }
  void Close() { Object().SetActive(false); }

  static void Describe(engine::Description<SelectionWindow>& d);

 private:
  engine::Ref<engine::SceneObject> content;
  engine::TemplateOf<ObjectButton> objectButtonTemplate;
};

class EditorUI : public engine::Component {
 public:
  void SelectTilePlacing(engine::Ref<engine::Tile> tile);
  void SelectDecorationPlacing(engine::TemplateOf<Decoration> decoration);
  // After this call, presses only clear tiles.
  void SelectEraser();

  static void Describe(engine::Description<EditorUI>& d);

 protected:
  void Awake() override;

 private:
  // Ends the current mode or the eraser, and makes `regime` the current mode. If `regime` is null,
  // presses do nothing after that.
  void SelectRegime(IRegime* regime);

  engine::Ref<Editor> editor;
  engine::Ref<WorldClickArea> worldClickArea;
  engine::Ref<SelectionWindow> tilesWindow;
  engine::Ref<SelectionWindow> decorationsWindow;
  std::unique_ptr<TilePlacing> tilePlacing;
  std::unique_ptr<DecorationPlacing> decorationPlacing;
  IRegime* currentRegime = nullptr;
};

}  // namespace game::LocationEditor
