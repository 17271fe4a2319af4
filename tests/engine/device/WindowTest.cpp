#include <SDL.h>

#include <array>
#include <csignal>
#include <cstring>
#include <optional>

#include "engine/device/Input.h"
#include "engine/device/Unicode.h"
#include "engine/device/Window.h"
#include "tests/TestWorld.h"

namespace {

// The characters that the keys A, Q and ; of an American keyboard produce on the player's keyboard.
// Without a value, the player has an American keyboard.
std::optional<std::array<SDL_Keycode, 3>> keyboard;

}  // namespace

extern "C" SDL_Keycode SDL_GetKeyFromScancode(SDL_Scancode code) {
  const auto [a, q, semicolon] = keyboard.value_or(std::array<SDL_Keycode, 3>{'a', 'q', ';'});
  return code == SDL_SCANCODE_A           ? a
         : code == SDL_SCANCODE_Q         ? q
         : code == SDL_SCANCODE_SEMICOLON ? semicolon
                                          : SDL_SCANCODE_TO_KEYCODE(code);
}

namespace engine {
namespace {

class Focus : public Component {
 public:
  std::string log;

 protected:
  void OnFocus(bool focused) override { log += focused ? "+" : "-"; }
};

struct WindowTest : testing::Test {
  TestWorld world;
  Window& window = world.Add<Window>(Window::Options{.width = 200, .height = 100, .hidden = true});
  Input& input = world.Add<Input>();

