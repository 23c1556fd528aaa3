#pragma once

#include <QString>

// The handle layer and the snap layer of a canvas post these before and after each repaint. The payload
// contains "dirtyRect", a QRectF in drawing coordinates. During the notification, observers can draw in the
// current graphics context, below or above the layer.

inline constexpr QLatin1StringView DrawingCanvasLayerWillDrawNotification{
    "DrawingCanvasLayerPreDrawNotification"};
inline constexpr QLatin1StringView DrawingCanvasLayerDidDrawNotification{
    "DrawingCanvasLayerPostDrawNotification"};
