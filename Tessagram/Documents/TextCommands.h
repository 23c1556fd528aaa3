#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

// What menus and the text bar do to the selected texts while none is being edited, each in one undo step.
// Styles, alignments and steps of size and spacing are commands: see PerformCommand.

void setFontSize(TGPtr<TGDB> db, double size);
/// Lines become so many times their natural height.
void doSetTextLineSpace(TGPtr<TGDB> db, double multiple);
