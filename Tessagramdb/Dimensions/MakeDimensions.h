#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

class TGDB;

// Whole dimensions from the points of a tool, with its attributes and the drawing's settings. The caller
// stores them. Where there is nothing to measure the result is an empty object.

/// Which way a dimension line runs. None of these shows anything but a true length.
enum class DimensionWay {
    ofPoints,       ///< level, upright or along the points, as they and the place ask for it
    ofSide,         ///< the same between the ends of a side, which is easily measured along itself
    levelOrUpright, ///< whichever the place asks for
    alongPoints,
};
/// The line through `place` that measures these points. Of a side, `pressed` is where it was picked: who
/// pulls a dimension straight off it means its length.
TGLine PlaceDimensionLine(const TGPtr<TGDB>& db, const TGLine& measured, TGPoint place, DimensionWay way,
                          const std::optional<TGPoint>& pressed = {});

/// With Shift held, along the points.
TGObject MakeDimensionObject(TGPtr<TGDB> db, TGLine measured, TGPoint place,
                             DimensionWay way = DimensionWay::ofPoints,
                             const std::optional<TGPoint>& pressed = {});

/// With this dimension line. A measured point that is the line's own end gets no witness line.
TGObject MakeDimensionAlong(TGPtr<TGDB> db, const TGLine& line, const TGLine& measured);

/// The radius or diameter of an oval or arc, toward `place` as far as the arc reaches. From outside, a leader
/// takes the text there.
TGObject MakeDimensionObject(TGPtr<TGDB> db, const TGObject& circle, TGPoint place, bool diameter);

/// The angle between the lines a and b: from that half of a on which `onA` lies, in an arc through `place`.
/// The vertex becomes the drawing's last click, and its selection is cleared.
TGObject MakeDimensionObject(TGPtr<TGDB> db, TGPoint onA, TGPoint place, TGPoint a1, TGPoint a2, TGPoint b1,
                             TGPoint b2);

/// A copy of the oval or arc under the point, in a group or symbol too; of a round rectangle its corner
/// there.
bool PickCircleDimObj(TGPtr<TGDB> db, TGObject& out, TGPoint point);
/// For a press that found none: joined and combined shapes keep the look of their arcs, and the strip says
/// what they are. It also says where a round rectangle is round, and that a shape without a fill is clicked
/// on its outline.
void SayWhyNoCircle(TGPtr<TGDB> db, TGPoint point,
                    const std::vector<TGObjectType>& taken = {TGObjectType::oval, TGObjectType::arc});
