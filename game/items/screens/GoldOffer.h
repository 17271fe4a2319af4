// Windows that sell gold for crystals. No screen uses them so far.
#pragma once

#include <vector>

#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

// Tells the player how much money was received.
class CurrencyReceivedPUW : public Window {
 public:
  // "currencyIndex" is the index of the currency's icon. "spriteIndex" chooses one of the pictures,
  // which only exist for gold.
  void OpenWindow(int amount, int currencyIndex, int spriteIndex);

  static void Describe(engine::Description<CurrencyReceivedPUW>& d);

 private:
  engine::Ref<engine::Image> CurrencyImage;
  engine::Ref<engine::Label> CommentText;
  engine::Ref<engine::Label> CurrencyAmountText;
  std::vector<engine::Ref<engine::Sprite>> GoldSprites;
};

class BuyGoldPUW : public Window {
 public:
  // "spriteIndex" chooses a picture that fits the amount.
  void OpenWindow(int goldAmount, int crystalPrice, int spriteIndex);
  void Buy();

  static void Describe(engine::Description<BuyGoldPUW>& d);

 private:
  engine::Ref<engine::Image> CurrencyImage;
  engine::Ref<engine::Label> CurrencyAmountText;
  engine::Ref<engine::Label> PriceText;
  std::vector<engine::Ref<engine::Sprite>> GoldSprites;
  engine::Ref<Window> NoCurrency;
  engine::Ref<game::CurrencyReceivedPUW> CurrencyReceivedPUW;
  int GoldAmount = 0;
  int CrystalPrice = 0;
  int SpriteIndex = 0;
};

}  // namespace game
