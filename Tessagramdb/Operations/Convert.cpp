/*
 * Converts objects into other kinds: polygons, lines, Beziers, smooth polygons or the parts they
 * consist of. Each conversion is a function that returns the replacements for an object, or
 * nothing if the object stays. ConvertSelection runs such a function over the selection,
 * ConvertOne over a single object, and both pass the results to ReplaceWithPieces. Pages and
 * hatches take their own way within ConvertToObjects. The functions for the selection can open the
 * undo step themselves, while those for one object open none and leave that to the caller.
 */
#include "Tessagramdb/Operations/Convert.h"

#include "BMUtilities/Alerts.h"
#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Geometry/ToBezier.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Operations/HardenHatches.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"
#include "Tessagramdb/Operations/SymbolToObjects.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/StringTable.h"

#include <functional>

using T = TGObjectType;

namespace {

using Objects = std::vector<TGObject>;

/// Returns the selected objects that replace the object. Empty if it stays.
using Conversion = std::function<Objects(const TGObjectSpec& object)>;

// Takes the object by value, so the original keeps its state.
Objects Selected(TGObject object)
{
    object.Select();
    return {object};
}

Objects AsPolygon(const TGObject& object)
{
    if (!ConvertsToPoly(&object))
        return {};
    const TGObject polygon = ObjectToPoly(object, TGUserDefaults::PolyError());
    return polygon.EmptyObject() ? Objects() : Selected(polygon);
}

// Gives a line for each edge of the outlines, built from the last edge to the first: the points A
// B C D give CD, BC, AB.
Objects AsLines(const TGObject& object)
{
    if (!ConvertsToLines(&object))
        return {};
    const TGPolygonRef whole = ObjectToPoly(object, TGUserDefaults::PolyError()).PolygonRef();
    Pieces lines(object);
    for (const TGPolygonRef& outline : OutlinesWithoutCuts(whole))
        for (int i = outline.LastIndex(); i > 0; --i)
            lines.AddLine(outline.GetPoint(i - 1), outline.GetPoint(i));
    Objects pieces = lines.Take();
    const bool hasEnds = !object.Closed();
    for (TGObject& piece : pieces) {
        // As the edges were added backward, the last piece has the start of the outline and the
        // first piece its end. A closed object gets no arrows, and inner pieces lose theirs.
        piece.SetArrowAtStart(hasEnds && &piece == &pieces.back() && object.ArrowAtStart());
        piece.SetArrowAtEnd(hasEnds && &piece == &pieces.front() && object.ArrowAtEnd());
    }
    return pieces;
}

Objects AsBezier(const TGObject& object)
{
    if (!ConvertsToBezier(&object))
        return {};
    // The branches work on this copy. The last one takes the remaining kinds and may fail, in
    // which case the object stays.
    TGObject curve = object;
    if (object.WhatObjInSet(T::arc, T::rtArc))
        ArcToBezier(curve);
    else if (object.WhatObjInSet(T::oval, T::rOval))
        OvalToBezier(curve);
    else if (object.ObjectType() == T::rrect)
        RRectToBezier(curve);
    else if (object.ObjectType() == T::poly)
        PolygonToBezier(&curve);
    else if (!ObjToBezier(curve))
        return {};
    return Selected(curve);
}

Objects Smoothed(const TGObject& object)
{
    if (!CanSmooth(&object))
        return {};
    TGObject smooth = object;
    // The points stay the same and just the kind changes, so Unsmoothed can restore the polygon.
    // Fitted computes a Bezier instead.
    smooth.SetObjectType(T::smooth);
    return Selected(smooth);
}

Objects Fitted(const TGObject& object)
{
    if (!CanSmooth(&object))
        return {};
    TGObject curve = object;
    Poly2Bez(curve);
    return Selected(curve);
}

Objects Unsmoothed(const TGObject& object)
{
    if (!CanUnsmooth(&object))
        return {};
    TGObject polygon = object;
    polygon.SetObjectType(T::poly);
    if (object.ObjectType() == T::bez) {
        const TGPolygonRef curve = object.PolygonRef();
        TGPolygonRef nodes;
        // A Bezier has three points per node, with the node in the middle. Of 9 points, those at
        // 1, 4 and 7 become the corners, and the control points are dropped.
        for (int node = 1; node < curve.size(); node += 3)
            nodes.Append(curve.GetPoint(node));
        polygon.SetPolygonRef(nodes);
    }
    return Selected(polygon);
}

// Takes apart symbols and paths. Other kinds return nothing and stay, as pages and hatches are
// handled separately.
Objects Flattened(const TGObjectSpec& object)
{
    if (object->ObjectType() == T::user)
        return ObjectsOfSymbol(object);
    return object->ObjectType() == T::kPath ? PlainObjectsOf(object) : Objects();
}

/// These two return whether they converted anything.
bool ConvertOne(const TGPtr<TGDB>& db, const TGObjectSpec& object, const Conversion& convert)
{
    Objects converted = convert(object);
    if (converted.empty())
        return false;
    ReplaceWithPieces(db, object, std::move(converted));
    return true;
}

bool ConvertSelection(const TGPtr<TGDB>& db, const Conversion& convert)
{
    bool changed = false;
    db->InvalSelection();
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, RequestedLayers); layers.Next(list);) {
        // Collected for the whole layer before anything is replaced, because a replacement shifts
        // the places behind it. If the object at 2 became four lines at once, the one at 5 would
        // move to 8 and its place would be wrong.
        std::vector<Replacement> replacements;
        for (TGListIterator selected(list, false, &TGObject::SelectedObjectTest); selected.Next();)
            if (Objects converted = convert(selected.Spec()); !converted.empty())
                replacements.push_back({(unsigned long)selected.Spec().Index(), std::move(converted)});
        changed |= !replacements.empty();
        ReplaceWithPieces(db, list, std::move(replacements));
    }
    ShowNewSelection(db);
    return changed;
}

