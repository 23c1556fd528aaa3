#pragma once

#include "TessagramPro/Feedback/FeedbackTarget.h"

class PickInfoRec;

// The leg a–b of a picked object, highlighted in that object's pen, into the frame that the caller has begun.

void HiliteLine(const FeedbackTarget& target, TGPoint a, TGPoint b, const PickInfoRec& pick);
void HiliteLine(TGPtr<TGDB> db, TGStrokeworks* env, TGPoint a, TGPoint b, const PickInfoRec& pick);
/// With a handle at each end.
void HiliteLinePts(const FeedbackTarget& target, TGPoint a, TGPoint b, const PickInfoRec& pick);
void HiliteLinePts(TGPtr<TGDB> db, TGStrokeworks* env, TGPoint a, TGPoint b, const PickInfoRec& pick);

// Previews: the line or side that a press would pick.

void HighlightLegUnderPointer(TGPtr<TGDB> db, TGStrokeworks* env);
/// For tools that take guide lines too.
void HighlightLegOrGuideUnderPointer(TGPtr<TGDB> db, TGStrokeworks* env);
