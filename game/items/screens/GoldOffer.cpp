/*
 * Sells gold for crystals and then tells the player what arrived. BuyGoldPUW::OpenWindow stores
 * the offer, and Buy reads it back, exchanges the currencies in the current player's wallet and
 * opens either the receipt or NoCurrency. OpenWindow therefore has to come before Buy, because the
 * stored numbers start at 0.
 */
#include "game/items/screens/GoldOffer.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Texts.h"
#include "game/items/containers/PlayerItems.h"
#include "game/presentation/sound/AudioManager.h"

namespace game {

ENGINE_CLASS(CurrencyReceivedPUW);
ENGINE_CLASS(BuyGoldPUW);

void CurrencyReceivedPUW::Describe(engine::Description<CurrencyReceivedPUW>& d) {
  d.Base<Window>()
      .Needed("CurrencyImage", &CurrencyReceivedPUW::CurrencyImage)
      .Needed("CommentText", &CurrencyReceivedPUW::CommentText)
      .Needed("CurrencyAmountText", &CurrencyReceivedPUW::CurrencyAmountText)
      .Needed("GoldSprites", &CurrencyReceivedPUW::GoldSprites);
}

void CurrencyReceivedPUW::OpenWindow(int amount, int currencyIndex, int spriteIndex) {
  constexpr engine::Color golden{0.97f, 0.77f, 0.23f};
  // For another index, the icon and the text colour stay as they are and spriteIndex is ignored.
  if (currencyIndex == 0) {
    CurrencyImage->SetSprite(GoldSprites.at(static_cast<std::size_t>(spriteIndex)));
    CurrencyAmountText->SetColor(golden);
  }
  CommentText->SetText(Localize("YouReceived"));
  CurrencyAmountText->SetText(std::to_string(amount));
  if (const auto& audio = AudioManager::Instance()) AudioManager::PlayOneShot(audio->Pay);
  Open();
}

void BuyGoldPUW::Describe(engine::Description<BuyGoldPUW>& d) {
  d.Base<Window>()
      .Needed("CurrencyImage", &BuyGoldPUW::CurrencyImage)
      .Needed("CurrencyAmountText", &BuyGoldPUW::CurrencyAmountText)
      .Needed("PriceText", &BuyGoldPUW::PriceText)
      .Needed("GoldSprites", &BuyGoldPUW::GoldSprites)
      .Needed("NoCurrency", &BuyGoldPUW::NoCurrency)
      .Needed("CurrencyReceivedPUW", &BuyGoldPUW::CurrencyReceivedPUW)
      .Method("Buy", &BuyGoldPUW::Buy);
}

void BuyGoldPUW::OpenWindow(int goldAmount, int crystalPrice, int spriteIndex) {
  // Buy has no parameters, so the offer must be kept here until the player accepts it.
  GoldAmount = goldAmount;
  CrystalPrice = crystalPrice;
  SpriteIndex = spriteIndex;
  CurrencyAmountText->SetText(std::to_string(goldAmount));
  // at() throws for an index without a picture. A negative index becomes a huge number in the cast
  // and throws too.
  CurrencyImage->SetSprite(GoldSprites.at(static_cast<std::size_t>(spriteIndex)));
  PriceText->SetText(Format("<sprite=1> {0}", crystalPrice));
  AudioManager::PlayButtonSound();
  Open();
}

void BuyGoldPUW::Buy() {
  Wallet& wallet = PlayerItems::Of(*Player::Current()).Wallet();
  // Gold is added only after the crystals were taken. With an offer of 500 gold for 20 crystals, a
  // failed removal adds nothing.
  if (wallet.TryRemoveCurrency(CurrencyType::Crystals, CrystalPrice)) {
    wallet.AddCurrency(CurrencyType::Gold, GoldAmount);
    CurrencyReceivedPUW->OpenWindow(GoldAmount, 0, SpriteIndex);
  } else {
    NoCurrency->Open();
  }
  Close();
}

}  // namespace game
