#include "TessagramDoorsWindows/StartUp.h"

void DoorsWindows_Initialize() {}
