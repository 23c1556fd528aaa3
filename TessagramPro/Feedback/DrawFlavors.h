#pragma once

#include "TessagramPro/Feedback/FeedbackTarget.h"

class FernBuffer;
class TGObjectList;
class TGObjectSpec;

/// The looks in which tools show an object.
enum aDrawFlavor : int {
    kNormalDraw = 0,
    kStrongDraw = 1, ///< dimension lines in the color of their units
    kFrameDraw = 2,  ///< only the outline, with the object's own pen
    kStrongFrameDraw = 3,
    kStrokeDraw = 4,        ///< weak fill, outline, and a center line on a wide pen
    kStrokeFrameDraw = 5,   ///< like kStrokeDraw, but without the fill
    kWeakFillFrameDraw = 6, ///< like kStrokeDraw, but without the center line
    kHiliteDraw = 7,
    kHiliteFillDraw = 8,
    kBoldRedDraw = 9,
    kUnHiliteDraw = 10,     ///< the object's own pen in the color of guide lines
    kYellowHiliteDraw = 11, ///< a broad band, over which the object can be drawn
    kGuidelineDraw = 12,
    kSnapColorDraw = 13,
    kFaintGuidelineDraw = 14,
};

/// In pixels. A thinner pen would be pale gray, and the preview hard to see among the lines of the drawing.
constexpr double kThinnestFeedbackLine = 1;

/// These never change the object.
void DrawObj(const FeedbackTarget& target, const TGObject& object, aDrawFlavor flavor);
void DrawObj(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& object, aDrawFlavor flavor);
/// Draws a complete frame.
void DrawObj(TGPtr<TGDB> db, FernBuffer& buffer, const TGObject& object, aDrawFlavor flavor);
void DrawTheList(TGPtr<TGDB> db, TGStrokeworks* env, const TGObjectList& list, aDrawFlavor flavor);
void DrawVisibleObjects(TGPtr<TGDB> db, TGStrokeworks* env, const TGObjectList& list, aDrawFlavor flavor);

void StrongDrawObj(const FeedbackTarget& target, const TGObject& object);
void StrongDrawObj(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& object);

enum aDimLineBox : int { kNoDimBox = 0, kThinDimBox = 1, kBoldDimBox = 2 };

/// Draws a dimension in the color of its units. Its text gets a yellow background if it does not show the
/// measured value.
void StrongDrawDimLineObj(const FeedbackTarget& target, const TGObject& dimension, aDimLineBox box);
void StrongDrawDimLineObj(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& dimension, aDimLineBox box);

/// Draws a yellow band along lines, arcs, polygons and curves. The width is measured on screen.
void DrawYellowHighlight(TGPtr<TGDB> db, TGStrokeworks* env, double width, const TGObject& object);

void FrameItem(TGStrokeworks* env, const TGObject& object);
void FrameItem(TGStrokeworks* env, const TGObjectSpec& object);
/// Draws the handles that the object has when it is selected.
void PaintHandlesFW(TGStrokeworks* env, const TGObjectSpec& object);
