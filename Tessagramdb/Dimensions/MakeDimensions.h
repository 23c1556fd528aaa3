#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

class TGDB;

// Creates complete dimensions from the points of a tool, with its attributes and the drawing's settings. The
// caller must add them to the drawing. If there is nothing to measure, the result is an empty object.

/// The direction of a dimension line. The dimension shows the true length in that direction.
enum class DimensionWay {
    ofPoints,       ///< horizontal, vertical or along the points, depending on the points and the place
    ofSide,         ///< the same for the ends of a side, but more often along the side
    levelOrUpright, ///< horizontal or vertical, depending on the place
    alongPoints,
};
/// Returns the dimension line through `place` that measures these points. For a side, `pressed` is the point
/// where it was clicked: dragging from there at a right angle measures the length of the side.
TGLine PlaceDimensionLine(const TGPtr<TGDB>& db, const TGLine& measured, TGPoint place, DimensionWay way,
                          const std::optional<TGPoint>& pressed = {});

/// If Shift is held, measures along the points.
TGObject MakeDimensionObject(TGPtr<TGDB> db, TGLine measured, TGPoint place,
                             DimensionWay way = DimensionWay::ofPoints,
                             const std::optional<TGPoint>& pressed = {});

/// Creates a dimension with this dimension line. A measured point that is an end of the line gets no witness
/// line.
TGObject MakeDimensionAlong(TGPtr<TGDB> db, const TGLine& line, const TGLine& measured);

/// Creates the radius or diameter of an oval or arc toward `place`, as far as the arc reaches. If `place` is
/// outside the circle, a leader runs to the text there.
TGObject MakeDimensionObject(TGPtr<TGDB> db, const TGObject& circle, TGPoint place, bool diameter);

/// Creates the angle between the lines a and b. It starts at the half of a that contains `onA`, and its arc
/// runs through `place`. The vertex becomes the drawing's last click, and its objects are deselected.
TGObject MakeDimensionObject(TGPtr<TGDB> db, TGPoint onA, TGPoint place, TGPoint a1, TGPoint a2, TGPoint b1,
                             TGPoint b2);

/// Returns a copy of the oval or arc at the point, also from a group or symbol. For a round rectangle,
/// returns the corner at the point.
bool PickCircleDimObj(TGPtr<TGDB> db, TGObject& out, TGPoint point);
/// Explains in Tool Settings why a press found no circle. Joined and combined shapes can look like arcs, but
/// are curves or polygons. Round rectangles are only round at their corners. Shapes without a fill must be
/// clicked on their outline.
void SayWhyNoCircle(TGPtr<TGDB> db, TGPoint point,
                    const std::vector<TGObjectType>& taken = {TGObjectType::oval, TGObjectType::arc});
