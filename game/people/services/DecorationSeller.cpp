/*
 * Offers the decorations of a location as a service of an NPC, and passes them with the player to
 * the DecorationPanel. The same LocationDecorations object supplies the button's text and decides
 * whether there is still something to buy, so the seller keeps no state of its own.
 */
#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/people/InteractAction.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/world/decorations/DecorationPanel.h"
#include "game/world/decorations/LocationDecorations.h"

namespace game {
namespace {

// Lets the player buy decorations for the location.
class DecorationSeller : public InteractAction {
 public:
  bool CloseWindowAfterInteraction() const override { return true; }
  // False when the player has bought all decorations.
  bool Available(const Player&) const override {
    // With three entries of which two are unlocked, the seller is available. A list without
    // entries counts as fully unlocked, so the seller isn't available then.
    return !std::ranges::all_of(decorations->DecorationEntries(), &IDecorationEntry::Unlocked);
  }
  IInteractable::Data InteractableData() const override {
    return {Localize(decorations->Name()), color, icon};
  }
  void Interact(Player& player) override {
    // Nothing happens if the interface has no such window.
    if (auto* panel = UserInterface::GetWindow<DecorationPanel>())
      panel->Open(*decorations, player);
  }

  static void Describe(engine::Description<DecorationSeller>& d) {
    d.Field("color", &DecorationSeller::color)
        .Field("icon", &DecorationSeller::icon)
        .Needed("decorations", &DecorationSeller::decorations);
  }

 private:
  engine::Color color{1, 1, 1};
  engine::Ref<engine::Sprite> icon;
  engine::Ref<LocationDecorations> decorations;
};
ENGINE_CLASS(DecorationSeller);

}  // namespace
}  // namespace game
