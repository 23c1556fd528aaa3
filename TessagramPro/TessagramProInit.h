// Nothing in the program calls this.

#pragma once

/// The library's entry. It has nothing to set up, and only notes in the log how it was built.
void TessagramProInit();
