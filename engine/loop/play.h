#pragma once
#include <span>
#include <string>

#include "engine/math/colour.h"

namespace engine {

// The options of the command line, for starting a game and playing it by script.
struct PlayOptions {
  std::string Title;
  Colour Ground{0, 0, 0, 1};  // colour of the window until its first picture
  std::string FirstScene;  // what the game starts with when no sample is asked for
  std::string Sample;  // --sample NAME: starts with that sample instead
  std::string Show;  // --show ADDRESS: one template, model or clip alone; ADDRESS:STATE begins in that state
  bool Types = false;  // --types [WORD]: prints the classes that data may name
  std::string TypesWith;
  bool Log = false;  // --log: prints what the game is doing, not only what goes wrong
  std::string Input;  // --input FILE: keys and touches at their times, see engine/input/input_script.h
  std::string Picture;  // --picture FILE: saves the last frame as a PNG file
  int Every = 0;  // --every N: saves a picture every N frames, with the frame's number in its name
  std::string Report;  // --report FILE: saves the measurements as one JSON object
  std::string Data;  // --data DIR: where the game keeps its own files
  int Frames = 0;  // ends after N frames; 0: goes on until the player quits
  int Width = 540, Height = 960;  // --size WxH, in pixels
  bool Headless = false;  // --headless: no window, no drawing, as fast as it goes
  bool Help = false;

  // Throws InvalidArgument with a sentence for the player.
  void Read(std::span<char* const> arguments);
  static const char* HelpText();
};

// Runs the game and returns the exit code of the process. With a number of frames, with a picture or without a window
// each frame lasts 1/60 s of game time, however long it takes.
int Play(const PlayOptions& options);

}  // namespace engine
