#pragma once

// Services that no boot step makes yet: each answers that there is nothing. Who writes the real one deletes its line
// there.
void RegisterStandIns();
