#include "Tessagramdb/Operations/CutAtFence.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/CutWithLine.h"
#include "Tessagramdb/Operations/StoreObjects.h"

#include <numbers>

namespace {

/// Pieces end on the fence only as nearly as they were computed.
bool Inside(const TGObject& object, TGRect fence)
{
    fence.Outset(kCoincidence);
    if (object.ObjectType() != TGObjectType::arc)
        return fence.Contains(object.Bounds());
    const double middle = object.StartAngle() + object.ArcAngle() / 2 - std::numbers::pi / 2;
    return fence.Contains(GetArcPt(object.UnRtRect(), middle, 0));
}

void DeleteSide(TGPtr<TGDB> db, const TGRect& fence, bool inside)
{
    TGObjectIterator objects(db, false, &TGObject::VisibleUnlockedObjectTest, UnlockedRequestedLayers);
    if (inside)
        objects.Within(fence);
    while (objects.Next()) {
        if (Inside(*objects.Object(), fence) == inside)
            objects.Object()->Select();
    }
    db->InvalSelection();
    db->DeleteUndoSelected();
}

} // namespace

void CutAtFence(TGPtr<TGDB> db, const TGRect& fence, FenceCutMode mode, bool addFence)
{
    const TGGesture step(db);
    const TGPoint corners[] = {fence.TopLeft(), fence.TopRight(), fence.BottomRight(), fence.BottomLeft()};
    for (size_t edge = 0; edge < 4; ++edge) {
        if (const TGLine line(corners[edge], corners[(edge + 1) % 4]); line.p1 != line.p2)
            CutWithLine(db, line);
    }
    db->UnselectAll();
    if (!(fence.Width() > 0 && fence.Height() > 0))
        return;
    if (mode == FenceCutMode::deleteOutside || mode == FenceCutMode::deleteInside)
        DeleteSide(db, fence, mode == FenceCutMode::deleteInside);
    if (addFence)
        SetObject(db, CreateFenceObject(fence));
}

TGObject CreateFenceObject(const TGRect& fence)
{
    TGObject rectangle(TGObjectType::rect);
    rectangle.SetFillPattern(kNonePat());
    rectangle.SetDataRect(fence);
    return rectangle;
}
