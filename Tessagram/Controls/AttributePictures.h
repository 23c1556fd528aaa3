#pragma once

// Small pictures of attributes for buttons, menus and table rows. They have the size of the rectangle, at the
// highest device pixel ratio, and match the current light or dark appearance.

#include "QuorCommon/TGRect.h"

#include <QImage>

#include <functional>

class TGAttributeRec;
class TGObject;
class TGStrokeworks;

enum TGAttributeType : qint32 {
    kPenColorAttr = 0,
    kPenPatternAttr = 1,
    kArrowsAttr = 2,
    kDashAttr = 3,
    kLineWeightAttr = 4,
    kFillColorAttr = 5,
    kFillPatternAttr = 6,
    kHatchAttr = 7,
    kHatchColorAttr = 8,
    kShadowAttr = 11,
};

QImage CreateImageForPopupButton(const TGRect& rect, TGAttributeType type, const TGAttributeRec& attributes);
/// A line with arrows ends `inset.h` short of the right edge.
QImage CreateImageForPopupButtonInset(const TGRect& rect, const TGPoint& inset, TGAttributeType type,
                                      const TGAttributeRec& attributes);

QImage CreateNAImage(const TGRect& rect);
QImage CreateNoneImage(const TGRect& rect);
QImage CreateMultipleSelectionImage(const TGRect& rect);

// For other pictures

/// Draws on a transparent image whose y axis points down. Hatches are visible even if drawings hide them.
QImage CreateSampleImage(const TGRect& rect, const std::function<void(TGStrokeworks* env)>& draw);
/// A rectangle without pen or fill.
TGObject SampleRectangle(const TGRect& rect);
/// Draws the line across the rectangle so that its arrows stay inside.
void DrawSampleLine(TGStrokeworks* env, const TGRect& rect, TGObject line);
/// The sign for "no value".
void DrawNoneImage(TGStrokeworks* env, const TGRect& rect);
