#pragma once

class TGObjectList;
class TGStrokeworks;

/// Draws the sample of a door or a window. Every object has a black pen, whatever its own color.
void DrawSampleList(TGStrokeworks* env, const TGObjectList& list);
