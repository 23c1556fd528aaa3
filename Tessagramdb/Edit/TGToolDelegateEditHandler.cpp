/*
 * Forwards calls from the edit bar to the tool that draws, and fills in the layer, area and
 * perimeter fields. Each forwarding function looks the tool up anew through the link, so a
 * delegate may change its tool between calls. Without a tool, the function does nothing or returns
 * a neutral value. Units and layer come from mDB and mList instead, and work without a tool.
 */
#include "Tessagramdb/Edit/TGToolDelegateEditHandler.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Commands/TGDrawingToolDelegate.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Layers/StLayerOfList.h"

// The delegate takes precedence. If it has no tool, the result is null, with no fallback to mTool.
TGTool* TGToolLink::Tool() const
{
    return mDelegate ? mDelegate->tool() : mTool;
}

TGToolDelegateEditHandler::TGToolDelegateEditHandler(const QString& title, TGPtr<TGDB> db, TGToolLink link)
    : EditHandler(db), mLink(link)
{
    SetEditTitle(title);
    ClearFields();
}

// Fields

TGUnitRecord TGToolDelegateEditHandler::Units()
{
    // This named object must live until the units are computed, because EffectiveUnits() depends
    // on the layer in force. It is made even if mDB is null.
    const StLayerOfList layer(mDB, mList);
    return mDB ? mDB->EffectiveUnits() : TGUnitRecord();
}

void TGToolDelegateEditHandler::ClearFields()
{
    for (unsigned long field = 0, count = Labels().size(); field < count; ++field)
        SetFieldLabel(field, {});
}

void TGToolDelegateEditHandler::SetStandardFieldValues(double area, double perimeter)
{
    const TGUnitRecord units = Units();
    // The label is set even if the field has no control; only the text needs one.
    const auto show = [&](unsigned long field, const QString& label, const QString& text, TGUnitType type) {
        KeepFieldLabel(field, EditBarText(label));
        if (TGUnitTextField* control = Field(field))
            control->setStringValue(text, units, type);
    };
    unsigned long index = 0;
    // Without a database there is no layer, and the field says so. Otherwise the layer that
    // matches mList is used, with its index returned through the second argument, and the current
    // layer if none matches.
    const std::shared_ptr<TGLayer> layer = !mDB                                   ? nullptr
                                           : mDB->FindMatchingLayer(mList, index) ? mDB->GetLayer(index)
                                                                                  : mDB->CurrentLayer();
    show(kLayerField, u"Layer:"_qs, layer ? layer->Name() : EditBarText(u"No Layer"_qs), kIntegerUnit);
    // A measure of 0 gets an empty label, which hides it: area 12 and perimeter 0 show only the
    // area.
    show(kAreaField, area != 0 ? u"Area:"_qs : QString(), AreaToString(units, area), kLengthUnit);
    show(kPerimeterField, perimeter != 0 ? u"Perimeter:"_qs : QString(), PerimeterToString(units, perimeter),
         kLengthUnit);
}

// The tool

TGTool* TGToolDelegateEditHandler::Tool() const
{
    TGTool* tool = mLink.Tool();
    if (!tool)
        TGTrace("cpDelegate, ocDelegate, and ocTool are all nullptr");
    return tool;
}

void TGToolDelegateEditHandler::cycleToolLoop()
{
    if (TGTool* tool = Tool())
        tool->cycleToolLoop();
}

void TGToolDelegateEditHandler::enterNewMousePt()
{
    if (TGTool* tool = Tool())
        tool->enterNewMousePt();
}

bool TGToolDelegateEditHandler::returnControlToTool()
{
    TGTool* tool = Tool();
    return tool && tool->returnControlToTool();
}

void TGToolDelegateEditHandler::completeEditing()
{
    if (TGTool* tool = Tool())
        tool->completeEditing();
}

void TGToolDelegateEditHandler::cancelEditing()
{
    if (TGTool* tool = Tool())
        tool->cancelEditing();
}

TGPtr<TGDB> TGToolDelegateEditHandler::db() const
{
    // This is the tool's database, not the mDB that the fields use.
    const TGTool* tool = Tool();
    return tool ? tool->db() : nullptr;
}

std::vector<TGPoint>& TGToolDelegateEditHandler::pts() const
{
    // The function returns a reference, so it needs a vector that outlives the call. The
    // assignment below belongs to the last operand only: it empties this vector on every call
    // without a tool, so that points added by an earlier caller do not remain. The tool's own
    // points are not touched.
    static std::vector<TGPoint> none;
    TGTool* tool = Tool();
    return tool ? tool->pts() : none = {};
}

std::vector<TGPoint>& TGToolDelegateEditHandler::rawPts() const
{
    static std::vector<TGPoint> none;
    TGTool* tool = Tool();
    return tool ? tool->rawPts() : none = {};
}

TGPoint TGToolDelegateEditHandler::trackPt() const
{
    const TGTool* tool = Tool();
    return tool ? tool->trackPt() : TGPoint();
}

bool TGToolDelegateEditHandler::shouldConstrainTrackingPoint() const
{
    TGTool* tool = Tool();
    return tool && tool->shouldConstrainTrackingPoint();
}

bool TGToolDelegateEditHandler::allowsPoint(const TGPoint& point) const
{
    TGTool* tool = Tool();
    // A point is allowed if the constraint leaves it in place. If it would move (3, 1) to (3, 0),
    // the result is false. Without a tool, every point is allowed.
    return !tool || SamePoint(tool->constrainPointIfRequested(point), point);
}

TGPoint TGToolDelegateEditHandler::pointAtIndex(size_t index) const
{
    TGTool* tool = Tool();
    return tool ? tool->pointAtIndex(index) : TGPoint();
}

TGPoint TGToolDelegateEditHandler::rawPointAtIndex(size_t index) const
{
    TGTool* tool = Tool();
    return tool ? tool->rawPointAtIndex(index) : TGPoint();
}

TGDrawingPhase TGToolDelegateEditHandler::phase() const
{
    const TGTool* tool = Tool();
    return tool ? tool->phase() : TGDrawingPhase::tracking;
}

void BreakIfOption()
{
    if (BMU::KeyIsDown(BMU::kOptionKey))
        TGLog("Option key is down");
}
