#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/core/Localization.h"

namespace game {
namespace {

// Joins several texts, and shows them on the label of its object. Each of them is a localization
// key, or a text to show unchanged.
class LocalizerMulti : public engine::Component, public ILocalizable {
 public:
  struct Element {
    std::string text;
    bool localize = true;
    std::optional<LetterCase> letterCase;

    static void Describe(engine::Description<Element>& d) {
      d.Field("text", &Element::text)
          .Field("localize", &Element::localize)
          .Field("letterCase", &Element::letterCase);
    }
  };

  void Localize() override {
    auto* label = Object().Get<engine::Label>();
    if (!label) return;
    std::string text;
    for (const Element& element : elements) {
      text += element.localize ? game::Localize(element.text, element.letterCase) : element.text;
    }
    label->SetText(text);
  }

  static void Describe(engine::Description<LocalizerMulti>& d) {
    d.Field("elements", &LocalizerMulti::elements);
  }

 protected:
  void Start() override { Localize(); }

 private:
  std::vector<Element> elements;
};
ENGINE_CLASS(LocalizerMulti);

// Gives the label of its object a text in Ukrainian and one in Russian. In other languages the
// label keeps its text.
class Languages : public engine::Component {
 public:
  static void Describe(engine::Description<Languages>& d) {
    d.Field("Ukr", &Languages::Ukr).Field("Rus", &Languages::Rus);
  }

 protected:
  void Start() override {
    auto* label = Object().Get<engine::Label>();
    if (!label) return;
    if (Settings::CurrentLanguage == Language::Ukrainian) label->SetText(Ukr);
    if (Settings::CurrentLanguage == Language::Russian) label->SetText(Rus);
  }

 private:
  std::string Ukr;
  std::string Rus;
};
ENGINE_CLASS(Languages);

}  // namespace
}  // namespace game
