#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;

/// Lets the user type a new text at these bounds, with the style of the current tool. This is one undo step,
/// or none if the text stays empty. A caption grows with its text; any other text has the width of the
/// rectangle.
void WriteText(TGPtr<TGDB> db, const TGRect& bounds, bool isCaption);
