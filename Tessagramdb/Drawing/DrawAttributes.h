#pragma once

#include "Platform/Color.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

class TGAttributeRec;
class TGColor;
class TGDB;
class TGStrokeworks;

/// True while the handles of selected objects are painted. Strokes then have the highlight color.
extern bool gPaintingHandles;

/// Whether this draws on the screen. For printing and export, nothing is too small to be drawn, and the
/// background is never dark.
bool DrawsOnScreen(const TGStrokeworks* env);
/// Whether something is hidden here by this setting of the View menu, such as TGUserDefaults::HideShadows().
/// Paper, files and pictures for other programs show everything.
bool IsHiddenHere(bool setting);
/// Whether this draws on a dark background, so that light and dark colors are swapped.
bool DrawsOnDarkSheet(const TGStrokeworks* env);
/// Returns the color in which a color of the drawing is shown there.
Platform::Color SheetColor(const TGStrokeworks* env, const TGColor& color);
/// The color of the drawing's empty sheet on the screen.
Platform::Color EmptySheetColor(const TGDB& db);

/// The opacity of text. On a gray layer, text is as pale as the lines, whatever its color.
double TextOpacity();

/// Sets the attributes for strokes and text. Does nothing if there is no pen pattern.
void SetStrokeAttributes(TGStrokeworks* env, const TGSharedResource<TGAttributeRec>& attributes);
/// Returns the current width of the pen for these attributes, in drawing units.
double PenSizeToDraw(const TGStrokeworks* env, const TGAttributeRec& attributes);
/// Sets the attributes for fills. Without a fill pattern, fills are transparent.
void SetFillAttributes(TGStrokeworks* env, const TGSharedResource<TGAttributeRec>& attributes);
/// Sets the fill for the background of text: white if there is no fill, or if the fill has the color of the
/// letters.
void SetGroundAttributes(TGStrokeworks* env, const TGSharedResource<TGAttributeRec>& attributes,
                         const Platform::Color& letters);
/// Makes fills look like strokes, for filled parts of a line such as arrowheads.
void SetFillAsStroke(TGStrokeworks* env, const TGSharedResource<TGAttributeRec>& attributes);

/// Returns the size on screen of one unit of the objects being drawn: the zoom, multiplied by the scale in
/// symbols. Used to decide what is visible.
double UnitOnScreen(const TGStrokeworks* env);
/// The maximum distance between a curve and the polygon that is drawn instead, in units of the curve.
double CurveTolerance(const TGStrokeworks* env);

/// Rotates everything that is drawn afterwards. The angle is in radians.
void TurnAbout(TGStrokeworks* env, const TGPoint& center, double angle);
/// Draw a rectangle that is rotated around its center.
void StrokeRotBox(TGStrokeworks* env, const TGRect& rect, double angle);
void FillRotBox(TGStrokeworks* env, const TGRect& rect, double angle);
