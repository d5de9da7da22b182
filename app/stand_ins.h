// Stand-ins for services that no boot step makes yet.
#pragma once

// Registers them: each answers that there is nothing. Who writes the real one deletes its line there.
void RegisterStandIns();