// To objects

bool IsPage(const TGObject* object)
{
    return object->ObjectType() == T::pdf;
}

/// Whether the object has a hatch to convert. A path passes its hatch on to its parts.
bool HasHatchToHarden(const TGObject* object)
{
    return object->Hatch() && object->BuildPolyProc() &&
           !object->WhatObjInSet(T::line, T::guideLine, T::kPath);
}

// Finishes the search before the caller replaces anything, so the iterator never walks over a list
// that is being changed.
std::vector<TGObjectSpec> SelectedOnes(const TGPtr<TGDB>& db, TGObjectTestFunction test)
{
    std::vector<TGObjectSpec> found;
    for (TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
         selected.Next();)
        if (test(selected.Object()))
            found.push_back(selected.Spec());
    return found;
}

constexpr StringTable Text{"TGConvertToOptionsWindow"};

// Pages and hatches that can't be converted don't change, so that nothing is lost.

void TakePagesApart(const TGPtr<TGDB>& db)
{
    constexpr short kCaution = 2;
    const std::vector<TGObjectSpec> pages = SelectedOnes(db, IsPage);
    if (pages.empty())
        return;
    TGStandardAlert1(kCaution,
                     Text(u"Some fidelity may be lost during the conversion of PDF to Tessagram."_qs), {},
                     Text(u"OK"_qs));
    db->InvalSelection();
    for (const TGObjectSpec& page : pages) {
        const TGObjectList parts;
        FlattenPDF(page, parts);
        // A page that yields no parts stays as it is.
        if (!parts.empty())
            ReplaceWithPieces(db, page, {parts.begin(), parts.end()});
    }
}

void TakeHatchOff(const TGPtr<TGDB>& db, const TGObjectSpec& object)
{
    TGObject lines = HardenHatches(db, &*object);
    // Without points there are no hatch lines to put in its place, so the object keeps its hatch.
    if (lines.HatchPointsSize() == 0)
        return;
    TGObject shape = *object;
    // Works on a copy. The hatch must go, or it would be drawn together with the lines that
    // replace it.
    shape.SetHatch(nullptr);
    lines.Select();
    ReplaceWithPieces(db, object, {shape, lines});
}

} // namespace

// Not for dimensions, which would lose their numbers.

bool ConvertsToPoly(const TGObject* object)
{
    return object->NewObjToPolyProc() && !object->WhatObjInSet(T::line, T::poly, T::dimArc) &&
           !DimensionGrp(*object);
}

bool ConvertsToLines(const TGObject* object)
{
    // Polygons are accepted here, unlike in ConvertsToPoly, since they have edges to separate.
    // Groups are not.
    return object->NewObjToPolyProc() && !object->WhatObjInSet(T::line, T::grp, T::dimArc);
}

bool ConvertsToObjects(const TGObject* object)
{
    return object->WhatObjInSet(T::pdf, T::kPath, T::user) || HasHatchToHarden(object);
}

bool ConvertsToBezier(const TGObject* object)
{
    return object->WhatObjInSet(T::line, T::rect, T::rtRect, T::rrect, T::arc, T::rtArc, T::oval, T::rOval,
                                T::poly, T::smooth, T::kPath);
}

