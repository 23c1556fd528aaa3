// Nothing in the program calls this.

#pragma once

/// The library's entry point. It needs no setup, and only logs how the library was built.
void TessagramProInit();
