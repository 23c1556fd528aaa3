#pragma once

#include "Platform/Color.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

class TGAttributeRec;
class TGColor;
class TGDB;
class TGStrokeworks;

/// True while the handles of selected objects are painted: strokes take the highlight colour.
extern bool gPaintingHandles;

/// False for paper and for what is exported: there nothing is too small to be drawn, and no sheet is dark.
bool DrawsOnScreen(const TGStrokeworks* env);
/// Whether light and dark change places in what is drawn there.
bool DrawsOnDarkSheet(const TGStrokeworks* env);
/// How a colour of the drawing looks there.
Platform::Color SheetColor(const TGStrokeworks* env, const TGColor& color);
/// The color of the drawing's empty sheet on the screen.
Platform::Color EmptySheetColor(const TGDB& db);

/// On a grey layer text is as pale as the lines, whatever its colours are.
double TextOpacity();

/// Loads what strokes and text look like. Without a pen pattern the surface stays as it was.
void SetStrokeAttributes(TGStrokeworks* env, const TGSharedResource<TGAttributeRec>& attributes);
/// How wide the pen is that draws them now, in drawing units.
double PenSizeToDraw(const TGStrokeworks* env, const TGAttributeRec& attributes);
/// Loads what fills look like. Without a fill pattern a fill paints nothing.
void SetFillAttributes(TGStrokeworks* env, const TGSharedResource<TGAttributeRec>& attributes);
/// For the ground of letters: white without a fill, or where that would have their colour.
void SetGroundAttributes(TGStrokeworks* env, const TGSharedResource<TGAttributeRec>& attributes,
                         const Platform::Color& letters);
/// Fills look as strokes do: for what belongs to a line and is filled.
void SetFillAsStroke(TGStrokeworks* env, const TGSharedResource<TGAttributeRec>& attributes);

/// What a unit of the objects that are drawn now measures on screen: the zoom, and in symbols their scale
/// too. For deciding what can be seen.
double UnitOnScreen(const TGStrokeworks* env);
/// How far the straight sides that are drawn in place of a curve may lie from it, in its own units.
double CurveTolerance(const TGStrokeworks* env);

/// Turns what is drawn from now on, in radians.
void TurnAbout(TGStrokeworks* env, const TGPoint& center, double angle);
/// A rectangle turned about its middle.
void StrokeRotBox(TGStrokeworks* env, const TGRect& rect, double angle);
void FillRotBox(TGStrokeworks* env, const TGRect& rect, double angle);
