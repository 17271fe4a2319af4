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

// One decoration to buy: its name, what one gets besides, and what it costs. Pale as long as
// another one has to come first.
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
  IDecorationEntry* cachedDecorationEntry = nullptr;  // as long as the panel is open
  OnClickAction onClickAction;
};

// Sells what a place can be decorated with. Closes after each purchase, so that one sees it.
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
