#pragma once

class TGObjectList;
class TGStrokeworks;

/// For the sample views of doors and windows: every object with a black pen, whatever its own colour.
void DrawSampleList(TGStrokeworks* env, const TGObjectList& list);
