// Lists all experiments below one object, and shows the methods of the selected experiment as
// buttons. So nobody has to add buttons for a new experiment. Shows the log beside the buttons.
#include "engine/canvas/Label.h"
#include "game/devtools/experiments/Experiment.h"
#include "game/presentation/widgets/windows/ButtonsBlock.h"

namespace game::Testing {
namespace {

class ExperimentPanel : public engine::Component {
 public:
  // Selects the next experiment and calls each of its methods once.
  void RunNext() {
    const auto all = benches->Children();
    Choose(*all[next++ % all.size()]);
    for (const auto& command : chosenCommands) command();
  }

  static void Describe(engine::Description<ExperimentPanel>& d) {
    d.Needed("benches", &ExperimentPanel::benches)
        .Needed("names", &ExperimentPanel::names)
        .Needed("commands", &ExperimentPanel::commands)
        .Needed("log", &ExperimentPanel::log)
        .Method("RunNext", &ExperimentPanel::RunNext);
  }

 protected:
  void Start() override {
    engine::LogWritten.Add(this, &ExperimentPanel::AddLine);
    for (engine::SceneObject* bench : benches->Children()) {
      names->AddButton(bench->name, [this, bench] { Choose(*bench); });
    }
  }

 private:
  // Switches all other experiments off, so that only the selected one reacts to keys.
  void Choose(engine::SceneObject& chosen) {
    lines.clear();
    log->SetText("");
    commands->Clear();
    chosenCommands.clear();
    for (engine::SceneObject* bench : benches->Children()) bench->SetActive(bench == &chosen);
    for (auto* component : chosen.GetAll<engine::Component>()) {
      const engine::RegisteredClass* known = engine::ClassOf(*component);
      for (const engine::MethodInfo& method : known->info().methods) {
        if (!method.parameters.empty()) continue;
        chosenCommands.push_back(
            [component, known, &method] { method.call(known->cast(component), nullptr); });
        commands->AddButton(method.name, chosenCommands.back());
      }
    }
    if (chosenCommands.empty() && lines.empty()) {
      log->SetText("No commands: it runs each frame, or when a key is pressed.");
    }
  }

  void AddLine(engine::LogKind, std::string_view text) {
    constexpr std::size_t maxLines = 14;
    lines.emplace_back(text.substr(0, 120));
    if (lines.size() > maxLines) lines.erase(lines.begin());
    std::string all;
    for (const std::string& line : lines) all += line + "\n";
    log->SetText(all);
  }

  engine::Ref<engine::SceneObject> benches;
  engine::Ref<ButtonsBlock> names;
  engine::Ref<ButtonsBlock> commands;
  engine::Ref<engine::Label> log;
  std::vector<std::function<void()>> chosenCommands;
  std::vector<std::string> lines;
  std::size_t next = 0;
};
ENGINE_CLASS(ExperimentPanel);

}  // namespace
}  // namespace game::Testing