  void Push(Uint32 type, const std::function<void(SDL_Event&)>& fill = {}) {
    SDL_Event event{};
    event.type = type;
    if (fill) fill(event);
    SDL_PushEvent(&event);
  }
};

// Nobody can close a hidden window, so SIGINT and SIGTERM must end the program at once.
TEST_F(WindowTest, LetsSignalsEndTheProgram) {
  for (const int each : {SIGINT, SIGTERM}) {
    struct sigaction action {};
    sigaction(each, nullptr, &action);
    EXPECT_EQ(action.sa_handler, SIG_DFL);
  }
}

TEST_F(WindowTest, CountsPositionsFromTheLowerLeft) {
  world.Frames(1);
  EXPECT_EQ(window.Size(), Vector2(200, 100));
  Push(SDL_MOUSEBUTTONDOWN, [](SDL_Event& event) {
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = 30;
    event.button.y = 10;
  });
  Push(SDL_FINGERDOWN, [](SDL_Event& event) {
    event.tfinger.x = 0.5f;
    event.tfinger.y = 0.75f;
  });
  world.Frames(1);
  ASSERT_EQ(input.Touches().size(), 2u);
  EXPECT_EQ(input.Touches()[0].position, Vector2(30, 90));
  EXPECT_EQ(input.Touches()[1].position, Vector2(100, 25));
  EXPECT_NE(input.Touches()[0].finger, input.Touches()[1].finger);
  // The wheel event also moves the pointer to the mouse, so that the element under the mouse
  // scrolls.
  Push(SDL_MOUSEWHEEL, [](SDL_Event& event) {
    event.wheel.preciseY = -1;
    event.wheel.mouseX = 50;
    event.wheel.mouseY = 20;
  });
  world.Frames(1);
  EXPECT_EQ(input.Wheel(), -1);
  EXPECT_EQ(input.PointerPosition(), Vector2(50, 80));
}

// The events that a Korean input method sends for "한글". The player may never confirm the last
// syllable. It must still be in the text.
TEST_F(WindowTest, WritesWhatIsStillComposed) {
  struct Note : Tracked, ITyping {
    std::string text;
    void OnText(std::string_view typed) override { text += typed; }
    void OnKey(Key key, bool, bool) override {
      if (key == Key::Backspace)
        text = ToText(Characters(text).substr(0, Characters(text).size() - 1));
    }
    void OnTypingEnded() override {}
  } note;
  window.BeginTyping({});
  input.TypeTo(&note);
  const struct {
    SDL_EventType type;
    const char* text;
    const char* written;
  } steps[] = {{SDL_TEXTEDITING, "ㅎ", "ㅎ"},   {SDL_TEXTEDITING, "하", "하"},
               {SDL_TEXTEDITING, "한", "한"},   {SDL_TEXTINPUT, "한", "한"},
               {SDL_TEXTEDITING, "ㄱ", "한ㄱ"}, {SDL_TEXTEDITING, "", "한"},
               {SDL_TEXTEDITING, "그", "한그"}, {SDL_TEXTEDITING, "글", "한글"}};
  for (const auto& step : steps) {
    Push(step.type, [&step](SDL_Event& event) {
      char* text = step.type == SDL_TEXTINPUT ? event.text.text : event.edit.text;
      std::strcpy(text, step.text);
    });
    world.Frames(1);
    EXPECT_EQ(note.text, step.written);
  }
  // When typing ends, the unconfirmed syllable stays in the text.
  window.EndTyping();
  window.BeginTyping({});
  Push(SDL_TEXTINPUT, [](SDL_Event& event) { std::strcpy(event.text.text, "!"); });
  world.Frames(1);
  EXPECT_EQ(note.text, "한글!");
}

TEST_F(WindowTest, ReportsFocusSizeAndClosing) {
  auto& focus = world.Make<Focus>();
  world.Frames(1);
  focus.log.clear();
  for (auto change : {SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_FOCUS_GAINED}) {
    Push(SDL_WINDOWEVENT,
         [change](SDL_Event& event) { event.window.event = static_cast<Uint8>(change); });
  }
  world.Frames(1);
  EXPECT_EQ(focus.log, "-+");

  window.SetSize(300, 150);
  world.Frames(1);
  EXPECT_EQ(window.Size(), Vector2(300, 150));
  EXPECT_FALSE(window.IsClosing());
  Push(SDL_QUIT);
  world.Frames(1);
  EXPECT_TRUE(window.IsClosing());
}

TEST_F(WindowTest, FillsTheScreenAndBackAtF11) {
  const auto* own = SDL_GL_GetCurrentWindow();
  const auto isFull = [own] {
    return (SDL_GetWindowFlags(const_cast<SDL_Window*>(own)) & SDL_WINDOW_FULLSCREEN_DESKTOP) != 0;
  };
  for (const bool fills : {true, false}) {
    for (const Uint8 repeat : {0, 1}) {
      Push(SDL_KEYDOWN, [repeat](SDL_Event& event) {
        event.key.keysym.scancode = SDL_SCANCODE_F11;
        event.key.repeat = repeat;
      });
    }
    Push(SDL_KEYUP, [](SDL_Event& event) { event.key.keysym.scancode = SDL_SCANCODE_F11; });
    world.Frames(1);
    EXPECT_EQ(isFull(), fills);
  }
}

TEST(Keys, AreNamedByTheCharactersOnThem) {
  const std::pair<std::array<SDL_Keycode, 3>, const char*> cases[] = {
      {{'a', 'q', ';'}, "A Q ;"},
      {{'q', 'a', 'm'}, "Q A M"},        // French
      {{'a', 'q', 0xf1}, "A Q Ñ"},       // Spanish
      {{0x444, 0x439, 0x436}, "A Q ;"},  // Ukrainian: the keys show Latin letters, too
      // The third key is a dead key: alone it types nothing, it only adds an accent to the next
      // letter.
      {{'a', 'q', SDLK_SCANCODE_MASK}, "A Q ;"},
  };
  for (const auto& [codes, signs] : cases) {
    keyboard = codes;
    EXPECT_EQ(Window::SignOf(Key::A) + " " + Window::SignOf(Key::Q) + " " +
                  Window::SignOf(Key::Semicolon),
              signs);
  }
  keyboard.reset();
  EXPECT_EQ(Window::SignOf(Key::Shift), "Shift");
}

}  // namespace
}  // namespace engine
