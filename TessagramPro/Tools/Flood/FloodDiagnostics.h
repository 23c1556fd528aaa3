// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGStrokeworks;

// For whoever wants to watch a trace in slow motion.

void DrawScreenRedLine(TGPtr<TGDB> db, TGStrokeworks* env, TGPoint from, TGPoint to);
void DrawScreenBlueLine(TGPtr<TGDB> db, TGStrokeworks* env, TGPoint from, TGPoint to);
void DelayFlood();
