/*
 * Makes the objects from which openings are assembled and appends them to the builder's list.
 * Parts at the ends are built for the left and mirrored about h = 0 for the right. The cut lines
 * have to go last, because GetCutPts reads the last two objects.
 */
#include "TessagramDoorsWindows/Walls/OpeningParts.h"

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/FernMirror.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Operations/StoreObjects.h"

TGObject Styled(TGObjectType kind, void (*style)(TGObject*))
{
    TGObject object(kind);
    style(&object);
    return object;
}

void SetSillAttr(TGObject* object)
{
    GetHairlineStyleNoArrows(object);
    object->SetFillPattern(kNonePat());
    object->SetPenColor(NewToolObject(TGObjectType::line).PenColor());
}

TGObject Spanning(TGObject object, TGPoint a, TGPoint b)
{
    // One pattern can serve for several results, as the wall does in DrawWallLines, so each gets
    // an identity of its own.
    object.AssignNewUUID();
    if (object.ObjectType() == TGObjectType::line)
        object.SetLinePts(a, b);
    else
        Pts2DataRect(a, b, object);
    return object;
}

TGObject Through(TGObject polygon, const std::vector<TGPoint>& points)
{
    // Copies first, so that the caller's object keeps its own points.
    polygon = polygon.Copy();
    polygon.SetPolygonRef(TGPolygonRef(points));
    polygon.SetClosed(points.front() == points.back());
    return polygon;
}

TGObject MirroredAlongWall(const TGObject& object)
{
    TGObject mirrored = object.Copy();
    // Only the direction of this axis matters, not the 100: a point at (-20, 5) goes to (20, 5).
    MirrorTheObj(mirrored, {0, 0}, {0, 100});
    return mirrored;
}

void AppendAtBothEnds(const TGObject& left, TGObjectList& list)
{
    SelectAppendObj(left, list);
    SelectAppendObj(MirroredAlongWall(left), list);
}

void AppendCoverUp(TGPoint corner, TGPoint opposite, TGObjectList& list)
{
    TGObject cover = Styled(TGObjectType::rect, GetHairlineStyleNoArrows);
    // The pen is white too, or the outline of the cover would show.
    cover.SetPenPattern(kWhitePat());
    cover.SetFillPattern(kWhitePat());
    SetCover(cover);
    SelectAppendObj(Spanning(cover, corner, opposite), list);
}

void AppendCutLines(double halfWidth, double wallThickness, TGObjectList& list)
{
    AppendAtBothEnds(Spanning(TGObject(TGObjectType::line), {-halfWidth, 0}, {-halfWidth, wallThickness}),
                     list);
}

void AppendReferencePoint(TGObjectList& list)
{
    TGObject cross;
    InitACrossPointObj(&cross);
    cross.SetDataPoint({0, 0});
    SelectAppendObj(cross, list);
}
