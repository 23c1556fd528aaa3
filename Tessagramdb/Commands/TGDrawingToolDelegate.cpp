/*
 * Supplies the defaults for drawing delegates: the tool cursor, constrained points and no settings
 * widgets. A point passes through constrainPointIfRequested(), which asks two virtual methods,
 * shouldConstrainTrackingPoint() and constrainPoint(), so overriding either changes the result.
 */
#include "Tessagramdb/Commands/TGDrawingToolDelegate.h"

#include "BMUtilities/Cursors.h"
#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <QWidget>

void TGDrawingToolDelegate::cursorUpdate()
{
    db()->SetIDCursor(kToolCursor);
}

bool TGDrawingToolDelegate::optionDown()
{
    return BMU::KeyIsDown(BMU::kOptionKey);
}

bool TGDrawingToolDelegate::shouldConstrainTrackingPoint()
{
    return TGDB::ConstrainRequested();
}

TGPoint TGDrawingToolDelegate::constrainPoint(TGPoint point)
{
    // The first point has no predecessor to measure an angle from, and back() needs a list that
    // isn't empty.
    return mTool->pts().empty() || point == gEndOfPath ? point
                                                       : db()->RestrictedPt(mTool->pts().back(), point);
}

TGPoint TGDrawingToolDelegate::constrainPointIfRequested(TGPoint point)
{
    return shouldConstrainTrackingPoint() ? constrainPoint(point) : point;
}

std::unique_ptr<QWidget> TGDrawingToolDelegate::toolSettingsViewController()
{
    return nullptr;
}

std::unique_ptr<QWidget> TGDrawingToolDelegate::toolSettingsPopoverViewController()
{
    return nullptr;
}
