#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/canvas/PointerEvents.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/items/money/Currencies.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine

namespace game {

class Item;
class ItemHolder;
class LevelChangeLine;
class ModifiersChangePanel;
class PriceLine;
class SoundGroup;

// The visible parts of a workbench. The template interface/items/workbench has all of them in
// place.
class WorkbenchView : public engine::Component {
 public:
  std::vector<engine::Ref<ItemHolder>> itemHolders;
  engine::Ref<engine::Button> workButton;
  // One of these two is visible: the first until the workbench has an item, then the second.
  engine::Ref<engine::SceneObject> infoPanel;
  engine::Ref<engine::SceneObject> practicePanel;
  engine::Ref<engine::Label> nameText;
  engine::Ref<LevelChangeLine> changeLine;
  engine::Ref<ModifiersChangePanel> modifiersPanel;
  engine::Ref<PriceLine> priceLine;
  engine::Ref<PriceLine> refundLine;
  // Covers the workbench during the animation.
  engine::Ref<engine::SceneObject> blockingPanel;
  engine::Ref<engine::SceneObject> rays;
  engine::Ref<engine::Image> arrowProcess;
  engine::Ref<engine::Image> arrowFailure;
  engine::Ref<SoundGroup> succeededSounds;
  // Only set for workbenches on which an attempt can fail by chance. Such a workbench reveals the
  // result only when arrowProcess, which shows the progress, is full.
  engine::Ref<SoundGroup> failedSounds;

  void Clear();

  static void Describe(engine::Description<WorkbenchView>& d);
};

// Base of the panels on which an NPC improves, repairs or changes the player's items. The player
// puts an item in, sees what it would become and what that costs, presses a button, and sees the
// result. A subclass decides which items it accepts, what it shows, and what the button does.
// docs/workbenches.md shows how to add one.
class Workbench : public engine::Component, public engine::IDrop {
 public:
  // Updates everything that the workbench shows. First releases items that the workbench no longer
  // accepts, such as a repaired sword, or an item that the player has just locked. Does nothing
  // during the animation, which calls this function at its end.
  void UpdateUI();
  // Called by the work button.
  void Work();
  // Empties the slots of the workbench. The player keeps the items.
  void ResetAll();
  // Called by a tap during the animation. If the result isn't revealed yet, reveals it at once.
  // Otherwise ends the animation, as soon as the player has had time to see the result.
  void SkipAnimation();
  // Ends the animation at once. This changes no item: the work was done and saved before the
  // animation began.
  void FinishAnimation();
  // Called when the player drops an item anywhere beside the slots. Puts it into the slot that it
  // fits.
  void OnDrop(const engine::PointerEvent& event) override;

  static void Describe(engine::Description<Workbench>& d);

 protected:
  // Refused: nothing has changed, and the player knows why. Failed: the price is paid, but the
  // attempt has failed by chance.
  enum class Result { Refused, Succeeded, Failed };

  // Whether there is something to show and to do. Most workbenches need an item for that.
  virtual bool IsReady() const { return PlacedItem() != nullptr; }
  // Whether the workbench accepts the item. If not, sets "whyFalse" to the reason, as a text for
  // the player.
  virtual bool Takes(const Item& item, std::string& whyFalse) const = 0;
  // Hides what the subclass has added to the view. Called while the workbench isn't ready.
  virtual void ShowNothing() {}
  // Shows what the button would do to the items. Before this call, the view is cleared and the
  // button is disabled.
  virtual void Show() = 0;
  // A question that the player must confirm before an attempt. Meant for attempts where an
  // accidental tap could waste a lot of money. The question isn't asked if the player can't pay.
  // Once the player has confirmed it, it isn't asked again until the items in the workbench change.
  struct Question {
    std::string heading, text;
    game::Price price;
  };
  virtual std::optional<Question> GetQuestion() const { return {}; }
  // Takes the price and changes the items. Do both in this call: then they are saved together, even
  // if the game is killed right after.
  virtual Result TryWork() = 0;

  void Awake() override;
  void OnEnable() override { UpdateUI(); }
  void OnDisable() override;

  WorkbenchView& View() const { return *view; }
  // The items in the workbench, in the order of its slots.
  std::vector<std::shared_ptr<Item>> Items() const;
  // The first item in the workbench, or null.
  std::shared_ptr<Item> PlacedItem() const;

 private:
  void Agree();
  void ForgetAnswer() { hasAgreed = false; }
  void WorkNow();
  engine::Routine PlayAnimation();
  bool LuckDecides() const { return bool(view->failedSounds); }
  // Reveals the result of the attempt, unless that has happened already.
  void RevealResult();
  bool WasSeenLongEnough() const;
  // Makes the items look as before the attempt, here and in the bag.
  void FreezeLooks(bool on);

  engine::Ref<WorkbenchView> view;
  bool hasAgreed = false;
  bool busy = false;
  Result result = Result::Refused;  // of the last attempt
  bool isRevealed = true;
  double revealedAt = 0;  // when the result was revealed, in real time
};

}  // namespace game
