#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGLog.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Tools/ActiveTool.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/DuplicateOffsets.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/DB/TGRedraw.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Edit/EditHandler.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/TouchTests.h"

#include <algorithm>

// The key commands and menu commands that a drawing carries out.

using Type = TGCommandType;

namespace {

/// Up, down, left, right: the order of the command types.
constexpr TGPoint kDirections[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}};

/// An index in kDirections; size_t(-1) if the type is none of the four.
size_t DirectionOf(Type type, Type up)
{
    const int direction = int(type) - int(up);
    return direction >= 0 && direction < 4 ? size_t(direction) : size_t(-1);
}

/// The tool that edits the nodes of such an object; null if there is none.
TGPickboardItemRef ReshapingTool(const TGObject& object)
{
    if (object.ObjectType() == TGObjectType::bez)
        return TGPickboard::GetToolByToolID(bezierToolID);
    if (object.WhatObjInSet(TGObjectType::poly, TGObjectType::smooth))
        return TGPickboard::GetToolByToolID(polygonToolID);
    return ToolThatReshapes(object);
}

/// Circles and arcs have their own handles for reshaping, and need no tool.
bool HasReshapeHandles(TGObject& object)
{
    const TGObject& shape = BaseOf(object);
    const TGObjectType kind = shape.ObjectType();
    return kind == TGObjectType::arc || (kind == TGObjectType::oval && IsTrueCircle(shape.Bounds())) ||
           (kind == TGObjectType::rtArc && LinkedBase(object));
}

/// Compares only the first of the selected objects, which have just been pasted, with the others on its
/// layer. Returns the number of those that it covers.
int CountCovered(TGPtr<TGDB> db)
{
    TGObjectSpec copy;
    if (!db->FirstSelectedObj(copy))
        return 0;
    int covered = 0;
    const TGRect place = copy->Bounds();
    TGListIterator others(copy.List(), false, &TGObject::VisibleObjectTest);
    for (others.Within(place); others.Next();) {
        const TGObject& other = *others.Object();
        covered += !other.Selected() && other.ObjectType() == copy->ObjectType() &&
                   SamePoint(other.Bounds().TopLeft(), place.TopLeft()) &&
                   SamePoint(other.Bounds().BottomRight(), place.BottomRight());
    }
    return covered;
}

} // namespace

bool TGDrawingDocument::selectionIsUnlockedOrPermissionGrantedToModify()
{
    return DB()->UnlockedOrModifyPermissionGranted();
}

void TGDrawingDocument::scrollCommand(Type type)
{
    const TGRect visible = visibleRect();
    TGPoint step;
    if (const size_t line = DirectionOf(type, Type::scrollUp); line < 4)
        step = kDirections[line] * (TGUserDefaults::ScrollAmt() / DB()->Zoom());
    else if (const size_t page = DirectionOf(type, Type::pageUp); page < 4)
        step = TGPoint(kDirections[page].h * visible.Width(), kDirections[page].v * visible.Height()) *
               TGUserDefaults::PgScrollPercent();
    else
        return BMU::TGSysBeep();
    showView(TGPoint(visible.left, visible.top) + step, DB()->Zoom());
}

void TGDrawingDocument::nudgeCommand(Type type)
{
    const StLayerOfList layer(DB(), ListOfSelection(DB()));
    const std::optional<TGPoint> distance = NudgeOf(DB(), type);
    if (!distance)
        return BMU::TGSysBeep();
    if (!hasSelection() || !selectionIsUnlockedOrPermissionGrantedToModify())
        return;
    MoveSelection(DB(), *distance);
}

/// Shows the object that it selects, since the next key may delete it.
void TGDrawingDocument::stepUpDownCommand(Type type)
{
    DB()->SelectNext(type == Type::stepUp);
    TGObjectSpec next;
    const TGRect bounds = DB()->SelectedBounds(), visible = visibleRect();
    if (!DB()->FirstSelectedObj(next) || visible.Contains(bounds) || ObjTouchesRect(next, visible, false))
        return;
    const bool fits = bounds.Width() < visible.Width() && bounds.Height() < visible.Height();
    fits ? zoomToFitRect({bounds.MidPt(), bounds.MidPt()}) : zoomToFitWithMargin(bounds);
}

