#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/content/Template.h"
#include "game/foundation/collections/AutoIncreasedList.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class AudioClip;
class Label;
class RectTransform;
class Sprite;
}  // namespace engine

namespace game {

class FlyingReward;
class InspectableItemTranslation;
class QuestAsset;
struct ItemAssetInfo;

// A small heading with a text below. Hidden while the text is empty.
class TextGroup : public engine::Component {
 public:
  void SetTranslation(const std::string& header, const std::string& description);
  void Clear() { SetTranslation("", ""); }

  static void Describe(engine::Description<TextGroup>& d);

 private:
  engine::Ref<engine::Label> headerText;
  engine::Ref<engine::Label> descriptionText;
};

// One reward, with its icon and its name.
class RewardTranslation : public engine::Component {
 public:
  void SetTranslation(const ItemAssetInfo& info);
  void Clear();
  // Null while no reward is shown.
  engine::Ref<engine::Sprite> Icon() const { return icon; }
  engine::Vector2 TilePosition() const;

  static void Describe(engine::Description<RewardTranslation>& d);

 private:
  engine::Ref<InspectableItemTranslation> translation;
  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::Sprite> icon;
};

class QuestRewardsInspector : public engine::Component {
 public:
  void SetTranslation(const std::vector<ItemAssetInfo>& infos);
  // Lets the icons of the rewards fly across the canvas to the target, a position in pixels.
  void LetFly(engine::Vector2 target, engine::SceneObject& canvas) const;

  static void Describe(engine::Description<QuestRewardsInspector>& d);

 private:
  RewardTranslation* CreateTranslation();

  engine::Ref<engine::SceneObject> content;
  engine::TemplateOf<RewardTranslation> translationTemplate;
  engine::TemplateOf<FlyingReward> flyingTemplate;
  AutoIncreasedList<RewardTranslation*> translations{[this] { return CreateTranslation(); }};
};

// Offers a quest, or lets the player hand it in. Shows the NPC's text, the goals and the rewards.
class QuestWindow : public Window {
 public:
  enum class Mode { Offer, Finish };
  using Callback = std::function<void()>;

  // `accepted` is called after the player has pressed the accept button, even if the quest couldn't
  // be taken or handed in. `refused` is called if the player closes the window without pressing
  // that button.
  void Open(const QuestAsset& quest, Mode openMode, Callback accepted = {}, Callback refused = {});
  void TryAccept();

  static void Describe(engine::Description<QuestWindow>& d);

 protected:
  void OnClosed() override;

 private:
  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::Label> cancelButtonText;
  engine::Ref<engine::Label> acceptButtonText;
  engine::Ref<TextGroup> objectiveGroup;
  engine::Ref<TextGroup> descriptionGroup;
  engine::Ref<QuestRewardsInspector> rewardsInspector;
  engine::Ref<engine::RectTransform> bag;  // the button that opens the bag
  engine::Ref<engine::AudioClip> acceptedSound;
  engine::Ref<engine::AudioClip> finishedSound;
  const QuestAsset* questAsset = nullptr;
  Mode mode = Mode::Offer;
  Callback onAccepted;
  Callback onRefused;
};

}  // namespace game
