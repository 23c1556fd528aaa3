/*
 * Runs a drawing tool from a SimpleTool description, which supplies the build function, the number
 * of points, the effect of Shift and, optionally, an edit handler and an options view.
 */
#include "Tessagram/Tools/TGSimpleObjectToolDelegate.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/StoreObjects.h"

#include <QWidget>

std::shared_ptr<TGDrawingToolBase> SimpleTool::operator()() const
{
    return std::make_shared<TGDrawingTool>(std::make_shared<TGSimpleObjectToolDelegate>(*this));
}

TGObjectList TGSimpleObjectToolDelegate::createObjects(TGDrawingPhase phase)
{
    if (phase == TGDrawingPhase::beforeEditing)
        showPreEdit();
    if (phase != TGDrawingPhase::tracking && phase != TGDrawingPhase::insertion)
        return {};
    TGObject object = createObject();
    if (!object.NotEmptyObject())
        return {};
    ApplyToolAttributesToObject(object);
    return listOf({object});
}

TGPoint TGSimpleObjectToolDelegate::constrainPoint(TGPoint wanted)
{
    if (mDescription.shift == ShiftKind::angleFromFirst)
        return db()->RestrictedPt(point(0), wanted);
    // Only the last point is squared. With three points, placed() is 1 while the second is
    // entered, and 1 + 1 < 3 leaves that point to the base class.
    if (mDescription.shift == ShiftKind::angle || placed() + 1 < mDescription.points)
        return TGBuiltInToolDelegate::constrainPoint(wanted);
    // With one point placed, the reference direction is horizontal; with more, it is the line from
    // the first point to the second, so the object may be rotated.
    db()->RestrictToSquare(point(0), wanted, placed() == 1 ? TGPoint(1, 0) : point(1) - point(0));
    return wanted;
}

std::shared_ptr<TGToolDelegateEditHandler> TGSimpleObjectToolDelegate::createEditHandler()
{
    return mDescription.editHandler ? mDescription.editHandler(*this)
                                    : TGBuiltInToolDelegate::createEditHandler();
}

std::unique_ptr<QWidget> TGSimpleObjectToolDelegate::toolSettingsViewController()
{
    return mDescription.options ? mDescription.options() : nullptr;
}
