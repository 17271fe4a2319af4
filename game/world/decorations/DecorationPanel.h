#pragma once

#include <functional>

#include "engine/content/Template.h"
#include "game/foundation/collections/AutoIncreasedList.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class CanvasGroup;
class Label;
}  // namespace engine

namespace game {

class CurrencyItemPanel;
class IDecorationEntry;
class LocationDecorations;
class MiniItemTranslation;
class Player;

// Shows one decoration that the player can buy: its name, its rewards and its price. While other
// decorations have to be bought first, the block is pale and can't be clicked.
class DecorationBlock : public engine::Component {
 public:
  using OnClickAction = std::function<void(IDecorationEntry&)>;

  void Initialize(OnClickAction onClick) { onClickAction = std::move(onClick); }
  void Translate(IDecorationEntry& entry, const Player& player);
  void Clear();
  void OnClick();

  static void Describe(engine::Description<DecorationBlock>& d);

 private:
  using Tiles = AutoIncreasedList<MiniItemTranslation*>;
  Tiles MakeTiles(const engine::Ref<engine::SceneObject>& content);

  engine::Ref<engine::Label> nameText;
  engine::TemplateOf<MiniItemTranslation> itemTranslationTemplate;
  engine::Ref<engine::SceneObject> rewardContent;
  engine::Ref<engine::SceneObject> priceContent;
  engine::Ref<engine::CanvasGroup> canvasGroup;
  Tiles rewardTranslations = MakeTiles(rewardContent);
  Tiles priceTranslations = MakeTiles(priceContent);
  IDecorationEntry* cachedDecorationEntry = nullptr;  // null while the panel is closed
  OnClickAction onClickAction;
};

// Sells the decorations of a location. Closes after each click on one of them, so that the player
// sees the new decoration.
class DecorationPanel : public Window {
 public:
  void Open(LocationDecorations& decorations, Player& buyer);

  static void Describe(engine::Description<DecorationPanel>& d);

 protected:
  void OnClosed() override;

 private:
  void TryUnlock(IDecorationEntry& entry);
  DecorationBlock* MakeBlock();

  engine::TemplateOf<DecorationBlock> decorationBlockTemplate;
  engine::Ref<engine::SceneObject> content;
  engine::Ref<engine::Label> nameText;
  engine::Ref<CurrencyItemPanel> currencyItemPanel;
  AutoIncreasedList<DecorationBlock*> decorationTranslations{[this] { return MakeBlock(); }};
  engine::Ref<LocationDecorations> locationDecorations;
  engine::Ref<Player> player;
};

}  // namespace game
