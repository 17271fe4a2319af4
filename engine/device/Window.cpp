#include "engine/device/Window.h"

#include <SDL.h>
#include <epoxy/gl.h>

#include <cstdio>
#include <stdexcept>

#include "engine/device/Input.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/Unicode.h"
#include "engine/time/World.h"

namespace engine {
namespace {

// In a smaller window nothing could be read or touched.
constexpr int smallestWidth = 320;
constexpr int smallestHeight = 180;

Key ToKey(SDL_Scancode code) {
  auto within = [code](SDL_Scancode first, SDL_Scancode last, Key key) {
    return code >= first && code <= last ? static_cast<Key>(static_cast<int>(key) + code - first)
                                         : Key::None;
  };
  for (Key key : {within(SDL_SCANCODE_A, SDL_SCANCODE_Z, Key::A),
                  within(SDL_SCANCODE_1, SDL_SCANCODE_9, Key::Digit1),
                  within(SDL_SCANCODE_F1, SDL_SCANCODE_F12, Key::F1)}) {
    if (key != Key::None) return key;
  }
  static const std::unordered_map<int, Key> others = {
      {SDL_SCANCODE_0, Key::Digit0},
      {SDL_SCANCODE_SPACE, Key::Space},
      {SDL_SCANCODE_RETURN, Key::Enter},
      {SDL_SCANCODE_KP_ENTER, Key::Enter},
      {SDL_SCANCODE_ESCAPE, Key::Escape},
      {SDL_SCANCODE_AC_BACK, Key::Escape},  // the "back" button of a phone
      {SDL_SCANCODE_TAB, Key::Tab},
      {SDL_SCANCODE_BACKSPACE, Key::Backspace},
      {SDL_SCANCODE_DELETE, Key::Delete},
      {SDL_SCANCODE_LEFT, Key::Left},
      {SDL_SCANCODE_RIGHT, Key::Right},
      {SDL_SCANCODE_UP, Key::Up},
      {SDL_SCANCODE_DOWN, Key::Down},
      {SDL_SCANCODE_HOME, Key::Home},
      {SDL_SCANCODE_END, Key::End},
      {SDL_SCANCODE_PAGEUP, Key::PageUp},
      {SDL_SCANCODE_PAGEDOWN, Key::PageDown},
      {SDL_SCANCODE_LSHIFT, Key::Shift},
      {SDL_SCANCODE_RSHIFT, Key::Shift},
      {SDL_SCANCODE_LCTRL, Key::Control},
      {SDL_SCANCODE_RCTRL, Key::Control},
      {SDL_SCANCODE_LALT, Key::Alt},
      {SDL_SCANCODE_RALT, Key::Alt},
      {SDL_SCANCODE_MINUS, Key::Minus},
      {SDL_SCANCODE_EQUALS, Key::Equals},
      {SDL_SCANCODE_COMMA, Key::Comma},
      {SDL_SCANCODE_PERIOD, Key::Period},
      {SDL_SCANCODE_SLASH, Key::Slash},
      {SDL_SCANCODE_SEMICOLON, Key::Semicolon},
      {SDL_SCANCODE_APOSTROPHE, Key::Quote},
      {SDL_SCANCODE_LEFTBRACKET, Key::LeftBracket},
      {SDL_SCANCODE_RIGHTBRACKET, Key::RightBracket},
      {SDL_SCANCODE_BACKSLASH, Key::Backslash},
      {SDL_SCANCODE_GRAVE, Key::Backquote},
  };
  auto found = others.find(code);
  return found == others.end() ? Key::None : found->second;
}

}  // namespace

Window::Window(World& ownWorld, const Options& options) : world(ownWorld) {
  // Don't let SDL send touches as mouse events too, or the other way round.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  if (options.hidden) {
    // Don't use a hidden window of a real display: the system may discard its pixels, and
    // screenshots would be empty.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    // Don't let SDL handle Ctrl+C. It would only ask the window to close, and a program that
    // doesn't call App::Run wouldn't notice that.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
  }
  auto fail = [](const char* what) {
    throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
  };
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
    fail("can't open a display, not even an offscreen one");
  }
  if (!options.hidden && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") {
    std::puts(
        "There is no display, so the program runs without a visible window. End it with Ctrl+C.");
    std::fflush(stdout);
  }
  SDL_GL_LoadLibrary(nullptr);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  // No depth buffer: things in front are simply painted last.
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  unsigned flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  if (options.hidden) flags |= SDL_WINDOW_HIDDEN;
  auto* opened = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED,
                                  SDL_WINDOWPOS_CENTERED, options.width, options.height, flags);
  window = opened;
  if (!window) fail("can't open a window");
  context = SDL_GL_CreateContext(opened);
  if (!context) fail("can't create a graphics context");
  SDL_GL_SetSwapInterval(0);  // the program keeps its own frame rate
  if (!options.hidden) SDL_SetWindowMinimumSize(opened, smallestWidth, smallestHeight);
  EndTyping();
  world.Input.Add(this, &Window::ReadEvents);
}

