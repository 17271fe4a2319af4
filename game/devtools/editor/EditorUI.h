// The editor's screen: what can be painted, and what a finger on the place does with it.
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

// What fingers do as long as it is chosen.
class IRegime {
 public:
  virtual ~IRegime() = default;
  virtual void Unselect() = 0;
};

// Paints by pressing and dragging.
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

// Places one thing with each press.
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

// Shows one thing that can be chosen.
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

// A button for each of several things. Gone when one is chosen.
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
  // Nothing is painted any more, only cleared.
  void SelectEraser();

  static void Describe(engine::Description<EditorUI>& d);

 protected:
  void Awake() override;

 private:
  // None: a press does nothing. Ends what was chosen before, the eraser as well.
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
