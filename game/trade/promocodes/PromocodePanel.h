#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Task.h"
#include "game/characters/actors/IPlayerView.h"

namespace game {

class InputWindow;
class PromocodeHandler;
struct ApplyCallback;

// The panel in which the player types a promo code and sees what it gave.
class PromocodePanel : public engine::Component, public IPlayerView {
 public:
  void Initialize(Player& newPlayer) override { player = &newPlayer; }
  // Says that there is no network connection. This message is also shown when checking a code
  // throws an exception.
  void OpenNoInternetErrorWindow();

  static void Describe(engine::Description<PromocodePanel>& d);

 protected:
  void Awake() override;

 private:
  void OnApply(const std::string& code) { Apply(this, code); }
  static engine::Task<> Apply(engine::Ref<PromocodePanel> self, std::string code);
  void Tell(const ApplyCallback& answer) const;

  engine::Ref<PromocodeHandler> promocodeHandler;
  engine::Ref<InputWindow> inputWindow;
  engine::Ref<Player> player;
};

}  // namespace game
