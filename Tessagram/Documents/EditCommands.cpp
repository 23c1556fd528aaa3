#include "QuorCommon/PolygonClip.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/DuplicateOffsets.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <algorithm>

namespace {

using Document = TGDrawingDocument;

bool CanPaste()
{
    return ClipboardOffers(tgPBReadTypes);
}

void pasteAtMouse()
{
    ResetPalette(false); // makes the tool read the clipboard again if it is already current
    SetCurrentTool(TGPasteSpecialToolRef());
}

/// Repeats the offset of the last drag.
void Duplicate(TGPtr<TGDB> db)
{
    db->DuplicateSelection();
    if (autoOffset.Null())
        SayUntilNextPress(u"The copy covers the original: drag it away"_qs);
}

/// The drawing can't undo a step whose layer is hidden or deleted. Check this first, since the undo manager
/// would remove the step from its list.
void Undo(TGDocument& document)
{
    if (!document.UndoManager()->UndoTitle().isEmpty()) // a step that doesn't belong to the drawing's objects
        return document.UndoManager()->Undo();
    const TGPtr<TGDB> db = document.DB();
    const long step = StepToUndo(*db);
    if (const std::shared_ptr<TGLayer> layer = HiddenLayerOfStep(db, step))
        return SayUntilNextPress(
            u"The last step was on “%1”, which is hidden. To undo it, choose Drawing ▸ Show All Layers"_qs
                .arg(layer->Name()));
    if (StepNeedsGoneLayer(*db, step))
        return SayUntilNextPress(u"The last step can't be undone: its layer was deleted"_qs);
    document.UndoManager()->Undo();
}

bool HasEnds(const TGObject* object)
{
    return object->HasEndPointsTest();
}

bool Encloses(const TGObject* object)
{
    return TakesArea(object) && object->NewObjToPolyProc();
}

/// Selects the objects inside the selected object, instead of that object. They may reach its edge, but must
/// have a corner or their middle inside, unlike a wall along the edge or a pier that fills a niche.
void SelectWithObject(TGPtr<TGDB> db)
{
    constexpr double kTolerance = 0.1;
    TGObjectSpec fence;
    db->FirstSelectedObj(fence);
    const T_contour outline(ObjectToPoly(fence, kTolerance).PolygonRef());
    const auto movedOutward = [&outline](double distance) {
        const T_clip_polygon area = OffsetContour(outline, distance);
        TGPolygonRef region;
        for (const T_contour& part : area.Contours())
            CombinePolys(region, part.ConvertToFPoly());
        return region;
    };
    const TGPolygonRef inside = movedOutward(-kTolerance), withEdge = movedOutward(kTolerance);
    db->UnselectAll();
    TGObjectIterator each(db, false, &TGObject::VisibleObjectTest, RequestedLayers);
    for (each.Within(withEdge.Bounds()); each.Next();) {
        TGObject& object = *each.Object();
        if (each.Spec() != fence && object.CanSelect() && object.IsContainedInPoly(withEdge, true) &&
            (object.IsContainedInPoly(inside, false) || inside.Contains(object.Bounds().MidPt())))
            object.Select();
    }
    ShowNewSelection(db);
}

/// For developers, in no menu: makes several undo steps to test Undo and Redo. Each adds a line.
void ExerciseUndo(TGPtr<TGDB> db)
{
    constexpr int kSteps = 20;
    constexpr double kSpacing = 10;
    TGObjectList list = db->CurrentList();
    TGObject line(TGObjectType::line);
    for (int step = 1; step <= kSteps; ++step) {
        db->SetUndo();
        line.SetLinePts({kSpacing, step * kSpacing}, {kSteps * kSpacing, step * kSpacing});
        list.Resize(list.size() + 1);
        list.SetObject(db, list.size() - 1, line.Copy());
        db->InvalObject(&line);
    }
}

/// After selecting by hand, Tab leads to the numbers of the selection. Moving a selection that lacks the
/// other layers would tear the drawing apart.
template <auto select>
void Select(Document& document)
{
    ResetOffsets();
    OnDrawing<select>(document);
    SayUntilNextPress(
        u"Only objects on the current layer are selected, since Drawing ▸ Edit All Layers is off"_qs,
        !TGUserDefaults::AllLayers() && document.DB()->Layers()->size() > 1);
    document.drawingWindowController()->leadTab(TGDrawingWindowController::TabLeadsTo::selection);
}

const Commands kCommands{
    {cmdUndo, Undo,
     [](TGDocument& d) { return TGDrawingToolBase::toolInSession() || d.UndoManager()->CanUndo(); }},
    {cmdRedo, [](TGDocument& d) { d.UndoManager()->Redo(); }, [](TGDocument& d) { return d.canRedo(); }},
    {cmdExerciseUndo, OnDrawing<ExerciseUndo>},
    {cmdCut, [](TGDocument& d) { d.cut(); }, HasSelection},
    {.number = cmdCopy, .run = [](TGDocument& d) { d.copy(); }, .canRun = HasSelection, .keepsEntry = true},
    {cmdPaste, [](TGDocument& d) { d.paste(); }, CanPaste},
    {cmdPasteAtMouse, [](Document&) { pasteAtMouse(); }, CanPaste},
    {cmdClear, [](TGDocument& d) { d.clear(); }, HasSelection},
    {cmdDuplicate, OnDrawing<Duplicate>, HasSelection},
    {cmdSelectAll, Select<&TGDB::SelectAll>},
    {cmdDeselectAll,
     [](Document& d) {
         ResetOffsets();
         d.DB()->UnselectAll();
     },
     HasSelection},
    {cmdSelectInverse, Select<&TGDB::SelectInverse>},
    {cmdSelectWithObj, Select<SelectWithObject>, OneSelected<Encloses>},
    {cmdSelectAdjoining, Select<&TGDB::SelectAdjoining>, OneSelected<HasEnds>},
    {cmdStepUpList, Send<&Document::stepUpDownCommand, TGCommandType::stepUp>},
    {cmdStepDownList, Send<&Document::stepUpDownCommand, TGCommandType::stepDn>},
};

} // namespace
