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

// A small heading with a text below it.
class TextGroup : public engine::Component {
 public:
  // Without a text, the whole group goes.
  void SetTranslation(const std::string& header, const std::string& description);
  void Clear() { SetTranslation("", ""); }

  static void Describe(engine::Description<TextGroup>& d);

 private:
  engine::Ref<engine::Label> headerText;
  engine::Ref<engine::Label> descriptionText;
};

// One reward: its picture and its name.
class RewardTranslation : public engine::Component {
 public:
  void SetTranslation(const ItemAssetInfo& info);
  void Clear();
  // None while it shows nothing.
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
  // Shows how the player gets them, across the canvas.
  void LetFly(engine::Vector2 target, engine::SceneObject& canvas) const;

  static void Describe(engine::Description<QuestRewardsInspector>& d);

 private:
  RewardTranslation* CreateTranslation();

  engine::Ref<engine::SceneObject> content;
  engine::TemplateOf<RewardTranslation> translationTemplate;
  engine::TemplateOf<FlyingReward> flyingTemplate;
  AutoIncreasedList<RewardTranslation*> translations{[this] { return CreateTranslation(); }};
};

// Offers a quest, or takes it back: what is said, what is to be done, and what it is worth.
class QuestWindow : public Window {
 public:
  enum class Mode { Offer, Finish };
  using Callback = std::function<void()>;

  // The first is called after the gold button, whatever came of it; the second when the player
  // leaves without.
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
  engine::Ref<engine::RectTransform> bag;  // the button that opens it
  engine::Ref<engine::AudioClip> acceptedSound;
  engine::Ref<engine::AudioClip> finishedSound;
  const QuestAsset* questAsset = nullptr;
  Mode mode = Mode::Offer;
  Callback onAccepted;
  Callback onRefused;
};

}  // namespace game
