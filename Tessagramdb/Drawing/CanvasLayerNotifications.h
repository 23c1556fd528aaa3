#pragma once

#include <QString>

// Posted by the handle layer and the snap layer of a canvas around each repaint, with "dirtyRect", a QRectF
// in drawing coordinates. Meanwhile the current graphics context draws there, under or over the layer.

inline constexpr QLatin1StringView DrawingCanvasLayerWillDrawNotification{
    "DrawingCanvasLayerPreDrawNotification"};
inline constexpr QLatin1StringView DrawingCanvasLayerDidDrawNotification{
    "DrawingCanvasLayerPostDrawNotification"};
