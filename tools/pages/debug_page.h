#pragma once
#include "tools/pages/debug_rows.h"

namespace Vantor::Tools {

// A page of the debug menu. It stores no values: its rows read them from the game and write them there. A new page is
// a file that ends with lines such as these, and its name in debug_pages.h.
//   static void ShowTime(DebugRows& rows) { rows.Value("Game speed", {0, 8, 0.25f}, …); }
//   const DebugPage DebugTimePage{"Time", &ShowTime};
struct DebugPage {
  const char* Title;
  void (*Fill)(DebugRows& rows);
  bool (*IsThere)() = [] { return true; };  // whether the page can be used now
  bool CollectsWords = false;  // its words stay in a last row, so that results can be compared
};

// Shows a message below the page, and logs it. With a time, it fades within so many seconds.
void Say(const std::string& words, float seconds = 0);

}  // namespace Vantor::Tools