void TGDrawingDocument::layerUpDownCommand(Type type)
{
    const unsigned long current = DB()->CurrentLayerIndex();
    if (type == Type::layerUp && current + 1 < DB()->LayerCount())
        DB()->ChangeCurrentLayer(current + 1);
    else if (type == Type::layerDn && current > 0)
        DB()->ChangeCurrentLayer(current - 1);
    else
        BMU::TGSysBeep();
}

void TGDrawingDocument::showHideAllLayersCommand(Type type)
{
    DB()->ShowHideAllLayers(type == Type::showAll);
}

void TGDrawingDocument::zoomNowCommand(Type type)
{
    if (type == Type::zoomInNow)
        zoomIn();
    else if (type == Type::zoomOutNow)
        zoomOut();
    else if (type == Type::previousViewNow)
        previousView();
}

void TGDrawingDocument::toggleRulers()
{
    DB()->SetRulerOn(!DB()->RulerOn());
}

void TGDrawingDocument::toggleGuidelines()
{
    DB()->SetGuidelinesVisible(!DB()->GuidelinesVisible());
}

void TGDrawingDocument::WYSIWYGCommand()
{
    DB()->SetWYSIWYG(!DB()->WYSIWYG());
    forceRedraw();
}

bool TGDrawingDocument::hasSelection() const
{
    TGObjectSpec first; // doesn't count the selection, since every toolbar button calls this
    return DB()->FirstSelectedObj(first);
}

bool TGDrawingDocument::canRedo() const
{
    // A new layer discards the redo steps of the drawing's objects, but not those with a title, which belong
    // to others.
    return TGDocument::canRedo() && (DB()->RedoAvailable() || !DB()->UndoManager()->RedoTitle().isEmpty());
}

void TGDrawingDocument::cut()
{
    const TGGesture step(DB());
    if (!selectionIsUnlockedOrPermissionGrantedToModify())
        return;
    DB()->CutCommand(TGClipboard());
}

void TGDrawingDocument::copy()
{
    DB()->CopyCommand(TGClipboard());
}

void TGDrawingDocument::paste()
{
    SayUntilNextPress({}); // what was said about the last paste
    DB()->PasteCommand(TGClipboard());
    if (!hasSelection())
        return;
    static bool isSaid = false; // users who know it paste in place, but never two copies
    QString remark;
    if ((DB()->SelectedBounds() & visibleRect()).Null())
        remark =
            u"The copy is out of view. To place it with a click, undo, and choose Edit ▸ Paste at Pointer"_qs;
    else if (CountCovered(DB()) > int(isSaid)) {
        remark = u"The copy covers the original"_qs;
        isSaid = true;
    }
    SayEachUntilNextPress({RemarkOfLastPress(), remark});
}

void TGDrawingDocument::clear()
{
    const TGGesture step(DB());
    if (!selectionIsUnlockedOrPermissionGrantedToModify())
        return;
    ResetOffsets();
    SelectOtherHalves(DB());
    DB()->SetUndo();
    DB()->InvalSelection();
    DB()->DeleteUndoSelected();
    DB()->InvalSelectionInfo();
    FindAndSetEditObj(DB());
}

bool TGDrawingDocument::canReshape() const
{
    TGObjectSpec object;
    return DB()->CountSelected() == 1 && DB()->FirstSelectedObj(object) &&
           (HasReshapeHandles(object) || ReshapingTool(BaseOf(object)));
}

void TGDrawingDocument::reshape()
{
    TGDrawingToolBase::cancelToolInSession();
    TGGesture unlocking(DB()); // the only change: the rest shows handles, or starts a tool
    TGObjectSpec object;
    if (!canReshape() || !selectionIsUnlockedOrPermissionGrantedToModify() || !DB()->FirstSelectedObj(object))
        return;
    unlocking.Keep();
    if (HasReshapeHandles(object)) {
        ResetPalette(true);
        object->SetReshaping(true);
        DB()->InvalObject(object);
        return;
    }
    const auto item = ReshapingTool(BaseOf(object));
    const auto tool = DrawingToolOf(item);
    if (!tool || !mWindowController)
        return;
    SetCurrentTool(item);
    tool->setDb(DB());
    tool->setCanvas(mWindowController->drawingCanvas());
    tool->returnControlToTool();
    tool->beginEditingSessionWithObject(object);
}
