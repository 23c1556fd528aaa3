// For debugging. Nothing in the program calls these functions.

#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGStrokeworks;

// To watch a trace in slow motion.

void DrawScreenRedLine(TGPtr<TGDB> db, TGStrokeworks* env, TGPoint from, TGPoint to);
void DrawScreenBlueLine(TGPtr<TGDB> db, TGStrokeworks* env, TGPoint from, TGPoint to);
void DelayFlood();