Window::~Window() {
  SDL_GL_DeleteContext(context);
  SDL_DestroyWindow(static_cast<SDL_Window*>(window));
  // Don't shut SDL's video drivers down. Starting them again is slow, and each time some memory
  // would leak.
}

Vector2 Window::Size() const {
  int width = 0;
  int height = 0;
  SDL_GL_GetDrawableSize(static_cast<SDL_Window*>(window), &width, &height);
  return {static_cast<float>(width), static_cast<float>(height)};
}

void Window::SetSize(int width, int height) {
  SDL_SetWindowSize(static_cast<SDL_Window*>(window), width, height);
}

void Window::FillScreen(int width, int height) {
  auto* own = static_cast<SDL_Window*>(window);
  const SDL_DisplayMode mode{0, width, height, 0, nullptr};
  SDL_SetWindowDisplayMode(own, &mode);
  SDL_SetWindowFullscreen(own, SDL_WINDOW_FULLSCREEN);
}

void Window::ToggleFullScreen() {
  auto* own = static_cast<SDL_Window*>(window);
  const bool isFull = (SDL_GetWindowFlags(own) & SDL_WINDOW_FULLSCREEN_DESKTOP) != 0;
  SDL_SetWindowFullscreen(own, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void Window::Fail(std::string why) {
  failure = std::move(why);
  closing = true;
}

void Window::Tell(const std::string& title, const std::string& text) {
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

std::string Window::SignOf(Key key) {
  // Keyboards for other scripts, such as Cyrillic, also have the English labels. Return the English
  // label for them.
  constexpr SDL_Keycode lastLatin = 0x24f;
  const bool isLatin = SDL_GetKeyFromScancode(SDL_SCANCODE_A) <= lastLatin;
  for (int i = 0; i < SDL_NUM_SCANCODES; ++i) {
    const auto code = static_cast<SDL_Scancode>(i);
    const std::string english = SDL_GetScancodeName(code);
    if (ToKey(code) != key || english.size() != 1) continue;
    const SDL_Keycode sign = SDL_GetKeyFromScancode(code);
    const bool isSign = sign > ' ' && (sign & SDLK_SCANCODE_MASK) == 0;
    return isLatin && isSign ? ToUpper(SDL_GetKeyName(sign)) : english;
  }
  return std::string(NameOf(key));
}

void Window::Present() {
  SDL_GL_SwapWindow(static_cast<SDL_Window*>(window));
  // Without a display SwapWindow does nothing. Flush the commands, or the driver would collect them
  // without end.
  glFlush();
}

void Window::BeginTyping(const Rect& place) {
  int width = 1;
  int height = 1;
  SDL_GetWindowSize(static_cast<SDL_Window*>(window), &width, &height);
  const Vector2 size = Size();
  const float x = static_cast<float>(width) / size.x;
  const float y = static_cast<float>(height) / size.y;
  const SDL_Rect kept{static_cast<int>(place.min.x * x),
                      static_cast<int>((size.y - place.max.y) * y),
                      static_cast<int>(place.Width() * x), static_cast<int>(place.Height() * y)};
  SDL_SetTextInputRect(&kept);
  SDL_StartTextInput();
  composed = 0;
}

void Window::EndTyping() {
  SDL_StopTextInput();
  composed = 0;
}

Vector2 Window::ToPixels(float x, float y) const {
  int width = 1;
  int height = 1;
  SDL_GetWindowSize(static_cast<SDL_Window*>(window), &width, &height);
  Vector2 size = Size();
  return {x * (size.x / static_cast<float>(width)),
          size.y - y * (size.y / static_cast<float>(height))};
}

void Window::ReadEvents() {
  using Kind = InputEvent::Kind;
  auto* input = world.Find<Input>();
  auto push = [input](InputEvent event) {
    if (input) input->Push(std::move(event));
  };
  auto mouse = [&](Kind kind, int x, int y) {
    push({.kind = kind, .position = ToPixels(static_cast<float>(x), static_cast<float>(y))});
  };
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    switch (event.type) {
      case SDL_QUIT:
        closing = true;
        break;
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP:
        if (event.button.button != SDL_BUTTON_LEFT) break;
        mouse(event.type == SDL_MOUSEBUTTONDOWN ? Kind::FingerDown : Kind::FingerUp, event.button.x,
              event.button.y);
        break;
      case SDL_MOUSEMOTION:
        mouse(Kind::FingerMove, event.motion.x, event.motion.y);
        break;
      case SDL_MOUSEWHEEL:
        push({.kind = Kind::Wheel,
              .position = ToPixels(static_cast<float>(event.wheel.mouseX),
                                   static_cast<float>(event.wheel.mouseY)),
              .wheel = {event.wheel.preciseX, event.wheel.preciseY}});
        break;
      case SDL_FINGERDOWN:
      case SDL_FINGERUP:
      case SDL_FINGERMOTION: {
        Kind kind = event.type == SDL_FINGERDOWN ? Kind::FingerDown
                    : event.type == SDL_FINGERUP ? Kind::FingerUp
                                                 : Kind::FingerMove;
        Vector2 size = Size();
        push({.kind = kind,
              .finger = static_cast<int>(event.tfinger.fingerId) + 1,
              .position = {event.tfinger.x * size.x, (1 - event.tfinger.y) * size.y}});
        break;
      }
      case SDL_KEYDOWN:
      case SDL_KEYUP: {
        Key key = ToKey(event.key.keysym.scancode);
        if (key == Key::None) break;
        if (key == Key::F11 && event.type == SDL_KEYDOWN && !event.key.repeat) ToggleFullScreen();
        push({.kind = event.type == SDL_KEYDOWN ? Kind::KeyDown : Kind::KeyUp,
              .key = key,
              .repeated = event.key.repeat != 0});
        break;
      }
      // Korean players compose each syllable with several keys, and SDL sends the unfinished
      // syllable after each of them. Replace it in the text each time. Otherwise the player
      // wouldn't see it, and would lose the last syllable by tapping a button before it is
      // finished.
      case SDL_TEXTEDITING:
      case SDL_TEXTINPUT: {
        const bool isDone = event.type == SDL_TEXTINPUT;
        const std::string text = isDone ? event.text.text : event.edit.text;
        for (; composed > 0; --composed) {
          push({.kind = Kind::KeyDown, .key = Key::Backspace});
          push({.kind = Kind::KeyUp, .key = Key::Backspace});
        }
        if (!text.empty()) push({.kind = Kind::Text, .text = text});
        if (!isDone) composed = Characters(text).size();
        break;
      }
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
          push({.kind = Kind::FocusLost});
          world.scene.TellFocus(false);
          // Save now: while the game is in the background, a phone may kill it at any time.
          if (auto* settings = world.Find<KeyValueStore>()) settings->SyncToDisk();
        } else if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
          world.scene.TellFocus(true);
        } else if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) {
          minimized = true;
        } else if (event.window.event == SDL_WINDOWEVENT_RESTORED ||
                   event.window.event == SDL_WINDOWEVENT_MAXIMIZED) {
          minimized = false;
        }
        break;
      default:
        break;
    }
  }
}

}  // namespace engine
