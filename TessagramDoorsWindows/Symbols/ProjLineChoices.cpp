/*
 * Keeps a reference line and builds the mark for a point projected onto it. GetProjLineObj finds
 * the foot of the perpendicular from the picked point, returns it in `foot` for each mode, and
 * fills `object` with a line or a point. It uses the line that SetReferenceLine last stored, or
 * the default one.
 */
#include "TessagramDoorsWindows/Symbols/ProjLineChoices.h"

#include "TessagramDoorsWindows/Walls/OpeningParts.h"
#include "TessagramPro/Geometry/LineAgainstObjects.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Text/UnitConversions.h"

ProjLineChoices gProjLnSet;

void ProjLineChoices::Keys(SettingKeys& key)
{
    key("LineMode", LineMode, 0, int(ProjectionMark::point));
    key("PLPt1", PLPt1);
    key("PLPt2", PLPt2);
    key.AboveZero("TheLength", TheLength);
}

void ProjLineChoices::SetReferenceLine(const TGPtr<TGDB>& db, TGPoint a, TGPoint b)
{
    // The ends are stored only after this call has succeeded, so a line that misses the drawing
    // leaves the previous one in place.
    if (!SetOurGuideLine(db, a, b))
        return;
    PLPt1 = a;
    PLPt2 = b;
}

void ProjLineChoices::GetProjLineObj(const TGPtr<TGDB>& db, TGPoint picked, TGPoint& foot,
                                     TGObject& object) const
{
    foot = PerpendicularPt(PLPt1, PLPt2, picked);
    switch (LineMode) {
    case ProjectionMark::shortLine: {
        // A point on the reference line has no direction to its projection.
        const double across =
            AlmostEqualPt(picked, foot) ? GetAngle(PLPt1, PLPt2) + 90 : GetAngle(picked, foot);
        // Half the length goes to each side of the foot: a length of 36 gives 18 each way,
        // converted to the scale of the drawing.
        const TGPoint half = RadialPt({}, across, ScaleToLocal(db, TheLength / 2));
        object = Spanning(Styled(TGObjectType::line, GetNormalStyle), foot + half, foot - half);
        break;
    }
    case ProjectionMark::lineFromPoint:
        object = Spanning(Styled(TGObjectType::line, GetNormalStyle), picked, foot);
        break;
    case ProjectionMark::point:
        InitACrossPointObj(&object);
        GetPointStyle(&object);
        object.SetDataPoint(foot);
        break;
    }
}
