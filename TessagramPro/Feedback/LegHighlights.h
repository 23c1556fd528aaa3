#pragma once

#include "TessagramPro/Feedback/FeedbackTarget.h"

class PickInfoRec;

// These highlight the leg a–b of a picked object with that object's pen, in the frame that the caller has
// started.

void HiliteLine(const FeedbackTarget& target, TGPoint a, TGPoint b, const PickInfoRec& pick);
void HiliteLine(TGPtr<TGDB> db, TGStrokeworks* env, TGPoint a, TGPoint b, const PickInfoRec& pick);
/// Also draws a handle at each end.
void HiliteLinePts(const FeedbackTarget& target, TGPoint a, TGPoint b, const PickInfoRec& pick);
void HiliteLinePts(TGPtr<TGDB> db, TGStrokeworks* env, TGPoint a, TGPoint b, const PickInfoRec& pick);

// Previews of the line or side that a press would pick.

void HighlightLegUnderPointer(TGPtr<TGDB> db, TGStrokeworks* env);
/// For tools that also work on guide lines.
void HighlightLegOrGuideUnderPointer(TGPtr<TGDB> db, TGStrokeworks* env);
