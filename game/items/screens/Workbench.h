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

// What one sees on a bench. The template interface/items/workbench has all of it in its place.
class WorkbenchView : public engine::Component {
 public:
  std::vector<engine::Ref<ItemHolder>> itemHolders;
  engine::Ref<engine::Button> workButton;
  // While it is empty, and while it isn't.
  engine::Ref<engine::SceneObject> infoPanel;
  engine::Ref<engine::SceneObject> practicePanel;
  engine::Ref<engine::Label> nameText;
  engine::Ref<LevelChangeLine> changeLine;
  engine::Ref<ModifiersChangePanel> modifiersPanel;
  engine::Ref<PriceLine> priceLine;
  engine::Ref<PriceLine> refundLine;
  // Covers the bench while something happens.
  engine::Ref<engine::SceneObject> blockingPanel;
  engine::Ref<engine::SceneObject> rays;
  engine::Ref<engine::Image> arrowProcess;
  engine::Ref<engine::Image> arrowFailure;
  engine::Ref<SoundGroup> succeededSounds;
  // Only where luck decides. There nothing tells how it went before the arrow has run.
  engine::Ref<SoundGroup> failedSounds;

  void Clear();

  static void Describe(engine::Description<WorkbenchView>& d);
};

// Where somebody works on what the player has: one puts a thing in, sees what it would become and
// what that costs, presses the button, and sees it happen. A bench adds its own rule: what it
// takes, what it shows, what the button does. docs/windows.md leads through adding one.
class Workbench : public engine::Component, public engine::IDrop {
 public:
  // Gives back what the bench doesn't take any more, such as a mended sword or what the player has
  // just locked, and draws everything anew. Not while something happens: that ends first.
  void UpdateUI();
  // The button.
  void Work();
  // Gives all things back.
  void ResetAll();
  // A tap while something happens: the arrow ends at once, and then what tells how it went, as soon
  // as that was seen.
  void SkipAnimation();
  // What happens is done already, and saved.
  void FinishAnimation();
  // Anywhere beside its places: it goes to the one that it fits.
  void OnDrop(const engine::PointerEvent& event) override;

  static void Describe(engine::Description<Workbench>& d);

 protected:
  // Refused: nothing was changed, and the player knows why. Failed: paid, and luck was against it.
  enum class Result { Refused, Succeeded, Failed };

  // Whether there is something to show and to do. Most benches need a thing for that.
  virtual bool IsReady() const { return PlacedItem() != nullptr; }
  // If not, it says why, as the player reads it.
  virtual bool Takes(const Item& item, std::string& whyFalse) const = 0;
  // Hides what the bench itself has added to the view, while there is nothing to show.
  virtual void ShowNothing() {}
  // What the button would do to the things in here. The view has been cleared before, and the
  // button is off.
  virtual void Show() = 0;
  // Asked before the button does it, where one tap too many would cost a lot for nothing: once for
  // what lies here, and only whoever can pay.
  struct Question {
    std::string heading, text;
    game::Price price;
  };
  virtual std::optional<Question> GetQuestion() const { return {}; }
  // Takes the price and does it, both in this call: a game that ends right after has all or
  // nothing.
  virtual Result TryWork() = 0;

  void Awake() override;
  void OnEnable() override { UpdateUI(); }
  void OnDisable() override;

  WorkbenchView& View() const { return *view; }
  // What lies in it, in the order of its places.
  std::vector<std::shared_ptr<Item>> Items() const;
  // The first of them; null without any.
  std::shared_ptr<Item> PlacedItem() const;

 private:
  void Agree();
  void ForgetAnswer() { hasAgreed = false; }
  void WorkNow();
  engine::Routine Moment();
  bool LuckDecides() const { return bool(view->failedSounds); }
  // How it went, unless the player knows already.
  void Tell();
  bool WasSeen() const;
  // As things were, here and in the bag.
  void FreezeLooks(bool on);

  engine::Ref<WorkbenchView> view;
  bool hasAgreed = false;
  bool busy = false;
  Result result = Result::Refused;  // the last
  bool isTold = true;
  double toldAt = 0;  // in real time
};

}  // namespace game
