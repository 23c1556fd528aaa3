#pragma once

#include "TessagramPro/Feedback/FeedbackTarget.h"

class FernBuffer;
class TGObjectList;
class TGObjectSpec;

/// The looks in which tools show an object.
enum aDrawFlavor : int {
    kNormalDraw = 0,
    kStrongDraw = 1, ///< dimension lines in the colour of their units
    kFrameDraw = 2,  ///< the outline in its own pen
    kStrongFrameDraw = 3,
    kStrokeDraw = 4,        ///< weak fill, outline, and a centre line on a wide pen
    kStrokeFrameDraw = 5,   ///< the same without the fill
    kWeakFillFrameDraw = 6, ///< the same without the centre line
    kHiliteDraw = 7,
    kHiliteFillDraw = 8,
    kBoldRedDraw = 9,
    kUnHiliteDraw = 10,     ///< its own pen in the colour of guide lines
    kYellowHiliteDraw = 11, ///< a broad band to draw the object over
    kGuidelineDraw = 12,
    kSnapColorDraw = 13,
    kFaintGuidelineDraw = 14,
};

/// In pixels. A finer pen would be a pale grey, and its ghost lost among the lines of the drawing.
constexpr double kThinnestFeedbackLine = 1;

/// The object itself is never changed.
void DrawObj(const FeedbackTarget& target, const TGObject& object, aDrawFlavor flavor);
void DrawObj(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& object, aDrawFlavor flavor);
/// One whole frame.
void DrawObj(TGPtr<TGDB> db, FernBuffer& buffer, const TGObject& object, aDrawFlavor flavor);
void DrawTheList(TGPtr<TGDB> db, TGStrokeworks* env, const TGObjectList& list, aDrawFlavor flavor);
void DrawVisibleObjects(TGPtr<TGDB> db, TGStrokeworks* env, const TGObjectList& list, aDrawFlavor flavor);

void StrongDrawObj(const FeedbackTarget& target, const TGObject& object);
void StrongDrawObj(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& object);

enum aDimLineBox : int { kNoDimBox = 0, kThinDimBox = 1, kBoldDimBox = 2 };

/// In the colour of its units. A text that does not show the measured value lies on yellow.
void StrongDrawDimLineObj(const FeedbackTarget& target, const TGObject& dimension, aDimLineBox box);
void StrongDrawDimLineObj(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& dimension, aDimLineBox box);

/// A yellow band, so wide on screen, along lines, arcs, polygons and curves.
void DrawYellowHighlight(TGPtr<TGDB> db, TGStrokeworks* env, double width, const TGObject& object);

void FrameItem(TGStrokeworks* env, const TGObject& object);
void FrameItem(TGStrokeworks* env, const TGObjectSpec& object);
/// The handles that the object has when it is selected.
void PaintHandlesFW(TGStrokeworks* env, const TGObjectSpec& object);
