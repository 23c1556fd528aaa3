// The commands that change the shapes of the selected objects, or make new objects from them.

#include "BMUtilities/SystemExtensions.h"
#include "Tessagram/Dialogs/CommandOptions.h"
#include "Tessagram/Dialogs/ObjectsOnPathDialog.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Tools/Freehand/SquiggleObjects.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Dimensions/PlaceArea.h"
#include "Tessagramdb/Geometry/ClosePolygons.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/FitCurves.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/Attach.h"
#include "Tessagramdb/Operations/ChangeSelected.h"
#include "Tessagramdb/Operations/Convert.h"
#include "Tessagramdb/Operations/CutWithLine.h"
#include "Tessagramdb/Operations/Fillet.h"
#include "Tessagramdb/Operations/MakeParallel.h"
#include "Tessagramdb/Operations/ObjectToBitmap.h"
#include "Tessagramdb/Operations/ObjsOnPath.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"
#include "Tessagramdb/Operations/TrimAllLines.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/TextInsert.h"

namespace {

using Document = TGDrawingDocument;
using T = TGObjectType;

/// Changes the one selected object.
template <void (*change)(TGPtr<TGDB>, const TGObjectSpec&)>
void OnTheObject(TGPtr<TGDB> db)
{
    TGObjectSpec object;
    if (!db->FirstSelectedObj(object))
        return;
    // The old look is invalidated and saved for undo before the change, because afterwards the
    // object may cover another area. Only the first selected object is changed, so the commands
    // that use this function require exactly one.
    db->InvalSelection();
    db->SetObjectUndo(object);
    change(db, object);
    object->SetChanged();
    ShowNewSelection(db);
}

/// Changes each selected object that passes the test.
template <bool (*test)(const TGObject*), void (*change)(TGPtr<TGDB>, const TGObjectSpec&)>
void OnEach(TGPtr<TGDB> db)
{
    // The command is enabled as soon as one selected object passes the test, so the others must be
    // filtered out here.
    ChangeSelected(
        db, [](const TGObject* object) { return IsSelected(object) && test(object); },
        [db](const TGObjectSpec& object) { change(db, object); });
}

/// Changes each outline of a region separately. The cuts that connect the outlines must run back exactly the
/// same way, which changing the whole polygon would break.
template <typename Change>
void ChangeOutlines(TGObject& polygon, Change change)
{
    // Without cuts the polygon is a single outline, open or closed, and can be changed directly.
    if (!HasCuts(polygon.PolygonRef()))
        return change(polygon);
    TGPolygonRef region;
    for (const TGPolygonRef& outline : OutlinesWithoutCuts(polygon.PolygonRef())) {
        // The part is a copy, so the change also finds the polygon's other properties. It is
        // marked as closed because Thin and FilletCorners ask for that. The change must leave its
        // result in the part, from where CombinePolys adds it to the region.
        TGObject part = polygon.Copy();
        part.SetPolygonRef(outline);
        part.SetClosed(true);
        change(part);
        CombinePolys(region, part.PolygonRef());
    }
    polygon.SetPolygonRef(region);
    polygon.SetClosed(true);
}

void Thin(TGPtr<TGDB>, const TGObjectSpec& object)
{
    ChangeOutlines(*object, [](TGObject& polygon) {
        // The flag is read first and set again afterwards, so that the new points can't alter
        // whether the polygon counts as closed.
        const bool isClosed = polygon.Closed();
        polygon.SetPolygonRef(ThinPoly(polygon.PolygonRef(), TGUserDefaults::FreehandPolyLine()));
        polygon.SetClosed(isClosed);
    });
}

void DistributePoints(TGPtr<TGDB>, const TGObjectSpec& object)
{
    // This moves the points in place, so there is no flag to restore as in Thin.
    ChangeOutlines(*object, [](TGObject& polygon) { DistributePolyPtsEvenly(polygon.PolygonRef()); });
}

/// Whether an outline has a corner at this point. Its last point repeats the first.
bool TurnsAt(const TGPolygonRef& outline, long corner)
{
    const std::vector<TGPoint> points = outline.Points();
    // In a square with the points 0 to 4, point 4 repeats point 0, so the neighbor before corner 0
    // is point 3. The caller must not ask for the last point, since the next one is read too.
    const TGPoint& before = corner > 0 ? points[corner - 1] : points[points.size() - 2];
    TGPoint crossing;
    // On a straight run both sides lie on one line and have no single crossing, so such a point is
    // not a corner.
    return LineXLine(before, points[corner], points[corner], points[corner + 1], crossing);
}

/// Starts with the last corner, since each fillet moves the points after it.
void FilletCorners(TGPtr<TGDB> db, const TGObjectSpec& object)
{
    const StLayerOfList layer(db, object.List());
    // If the ends meet, the outline is closed first. Otherwise the place where they meet would be
    // treated as two free ends and stay sharp.
    if (object->PolygonRef().KindOfClosed(kCoincidence))
        MakeClosedPoly(object);
    long added = 0;
    // Shared by all outlines. A corner that fails does not stop the others, it only leads to the
    // message at the end.
    bool fits = true;
    ChangeOutlines(*object, [&](TGObject& polygon) {
        // A closed square has 5 points, so the corners 3, 2, 1 and 0 are tried. An open polygon
        // with 5 points stops at 1, since its ends have no corner. The size is made signed before
        // the subtraction: an outline with one point gives -1 and is skipped, instead of wrapping
        // to a huge number.
        for (long corner = long(polygon.PolygonRef().size()) - 2; corner >= (polygon.Closed() ? 0 : 1);
             --corner)
            if (TurnsAt(polygon.PolygonRef(), corner) && !FilletPoly(db, polygon, corner, added))
                fits = false;
    });
    SayUntilNextPress(
        fits
            ? QString()
            : u"The radius does not fit every corner: change it in the Fillet tool, after choosing Fixed"_qs);
}

void CloseOutline(TGPtr<TGDB>, const TGObjectSpec& object)
{
    object->ObjectType() == T::bez ? MakeClosedBez(object) : MakeClosedPoly(object);
}

/// Removes the edge to the last node of a closed outline, which repeats the first.
void OpenOutline(TGPtr<TGDB>, const TGObjectSpec& object)
{
    // A Bezier node has three points with the anchor in the middle, at index 1; a polygon's node
    // is the point itself, at index 0.
    const size_t nodeSize = object->ObjectType() == T::bez ? 3 : 1;
    const size_t anchor = nodeSize / 2;
    std::vector<TGPoint> points = object->PolygonRef().Points();
    // Example: a closed Bezier with 4 nodes has 12 points. Points 1 and 10 are compared, and if
    // they match, 9 points remain. More than two nodes are required, so that at least two are
    // left. If the ends are apart, no node is dropped and just the flag changes.
    if (points.size() > 2 * nodeSize && SamePoint(points[anchor], points[points.size() - nodeSize + anchor]))
        points.resize(points.size() - nodeSize);
    object->SetPolygonRef(TGPolygonRef(points));
    object->SetClosed(false);
}

template <bool closed>
bool IsOutline(const TGObject* object)
{
    // This tests the flag, not whether the ends meet.
    return object->WhatObjInSet(T::poly, T::smooth, T::bez) && object->Closed() == closed;
}

bool HasOnlyLines(Document& document)
{
    const TGSelectionInfo& selection = *document.DB()->GetSelectionInfo();
    return selection.Count() > 1 && selection.Count(T::line) == selection.Count();
}

bool BecomesSquiggle(const TGObject* object)
{
    return ToolMayChange(*object) && CanSquiggle(*object);
}

/// All pieces stay selected, so nothing looks different.
void TrimLines(TGPtr<TGDB> db)
{
    // The pieces outnumber the lines they come from: two lines that cross in their middles become
    // four. If the number has not grown, nothing was cut, and the message is held back.
    const unsigned long before = db->CountSelected();
    TrimAllLines(db);
    SayUntilNextPress(
        u"The lines were cut where they cross. Press Ctrl+Shift+A, then delete what you don't need"_qs,
        db->CountSelected() > before);
}

void PlaceOnPath(TGPtr<TGDB> db)
{
    TGObjectSpec path;
    // The dialog comes before SetUndo, so canceling it leaves no undo step. The options are read
    // from the defaults after it has closed.
    if (!ModalObjsOnPath(PathToolType::onPath) || !db->FirstSelectedObj(path))
        return;
    db->SetUndo();
    const StLayerOfList layer(db, path.List());
    PlaceObjsOnPath(path, path.List(), db, GetObjsOnPathDefaults(PathToolType::onPath));
}

bool HasOutline(const TGObject* object)
{
    return object->BuildPolyProc();
}

/// Whether the object has two ends after conversion. A path with a hole is excluded, since it would become a
/// single curve.
bool IsSelectedAndOpen(const TGObject* object)
{
    // This quick test comes first, since JoinablePath may have to convert the object.
    if (!object->Selected())
        return false;
    const TGObject& curve = JoinablePath(*object);
    if (curve.ObjectType() == T::kPath)
        return !curve.Path().Closed() && Subpaths(curve.Path()).size() == 1;
    // Not being closed is not enough: an object of another kind may have no ends to join.
    return !curve.Closed() && curve.WhatObjInSet(T::line, T::arc, T::rtArc, T::poly, T::smooth, T::bez);
}

void ReplaceWithCurve(const TGPtr<TGDB>& db, const TGObjectSpec& spline)
{
    TGObject curve = JoinablePath(*spline);
    // The copy must be selected, since the conversion that follows works on the selection.
    curve.Select();
    ReplaceWithPieces(db, spline, {curve});
}

/// All other objects stay unchanged and selected.
template <typename Convert>
void ConvertOpenOnes(const TGPtr<TGDB>& db, Convert convert)
{
    // The objects are collected first and changed later. The iterator looks for selected objects,
    // so deselecting or replacing them during the walk would disturb it.
    std::vector<TGObjectSpec> others, splines;
    for (TGObjectIterator each(db, false, &TGObject::SelectedObjectTest, RequestedLayers); each.Next();)
        if (!IsSelectedAndOpen(each.Object()))
            others.push_back(each.Spec());
        else if (IsSplineID(each.Object()))
            splines.push_back(each.Spec());
    // Deselecting keeps these objects out of reach of the conversion. They may be selected again
    // only after it.
    for (const TGObjectSpec& other : others)
        other->Deselect();
    for (const TGObjectSpec& spline : splines)
        ReplaceWithCurve(db, spline);
    convert(db, false);
    for (const TGObjectSpec& other : others)
        other->Select();
}

/// The groups that result from lines and arcs attached without conversion.
std::vector<TGObjectSpec> SelectedAttachGroups(const TGPtr<TGDB>& db)
{
    // The caller gets a finished list and can replace the groups while going through it. Ordinary
    // groups are not included.
    std::vector<TGObjectSpec> groups;
    for (TGObjectIterator each(db, false, &TGObject::SelectedObjectTest, RequestedLayers); each.Next();)
        if (each.Object()->ObjectType() == T::grp && each.Object()->SpecialGroupKind() == TGGroupType::attach)
            groups.push_back(each.Spec());
    return groups;
}

/// Makes the parts available for conversion. Skips the first part, an outline without a pen.
void ReplaceAttachGroupsWithParts(const TGPtr<TGDB>& db)
{
    for (const TGObjectSpec& group : SelectedAttachGroups(db)) {
        // The parts are copied before their group is replaced, and selected so that
        // ConvertOpenOnes finds them.
        std::vector<TGObject> parts;
        for (TGListIterator each(group->GroupList(), false, &TGObject::VisibleObjectTest); each.Next();)
            if (each.Spec().Index() > 0)
                parts.emplace_back(*each.Object()).Select();
        ReplaceWithPieces(db, group, std::move(parts));
    }
}

bool AttachConverts()
{
    return TGUserDefaults::AttachConvOpt() == kAttachAsPolygons ||
           TGUserDefaults::AttachConvOpt() == kAttachAsBeziers;
}

bool HasNoStraightSides(const TGObject* object)
{
    return !HasStraightSides(object);
}

void MakeParallel(Document& document)
{
    // This is asked before the step, while the selection is still the one that the command was
    // given.
    const bool areSomeLeft = AnySelected<HasNoStraightSides>(document);
    InOneStep<MakeSelectionParallel>(document);
    SayUntilNextPress(u"Works on lines, polygons and rectangles. For curves, use the Parallel Offset tool"_qs,
                      areSomeLeft);
}

void AskAndMakeParallel(Document& document)
{
    // If the dialog is canceled, neither a step nor a message results.
    if (ModalParallelPolygon(document.DB()))
        MakeParallel(document);
}

// Each row holds a command, its action, and the test that enables it. Action and test must fit
// together: OnTheObject changes one object and needs OneSelected, while OnEach filters by itself
// and goes with AnySelected and the same test.
const Commands kCommands{
    {cmdConvertToLines, Modify<ConvertToLines>, AnySelected<ConvertsToLines>},
    {cmdConvertToPolygons, Modify<ConvertToPolys, true>, AnySelected<ConvertsToPoly>},
    {cmdPolyToBez, Modify<ConvertToBezier, true>, AnySelected<ConvertsToBezier>},
    {cmdConvertToObjects, InOneStep<ConvertToObjects>, AnySelected<ConvertsToObjects>},
    {cmdPDFToObjects, InOneStep<ConvertToObjects>, OneSelected<IsOfKind<T::pdf>>},
    {cmdConvertOutlines, Modify<ConvertSelectedTextToOutlines>, AnySelected<IsOfKind<T::kAdvText>>},
    {cmdObjectToBitmap, Modify<ObjectToBitmap>, HasSelection},

    {cmdSmooth, Modify<SmoothSelected>, AnySelected<CanSmooth>},
    {cmdUnsmooth, Modify<UnsmoothSelected>, AnySelected<CanUnsmooth>},
    {cmdFitBezToPoly, Modify<OptSmoothSelected>, AnySelected<CanSmooth>},
    {cmdOpenPoly, Modify<OnEach<IsOutline<true>, OpenOutline>>, AnySelected<IsOutline<true>>},
    {cmdClosePoly, Modify<OnEach<IsOutline<false>, CloseOutline>>, AnySelected<IsOutline<false>>},
    {cmdFilletPoly, Modify<OnTheObject<FilletCorners>>, OneSelected<IsOfKind<T::poly>>},
    {cmdThinPoly, Modify<OnTheObject<Thin>>, OneSelected<IsOfKind<T::poly>>},
    {cmdDistribute, Modify<OnTheObject<DistributePoints>>, OneSelected<IsOfKind<T::poly>>},
    {cmdSquiggle, InOneStep<DoSquiggleCmd>, AnySelected<BecomesSquiggle>},

    {cmdAttach, Send<&Document::attach>, [](Document& d) { return d.canAttach(); }},
    {cmdObjOnPath, InOneStep<PlaceOnPath>, OneSelected<HasOutline>},
    {cmdTrimAllLines, Modify<TrimLines>, HasOnlyLines},
    {cmdCutWithLine, InOneStep<static_cast<void (*)(TGPtr<TGDB>)>(CutWithLine)>,
     AnySelected<IsOfKind<T::line, T::dimLine, T::guideLine>>},
    {cmdParallelPolygon, MakeParallel, AnySelected<HasStraightSides>},
    {cmdModalParallelPolygon, AskAndMakeParallel, AnySelected<HasStraightSides>},
    {cmdPlaceArea, InOneStep<CalcSelectedAreas>, AnySelected<GetsAreaText>},
};

} // namespace

