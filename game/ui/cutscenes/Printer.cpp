#include "game/ui/cutscenes/Printer.h"

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"
#include "game/foundation/Texts.h"

namespace game {

ENGINE_CLASS(Printer);

namespace {

constexpr double printEvery = 0.01;  // seconds
// This tag makes the letters after it invisible. The label always contains the whole text.
// Otherwise a word could jump to the next line while it is being typed.
constexpr const char* zeroOpacity = "<alpha=#00>";

std::string OnOneLine(std::string_view text) {
  return Replace(Replace(Replace(text, "\n", " "), "  ", " "), "\r", "");
}

bool BeginsLetter(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) != 0x80; }

}  // namespace

void Printer::Print(const std::string& text) {
  StopAllRoutines();
  StartRoutine(Type(OnOneLine(text)));
}

engine::Routine Printer::Type(std::string text) {
  isPrinting = true;
  ShowEndMark(false);
  textLabel->SetText("");
  for (std::size_t i = 0; i <= text.size() && isPrinting; ++i) {
    if (i < text.size() && !BeginsLetter(text[i])) continue;
    co_yield engine::RealSeconds{printEvery};
    std::string shown = text;
    shown.insert(i, zeroOpacity);
    textLabel->SetText(shown);
    // Skip a formatting tag, such as a colour, as a whole: zeroOpacity must not be inserted into
    // it.
    const std::size_t tagEnd = text.compare(i, 1, "<") == 0 ? text.find('>', i) : text.npos;
    if (tagEnd != text.npos) i = tagEnd;
  }
  isPrinting = false;
  textLabel->SetText(text);
  ShowEndMark(true);
}

void Printer::ShowEndMark(bool shown) {
  if (endMark) endMark->SetActive(shown);
}

void Printer::Reset() {
  StopAllRoutines();
  isPrinting = false;
  ShowEndMark(false);
  textLabel->SetText("");
}

void Printer::Describe(engine::Description<Printer>& d) {
  d.Needed("textLabel", &Printer::textLabel).Field("endMark", &Printer::endMark);
}

}  // namespace game
