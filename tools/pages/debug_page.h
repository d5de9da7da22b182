#pragma once
#include "tools/pages/debug_rows.h"

namespace Vantor::Tools {

// A page of the debug menu. It keeps nothing: what it shows it reads, what is touched it changes. A new page is a file
// with these two lines at its end or more, and its name in debug_pages.h.
//   static void ShowTime(DebugRows& rows) { rows.Value("Game speed", {0, 8, 0.25f}, …); }
//   const DebugPage DebugTimePage{"Time", &ShowTime};
struct DebugPage {
  const char* Title;
  void (*Fill)(DebugRows& rows);
  bool (*IsThere)() = [] { return true; };  // whether the page can be used now
};

// Shows a message below the page, and logs it.
void Say(const std::string& words);

}  // namespace Vantor::Tools
