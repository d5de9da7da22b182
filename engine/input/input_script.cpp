/*
 * Turns the text of an input script into a list of timed steps, and later sends the due ones to
 * Input. Words cuts a line into words and numbers, ScriptReader makes steps of them, and Read
 * sorts the result, because a held key or a stroke can end after a later line has begun. Play
 * walks the sorted list once and turns places into pixels only then, so reading needs no screen.
 */
#include "engine/input/input_script.h"

#include <algorithm>
#include <cmath>

#include "engine/errors/errors.h"
#include "engine/input/input.h"
#include "engine/text/numbers.h"

namespace engine {
namespace {

constexpr float SwipeInches = 1.2f;
constexpr double TapSeconds = 0.08, SwipeSeconds = 0.1, MoveSeconds = 1 / 120.0;
constexpr Vec2 Middle{0.5f, 0.5f};

// The words of one line, taken from left to right.
class Words {
 public:
  explicit Words(std::string_view line) : rest_(line) { Skip(); }
  bool End() const { return rest_.empty(); }
  std::string_view Rest() const { return rest_; }
  std::string_view Next() {
    const std::string_view word = rest_.substr(0, rest_.find_first_of(" \t\r"));
    if (word.empty()) throw FormatError("something is missing at the end");
    rest_.remove_prefix(word.size());
    Skip();
    return word;
  }
  // Takes the next word only if it is exactly `word`, and else leaves the line as it was, so
  // optional parts can be tried. Where the index is used, rest_ is longer than `word`, so it stays
  // in range.
  bool Take(std::string_view word) {
    if (rest_ != word && !(rest_.starts_with(word) && rest_[word.size()] == ' ')) return false;
    Next();
    return true;
  }
  double Number() { return NumberOf(Next()); }
  Vec2 Place() {
    // Two declarators run from left to right, which arguments of one call need not do. "20 50"
    // gives (0.2, 0.5).
    const double x = Number(), y = Number();
    return Vec2(x, y) / 100.f;
  }
  double Seconds(double otherwise) { return Take("for") ? Number() : otherwise; }

  static double NumberOf(std::string_view word) {
    const auto number = ParseNumber<double>(word);
    if (!number || !std::isfinite(*number) || *number < 0) {
      throw FormatError("\"" + std::string(word) + "\" is no number from 0 up");
    }
    return *number;
  }

 private:
  // With nothing but blanks left, the search returns npos, and the minimum then removes the whole
  // rest. So rest_ is either empty or starts with a word.
  void Skip() { rest_.remove_prefix(std::min(rest_.find_first_not_of(" \t\r"), rest_.size())); }
  std::string_view rest_;
};

Vec2 DirectionNamed(std::string_view name) {
  if (name == "right") return {1, 0};
  if (name == "left") return {-1, 0};
  if (name == "up") return {0, 1};
  if (name == "down") return {0, -1};
  throw FormatError("\"" + std::string(name) + "\" is no direction: right, left, up, down");
}

}  // namespace

// Turns one line after another into steps.
class ScriptReader {
 public:
  std::vector<InputScript::Step> Steps;

