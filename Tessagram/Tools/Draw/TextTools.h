#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;

/// Lets the user write a new text there, as the current tool does. It is one undo step, or none when the text
/// stays empty. A caption grows with its words; any other text is as wide as the rectangle.
void WriteText(TGPtr<TGDB> db, const TGRect& bounds, bool isCaption);