bool TGDrawingDocument::canAttach() const
{
    // The second call is reached only if the first finds an object, so the search ends at the
    // second match.
    const auto several = [this](auto test) {
        TGObjectIterator each(DB(), false, test, RequestedLayers);
        return each.Next() && each.Next();
    };
    // A single attach group is enough here, because attach() first replaces it with its parts,
    // which can then be converted and joined.
    if (AttachConverts())
        return several(IsSelectedAndOpen) || !SelectedAttachGroups(DB()).empty();
    // Without conversion the two kinds are counted separately: two lines will do, or two open
    // Beziers, but not one line and one Bezier.
    return several(&TGObject::LinesArcOpenPolyOpenSmooth) || several(&TGObject::OpenBezierTest);
}

bool TGDrawingDocument::attach()
{
    const TGPtr<TGDB> db = DB();
    // The step begins before the groups are replaced and the objects converted, so that these
    // changes and the joining belong together and can be discarded together.
    TGGesture step(db);
    if (!selectionIsUnlockedOrPermissionGrantedToModify())
        return false;
    // This has to precede the conversion, which would otherwise not find the parts of the groups
    // as separate objects.
    if (AttachConverts())
        ReplaceAttachGroupsWithParts(db);
    if (TGUserDefaults::AttachConvOpt() == kAttachAsPolygons)
        ConvertOpenOnes(db, ConvertToPolys);
    else if (TGUserDefaults::AttachConvOpt() == kAttachAsBeziers)
        ConvertOpenOnes(db, ConvertToBezier);
    // Counted after the groups were replaced. Example: a group with 3 lines counts as 1 before and
    // 3 now. If they join into one curve, 1 < 3 shows the success, which a count taken earlier
    // would miss.
    const unsigned long before = db->CountSelected();
    // Groups that were already selected must not be mistaken for a new result.
    const std::size_t groupsBefore = SelectedAttachGroups(db).size();
    AttachSelected(db, false);
    const bool joined = db->CountSelected() < before;
    if (!joined) {
        // If nothing joined, the replaced groups and converted objects must not remain either.
        step.Discard();
        BMU::TGSysBeep();
        const TGSelectionInfo& selection = *db->GetSelectionInfo();
        const bool hasCurves = AnySelected<IsOfKind<T::bez, T::xtnlGrp, T::rtArc>>(*this);
        // A selection of nothing but Beziers is not mixed: they can join each other without
        // conversion, so the advice about the options would not help.
        const bool isMixed = hasCurves && selection.Count(T::bez) < selection.Count();
        // The most specific reason comes first: the options, then different layers, then ends that
        // don't meet.
        SayUntilNextPress(isMixed && !AttachConverts() ? u"To attach curves, change Attach Options first"_qs
                          : selection.LayerCount() > 1
                              ? u"Nothing was attached: no open ends meet on the same layer"_qs
                              : u"Nothing was attached: no open ends meet"_qs);
    } else if (SelectedAttachGroups(db).size() > groupsBefore) {
        // A new attach group means that the objects were joined without becoming a single curve.
        SayUntilNextPress(u"The result is a group. For one curve, change Attach Options and attach again"_qs);
    }
    // This runs in both cases, since discarding the step also affects what is shown as selected.
    ShowNewSelection(db);
    return joined;
}