  void ReadLine(std::string_view line) {
    Words words(line);
    if (words.End() || words.Rest().starts_with('#')) return;
    const std::string_view when = words.Next();
    // "+" counts from the start of the line above, not its end: after "1 key w for 0.8", "+0.3"
    // means 1.3, while w is still down.
    time_ = when.starts_with('+') ? time_ + Words::NumberOf(when.substr(1)) : Words::NumberOf(when);
    const std::string_view deed = words.Next();
    if (deed == "key") {
      const std::string_view name = words.Next();
      const auto key = KeyNamed(name);
      if (!key) throw FormatError("there is no key \"" + std::string(name) + "\"");
      Steps.push_back({.Time = time_, .Key = *key, .Down = true});
      Steps.push_back({.Time = time_ + words.Seconds(TapSeconds), .Key = *key});
    } else if (deed == "swipe") {
      const Vec2 direction = DirectionNamed(words.Next());
      const Vec2 from = words.Take("at") ? words.Place() : Middle;
      // Both ends are the same place and the motion is all in inches, so its length follows the
      // density of the screen: 1.2 inches are 192 pixels at 160 dots per inch.
      AddStroke(words.Seconds(SwipeSeconds), from, from, direction * SwipeInches);
    } else if (deed == "tap" || deed == "hold") {
      const Vec2 place = words.Place();
      AddStroke(words.Seconds(TapSeconds), place, place, Vec2(0));
    } else if (deed == "drag") {
      const Vec2 from = words.Place();
      if (!words.Take("to")) throw FormatError("a drag needs \"to\" and a place");
      const Vec2 to = words.Place();
      AddStroke(words.Seconds(SwipeSeconds), from, to, Vec2(0));
    } else if (deed == "type") {
      Steps.push_back({.Time = time_, .Text = std::string(words.Rest())});
      return;
    } else {
      throw FormatError("\"" + std::string(deed) + "\" is nothing that can be done: key, swipe, tap, hold, drag, type");
    }
    if (!words.End()) throw FormatError("\"" + std::string(words.Rest()) + "\" is too much");
  }

 private:
  // A stroke from one place to another, and from there on by so many inches.
  void AddStroke(double seconds, Vec2 from, Vec2 to, Vec2 inches) {
    // Rounds up: 0.03 seconds make 3.6, so 4 moves. A drag "for 0" gets none and jumps from its
    // start to its end.
    const int moves = from == to && inches == Vec2(0) ? 0 : static_cast<int>(std::ceil(seconds / MoveSeconds));
    const auto add = [&](TouchPhase phase, double way) {
      const auto part = static_cast<float>(way);
      Steps.push_back({.Time = time_ + seconds * way,
                       .Phase = phase,
                       .Finger = finger_,
                       .Place = from + (to - from) * part,
                       .Inches = inches * part});
    };
    // A number of its own for each stroke keeps strokes apart that overlap in time.
    ++finger_;
    add(TouchPhase::Began, 0);
    for (int i = 1; i <= moves; ++i) add(TouchPhase::Moved, static_cast<double>(i) / moves);
    add(TouchPhase::Ended, 1);
  }

  double time_ = 0;  // time of the previous line
  int finger_ = 1000;
};

InputScript InputScript::Read(std::string_view text) {
  ScriptReader reader;
  for (int number = 1; !text.empty(); ++number) {
    const std::string_view line = text.substr(0, text.find('\n'));
    // The last line may lack its newline, hence the minimum.
    text.remove_prefix(std::min(line.size() + 1, text.size()));
    try {
      reader.ReadLine(line);
    } catch (const FormatError& error) {
      throw FormatError("Line " + std::to_string(number) + " of the input script: " + error.what());
    }
  }
  InputScript script;
  script.steps_ = std::move(reader.Steps);
  // Must be stable: steps of equal time keep the order in which they were made, so "for 0" still
  // presses before it releases, and a stroke's last move stays before its end.
  std::stable_sort(script.steps_.begin(), script.steps_.end(), [](auto& a, auto& b) { return a.Time < b.Time; });
  return script;
}

void InputScript::Play(Input& input, const Touchscreen& screen, double now) {
  if (!begun_) begun_ = now;
  // A slow frame may send several steps. Each carries its own due time instead of `now`, so the
  // scripted speed is kept.
  for (; !Finished() && *begun_ + steps_[next_].Time <= now; ++next_) {
    const Step& step = steps_[next_];
    const double time = *begun_ + step.Time;
    if (step.Key != Key::None) {
      input.SendKey(step.Key, step.Down, time);
    } else if (step.Phase != TouchPhase::None) {
      const Vec2 position = step.Place * screen.Size() + step.Inches * screen.DotsPerInch();
      input.SendFinger(step.Finger, step.Phase, position, time);
    } else {
      input.SendText(step.Text);
    }
  }
}

}  // namespace engine