bool CanSmooth(const TGObject* object)
{
    return object->ObjectType() == T::poly;
}

bool CanUnsmooth(const TGObject* object)
{
    return object->WhatObjInSet(T::smooth, T::bez);
}

void ConvertToPolys(TGPtr<TGDB> db, bool withUndo)
{
    if (withUndo)
        db->SetUndo();
    // The conversion must stand on the left of the condition, as it has to run without undo as
    // well. Without undo, a failure is silent.
    if (!ConvertSelection(db, AsPolygon) && withUndo)
        BMU::TGSysBeep();
}

void ConvertToLines(TGPtr<TGDB> db)
{
    db->SetUndo();
    bool hasSeen = false, hasUnseen = false;
    const auto convert = [&](const TGObject& object) {
        Objects lines = AsLines(object);
        // Sorts the converted objects by whether they have a pen pattern. The lines of an object
        // that showed just its fill would be invisible, and the remark below tells the user so. It
        // says "Some lines" if visible ones were made too.
        if (!lines.empty())
            (object.PenPattern() ? hasSeen : hasUnseen) = true;
        return lines;
    };
    if (!ConvertSelection(db, convert))
        BMU::TGSysBeep();
    SayUntilNextPress((hasSeen ? u"Some lines"_qs : u"The lines"_qs) +
                          u" can't be seen, since their pen is None: choose another pen pattern"_qs,
                      hasUnseen);
}

void ConvertToObjects(TGPtr<TGDB> db)
{
    if (!db->UnlockedOrModifyPermissionGranted())
        return;
    // The permission and the question about hatches come before the undo step, so a refusal leaves
    // nothing behind.
    const std::vector<TGObjectSpec> hatched = SelectedOnes(db, HasHatchToHarden);
    if (!hatched.empty() &&
        !Confirm(Text(u"The location of some hatches prevent them from being converted into "
                      "objects.  Would you like to proceed?"_qs)))
        return;
    db->SetSelectUndo();
    // Hatches go first, while the list found above still describes the selection. TakePagesApart
    // and ConvertSelection each search the selection anew.
    for (const TGObjectSpec& object : hatched)
        TakeHatchOff(db, object);
    TakePagesApart(db);
    ConvertSelection(db, Flattened);
}

bool ConvertToBezier(TGPtr<TGDB> db, bool withUndo)
{
    if (withUndo)
        db->SetUndo();
    // Doesn't beep if nothing was converted, but reports it to the caller.
    return ConvertSelection(db, AsBezier);
}

void SmoothSelected(TGPtr<TGDB> db)
{
    db->SetUndo();
    ConvertSelection(db, Smoothed);
}

void UnsmoothSelected(TGPtr<TGDB> db)
{
    db->SetUndo();
    ConvertSelection(db, Unsmoothed);
}

void OptSmoothSelected(TGPtr<TGDB> db)
{
    db->SetUndo();
    ConvertSelection(db, Fitted);
}

void ConvertToPolyOne(TGPtr<TGDB> db, const TGObjectSpec& object, bool& changed)
{
    // Adds to the flag and never clears it, so one flag can serve a whole series of objects. The
    // caller must set it to false at the start.
    changed |= ConvertOne(db, object, AsPolygon);
}

void SmashOne(TGPtr<TGDB> db, const TGObjectSpec& object, bool& changed)
{
    changed |= ConvertOne(db, object, AsLines);
}

void FlattenPath(TGPtr<TGDB> db, const TGObjectSpec& path)
{
    ConvertOne(db, path, Flattened);
}

void ConvertOneToBez(TGPtr<TGDB> db, const TGObjectSpec& object)
{
    // Other kinds, such as rectangles and ovals, are put back as a single unconverted piece,
    // although AsBezier could convert them.
    if (object->WhatObjInSet(T::line, T::smooth, T::arc, T::rtArc, T::poly))
        ConvertOne(db, object, AsBezier);
    else
        ReplaceWithPieces(db, object, {object});
}

void SmoothOne(TGPtr<TGDB> db, const TGObjectSpec& object, bool smooth)
{
    // Without `smooth`, a Bezier is also turned back into a polygon through its nodes. An object
    // of an unsuitable kind stays as it is.
    ConvertOne(db, object, smooth ? Smoothed : Unsmoothed);
}

void OptSmoothOne(TGPtr<TGDB> db, const TGObjectSpec& object, bool smooth)
{
    // Differs from SmoothOne in the forward direction, where the polygon becomes a Bezier; the way
    // back is the same.
    ConvertOne(db, object, smooth ? Fitted : Unsmoothed);
}
