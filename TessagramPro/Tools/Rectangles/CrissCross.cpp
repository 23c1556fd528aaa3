/*
 * Builds a group from copies of a rectangle and new diagonal lines, where the order of appending
 * decides what covers what.
 */
#include "TessagramPro/Tools/Rectangles/CrissCross.h"

#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

void AppendDiagonal(TGPoint from, TGPoint to, const TGObjectList& members)
{
    TGObject diagonal(T::line);
    GetHairlineStyleNoArrows(&diagonal);
    diagonal.SetLinePts(from, to);
    SelectAppendObj(diagonal, members);
}

} // namespace

TGObject RectToCrissCross(bool oneDiagonal, const TGObject& rect)
{
    const TGObject group(T::grp);
    const TGObjectList members = group.GroupList();
    // A filled rectangle must go in first, or its fill would cover the diagonals. An unfilled one
    // hides nothing and goes in last, so that its outline lies over their ends.
    const bool isFilled = rect.FillPattern() != kNonePat();
    if (isFilled)
        SelectAppendObj(rect.Copy(), members);
    const TGRect bounds = rect.Bounds();
    AppendDiagonal(bounds.TopLeft(), bounds.BottomRight(), members);
    if (!oneDiagonal)
        AppendDiagonal(bounds.TopRight(), bounds.BottomLeft(), members);
    if (!isFilled)
        SelectAppendObj(rect.Copy(), members);
    return group;
}
