#pragma once
#include <algorithm>
#include <cmath>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Ostrel::Nembra::RunnerMode {

enum class Move { None, Left, Right, Jump, Slide, Drop };

// Searches for a way through a drawn stretch for a player who needs a pause between two moves. Moves are reduced to
// their durations and heights, so that thousands of roads can be tried.
class WayThrough {
 public:
  static constexpr float Step = 0.05f;  // seconds

  // Letters of cells that one jumps over, slides under, or that hold coins.
  static constexpr std::string_view Low = "hHwW", Hanging = "tTvV", WithCoins = "oHWTV^u";

  // `care`: seconds by which each move may come too early or too late. `begin`: metres that are run already.
  WayThrough(std::vector<std::string> rows, float speed, float pause, float care = 0, float begin = 0)
      : rows_(std::move(rows)),
        speed_(speed),
        begin_(begin),
        pause_(static_cast<int>(std::lround(pause / Step))),
        halfLength_(0.35f + care * speed) {
    for (const std::string& row : rows_) {
      const std::size_t strange = row.find_first_not_of(Known);
      if (strange != row.npos) throw std::invalid_argument(std::string("How does one pass this sign? ") + row[strange]);
    }
  }

  // The move of each step; nothing if no way leads on from that lane. Prefers ways that begin with `wish`.
  std::optional<std::vector<Move>> From(int lane, Move wish = Move::None) const {
    std::unordered_map<std::uint64_t, Arrival> seen;
    std::vector<State> todo{{.From = lane, .Lane = lane}};
    seen[todo[0].Key()] = {};
    while (!todo.empty()) {
      const State state = todo.back();
      todo.pop_back();
      if (Position(state.Time) >= Length()) return PathTo(state, seen);
      // The move added last is tried first, so None comes last: runners move only when they have to.
      for (const Move move : {Move::Drop, Move::Slide, Move::Jump, Move::Right, Move::Left, Move::None}) {
        const std::optional<State> next = After(state, move);
        if (next && seen.emplace(next->Key(), Arrival{state.Key(), move}).second) todo.push_back(*next);
      }
      if (wish != Move::None && state.Time == 0) {
        std::ranges::stable_partition(todo, [&](const State& next) { return seen.at(next.Key()).By != wish; });
      }
    }
    return std::nullopt;
  }

 private:
  enum Motion { Running, Jumping, Thrown, Sliding, Dropping };
  struct State {
    int Time = 0;  // all times are in steps
    int From, Lane, Changing = 0;  // Changing: time until the lane change ends
    Motion Does = Running;
    int Since = 0;  // time since the jump began, or until the slide or drop ends
    int Pause = 0;  // time until the next move is allowed

    std::uint64_t Key() const {
      std::uint64_t key = 0;
      for (const int part : {Time, From, Lane, Changing, static_cast<int>(Does), Since, Pause}) key = key << 9 | part;
      return key;
    }
  };
  struct Arrival {
    std::uint64_t Before = 0;
    Move By = Move::None;
  };
  // IsFree tells how each letter can be passed.
  static inline const std::string Known = std::string(" .oyeEpPCBuJXLIbmgrf-_^~=<>").append(Low).append(Hanging);
  static constexpr float Cell = 4, Gravity = 4 * 9.81f;  // metres
  static constexpr float JumpHeight = 2.68f, PadHeight = 5, DropSpeed = 20;
  static constexpr int LaneChange = 4, Slide = 16;  // steps

  static float Height(Motion motion, int steps) {  // metres of the feet above the ground
    const float t = static_cast<float>(steps + 1) * Step, up = motion == Thrown ? PadHeight : JumpHeight;
    return std::sqrt(2 * Gravity * up) * t - Gravity * t * t / 2;
  }
  float Position(int time) const { return begin_ + static_cast<float>(time) * Step * speed_; }
  float Length() const { return static_cast<float>(rows_[0].size()) * Cell; }

