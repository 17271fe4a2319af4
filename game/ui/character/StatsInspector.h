#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"

namespace engine {
class Button;
class Label;
class RectTransform;
}  // namespace engine

namespace game {

enum class StatName : int;

// One line that shows a stat: its icon, name and value. Some stats have further lines below them,
// which show in percent what the stat means. These are created from StatsInspector::childTemplate.
class StatTranslation : public engine::Component {
 public:
  // The icon, the hint and isHidden are optional.
  struct Content {
    std::string icon;
    std::string nameKey;
    std::function<std::string()> value;
    std::function<void()> hint{};
    std::function<bool()> isHidden{};
  };

  void SetTranslation(Content newContent);
  // Shows two fixed texts. With the function above, each UpdateUI calls Content::value again.
  void SetTranslation(const std::string& name, const std::string& value);
  void SetNameColor(engine::Color color);
  void SetValueColor(engine::Color color);
  void UpdateUI();
  void OnClickHint() { content.hint(); }

  static void Describe(engine::Description<StatTranslation>& d);

 private:
  engine::Ref<engine::Label> NameText;
  engine::Ref<engine::Label> ValueText;
  engine::Ref<engine::SceneObject> hintButton;
  Content content;
};

// A title with lines below it. The group is hidden when all its lines are hidden.
class StatGroup : public engine::Component {
 public:
  void Initialize(const std::string& nameKey);
  StatTranslation& Add(const engine::TemplateOf<StatTranslation>& line);
  void UpdateUI();

  static void Describe(engine::Description<StatGroup>& d);

 private:
  engine::Ref<engine::Label> nameLabel;
  engine::Ref<engine::SceneObject> content;
  std::vector<StatTranslation*> children;  // destroyed together with this object
};

// Lists the hero's stats, and explains them.
class StatsInspector : public engine::Component {
 public:
  // Opens an explanation of this stat. Does nothing if the stat has none.
  void ShowStatDescription(StatName name);

  static void Describe(engine::Description<StatsInspector>& d);

 protected:
  void Awake() override;
  void OnEnable() override;

 private:
  StatGroup& AddGroup(const std::string& nameKey);
  void AddGeneral();
  void AddOffensive();
  void AddDefensive();
  void AddSpecial();
  std::function<void()> Explain(StatName name) {
    return [this, name] { ShowStatDescription(name); };
  }

  engine::Ref<engine::SceneObject> content;
  engine::TemplateOf<StatGroup> statGroupTemplate;
  engine::TemplateOf<StatTranslation> translationTemplate;
  engine::TemplateOf<StatTranslation> childTemplate;
  std::vector<StatGroup*> groups;
};

}  // namespace game
