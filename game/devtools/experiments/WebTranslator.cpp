/*
 * Asks a web page for a translation and turns the HTML that comes back into plain text. Translate
 * takes its input from the described fields and TranslateText from its arguments; both lead
 * through Query to the routine Ask. Ask waits for the HTTP answer, runs TextOf on its body and
 * passes the result to the callback.
 */
#include "game/devtools/experiments/WebTranslator.h"

#include <algorithm>

#include "engine/device/Http.h"
#include "engine/device/Links.h"
#include "engine/device/Unicode.h"
#include "engine/time/Routines.h"

namespace game::Testing {

ENGINE_CLASS(WebTranslator);

std::string WebTranslator::Query(std::string_view sourceLanguage, std::string_view targetLanguage,
                                 std::string_view sourceText) {
  return "hl=uk&sl=" + engine::Escape(sourceLanguage) + "&tl=" + engine::Escape(targetLanguage) +
         "&text=" + engine::Escape(sourceText) + "&op=translate";
}

// Merges tags, white space and control characters into single spaces, so "<p>Hi</p> <b>you</b>"
// gives "Hi you".
std::string WebTranslator::TextOf(std::string_view page) {
  std::u32string read;
  auto add = [&read](char32_t each) {
    const bool isControl = each < 0x20 || (each >= 0x7f && each < 0xa0);
    if (!isControl && !engine::IsWhiteSpace(each)) {
      read += each;
    } else if (!read.empty() && read.back() != U' ') {
      read += U' ';
    }
  };
  while (!page.empty()) {
    const std::size_t tag = std::min(page.find('<'), page.size());
    for (char32_t each : engine::Characters(page.substr(0, tag))) add(each);
    // Keeps the words of neighbouring elements apart. It also makes sure that any text read so far
    // ends with a space, which the pop_back after the loop removes.
    add(U' ');
    page.remove_prefix(tag);
    std::size_t end = page.find('>');
    // Code in these elements can contain < itself, so the cut goes to the end of the closing tag.
    // Without a closing tag, the rest of the page is dropped.
    for (const std::string silent : {"script", "style"}) {
      if (page.starts_with('<' + silent)) end = page.find('>', page.find("</" + silent));
    }
    page.remove_prefix(end == page.npos ? page.size() : end + 1);
  }
  if (!read.empty()) read.pop_back();
  return engine::ToText(read);
}

void WebTranslator::Translate() {
  if (address.empty()) return Print("Set the address of a translation page first");
  TranslateText(from, to, text, [](bool ok, const std::string& answer) {
    if (ok) Print(answer);
  });
}

void WebTranslator::TranslateText(const std::string& sourceLanguage,
                                  const std::string& targetLanguage, const std::string& sourceText,
                                  Callback callback) {
  StartRoutine(
      Ask(address + "?" + Query(sourceLanguage, targetLanguage, sourceText), std::move(callback)));
}

// Takes its parameters by value, because the routine still needs them after the caller has
// returned.
engine::Routine WebTranslator::Ask(std::string question, Callback callback) {
  engine::Task<engine::HttpAnswer> request = World().Get<engine::Http>().Get(question);
  co_yield request;
  const engine::HttpAnswer& answer = request.Result();
  if (!answer.ok) engine::LogError(answer.error);
  callback(answer.ok, answer.ok ? TextOf(answer.body) : "");
}

void WebTranslator::Describe(engine::Description<WebTranslator>& d) {
  d.Field("address", &WebTranslator::address)
      .Field("from", &WebTranslator::from)
      .Field("to", &WebTranslator::to)
      .Field("text", &WebTranslator::text)
      .Method("Translate", &WebTranslator::Translate);
}

}  // namespace game::Testing