  std::optional<State> After(State state, Move move) const {
    const bool isInAir = state.Does == Jumping || state.Does == Thrown;
    if (move != Move::None && state.Pause > 0) return {};
    if (move == Move::Left || move == Move::Right) {
      const int lane = state.Lane + (move == Move::Left ? -1 : 1);
      if (state.Changing > 0 || lane < 0 || lane > 2) return {};
      state = {state.Time, state.Lane, lane, LaneChange, state.Does, state.Since};
    } else if (move == Move::Jump || move == Move::Slide) {
      if (state.Does != Running) return {};
      state.Does = move == Move::Jump ? Jumping : Sliding;
      state.Since = move == Move::Jump ? 0 : Slide;
    } else if (move == Move::Drop) {
      if (!isInAir || state.Since == 0) return {};
      state.Since = std::max(1, static_cast<int>(std::ceil(Height(state.Does, state.Since - 1) / DropSpeed / Step)));
      state.Does = Dropping;
    }
    if (move != Move::None) state.Pause = pause_;

    const float before = Position(state.Time), now = before + speed_ * Step;
    const bool slides = state.Does == Sliding;
    float height = 0;
    if (state.Does == Jumping || state.Does == Thrown) {
      height = Height(state.Does, state.Since++);
      if (height <= 0) state.Does = Running, state.Since = 0, height = 0;
    } else if (state.Does != Running) {
      if (state.Does == Dropping && state.Since > 1) height = 0.01f;
      if (--state.Since == 0) state.Does = Running;
    }
    if (!IsFree(state.Lane, before, now, height, slides)) return {};
    if (state.Changing > 0 && !IsFree(state.From, before, now, height, slides)) return {};

    const auto cell = static_cast<std::size_t>(now / Cell);
    const bool isOnPad = cell < rows_[0].size() && rows_[state.Lane][cell] == 'J' && std::fmod(now, Cell) < 2;
    if (state.Does == Running && state.Changing == 0 && isOnPad) state.Does = Thrown, state.Since = 0;
    state.Changing = std::max(0, state.Changing - 1);
    if (state.Changing == 0) state.From = state.Lane;
    state.Pause = std::max(0, state.Pause - 1);
    ++state.Time;
    return state;
  }

  bool IsFree(int lane, float from, float to, float height, bool slides) const {
    const int first = std::max(0, static_cast<int>(std::floor((from - halfLength_) / Cell)));
    const int last = std::min(static_cast<int>(rows_[0].size()) - 1, static_cast<int>((to + halfLength_) / Cell));
    for (int cell = first; cell <= last; ++cell) {
      const float start = static_cast<float>(cell) * Cell;
      const auto touches = [&](float a, float b) {
        return to + halfLength_ > start + a && from - halfLength_ < start + b;
      };
      const auto isOneOf = [&](std::string_view signs) { return signs.find(rows_[lane][cell]) != signs.npos; };
      if (isOneOf("I") && touches(1, 3)) return false;
      if (isOneOf("XLbmg") && touches(1, 3) && height < 2.75f) return false;
      const bool isOnRails = std::string_view(rows_[lane]).substr(cell, 6).find('r') != std::string_view::npos;
      if (isOnRails && height < 2.75f) return false;
      if ((isOneOf(Low) || isOneOf("f")) && touches(1.7f, 2.3f) && height < 0.8f) return false;
      if (isOneOf(Hanging) && touches(1.7f, 2.3f) && !(slides && height <= 0) && height < 3.6f) return false;
      if (isOneOf("-") && touches(1.5f, 2.5f) && height > 1.3f) return false;  // a beam above the runner's head
      if (isOneOf("_^~=") && height <= 0 && to > start + 0.25f - halfLength_ &&
          from < start + Cell - 0.25f + halfLength_)
        return false;
    }
    return true;
  }

  static std::vector<Move> PathTo(const State& end, const std::unordered_map<std::uint64_t, Arrival>& seen) {
    std::vector<Move> moves(end.Time);
    std::uint64_t key = end.Key();
    for (auto move = moves.rbegin(); move != moves.rend(); ++move) {
      const Arrival& arrival = seen.at(key);
      *move = arrival.By;
      key = arrival.Before;
    }
    return moves;
  }

  std::vector<std::string> rows_;
  float speed_;  // metres a second
  float begin_;
  int pause_;  // steps
  float halfLength_;  // metres; half of the runner's length
};

}  // namespace Ostrel::Nembra::RunnerMode
