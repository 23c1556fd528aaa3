// Combines the areas of two clicked shapes: the second without the first, both together, or their
// intersection.

#include "BMUtilities/Cursors.h"
#include "Tessagram/Tools/Construct/PickingToolDelegate.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Edit/SimpleEditHandlers.h"
#include "Tessagramdb/Geometry/ClipCombine.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

#include <algorithm>

namespace {

using T = TGObjectType;

/// Whether the operation would have no effect. For a union, a common border is enough.
bool LieApart(TPolyOp operation, const TGObject& a, const TGObject& b)
{
    // The bounds are a cheap first test that avoids computing areas for shapes that are far from
    // each other.
    if (!MayMeet(a.Bounds(), b.Bounds()))
        return true;
    if (CombineAreas(TPolyOp::Intersection, a, b).NumContours() > 0)
        return false;
    // Without a common area, only a union can still have an effect. Two squares that share an edge
    // merge into one outer contour, so they don't lie apart; two separate shapes leave two outer
    // contours, so they do. Holes are not counted.
    const T_clip_polygon both = CombineAreas(TPolyOp::Union, a, b);
    return operation != TPolyOp::Union || std::ranges::count(both.Contours(), false, &T_contour::isHole) > 1;
}

/// Empty if the shapes don't overlap, or one of them has no outline.
std::vector<TGObject> Combined(TPolyOp operation, const TGObject& a, const TGObject& b)
{
    const TGObject outlineA = ObjectToPoly(a, kOutlineTolerance);
    const TGObject outlineB = ObjectToPoly(b, kOutlineTolerance);
    std::vector<TGObject> results;
    // The conversion may give something other than a polygon, so both types are checked before the
    // areas are used. For a difference, b is taken away from a, so the order of the arguments
    // matters.
    if (outlineA.ObjectType() == T::poly && outlineB.ObjectType() == T::poly &&
        !LieApart(operation, outlineA, outlineB))
        PerformPolyObjectSetOperation(operation, outlineA, outlineB, results);
    return results;
}

bool HasHole(const T_clip_polygon& area)
{
    return std::ranges::any_of(area.Contours(), &T_contour::isHole);
}

/// Shapes have no holes, so a shape inside another one can't be cut out of it, unless it reaches the edge.
bool WouldCutHole(const TGObject& cutter, const TGObject& shape)
{
    // A cutter whose bounds stick out can't lie wholly inside the shape, which saves the
    // conversion to polygons.
    if (!shape.Bounds().Contains(cutter.Bounds()))
        return false;
    const TGObject outline = ObjectToPoly(shape, kOutlineTolerance);
    const TGObject within = ObjectToPoly(cutter, kOutlineTolerance);
    if (outline.ObjectType() != T::poly || within.ObjectType() != T::poly ||
        !outline.PolygonRef().Contains(within.PolygonRef(), true))
        return false;
    // Being inside is not enough, so the actual difference decides. A small square in the middle
    // of a large one leaves a hole; the same square placed against the edge only leaves a notch.
    return HasHole(CombineAreas(TPolyOp::Difference, outline, within));
}

class TGClipCombineToolDelegate : public PickingToolDelegate
{
public:
    void firstPointEntered() override { mFirst = pickShape(0); }
    bool isDone() override { return placed() >= 2; }
    void cursorUpdate() override { db()->SetIDCursor(kTargetCursor); }

    std::shared_ptr<TGToolDelegateEditHandler> createEditHandler() override
    {
        return std::make_shared<TGNullEditHandler>(EditBarText(u"Edit"_qs), db(), this);
    }

private:
    TGObjectSpec pickShape(size_t index) const
    {
        // sayWhyNot() picks among all kinds instead, so it can still name a reason for the ones
        // excluded here.
        return pick(index, AllKindsBut({T::line, T::dimLine, T::grp, T::user})).object;
    }

    void show(const TGObjectSpec& shape) const
    {
        if (shape)
            tool()->addConstructionObject(shape);
    }

    TPolyOp operation() const
    {
        // One delegate serves three tools and tells them apart only by the tool ID. Any ID other
        // than these two means a difference.
        if (tool()->toolID() == combineToolID)
            return TPolyOp::Union;
        return tool()->toolID() == intersectToolID ? TPolyOp::Intersection : TPolyOp::Difference;
    }

    /// Explains why the clicked object can't be used, whatever its kind.
    void sayWhyNot(size_t index) const
    {
        const TGObjectSpec object = pick(index, discrimAllOn).object;
        if (!object)
            return;
        // The kind is tested before the conversion, so lines and dimension lines are refused
        // without computing an outline.
        const bool isShape = !object->WhatObjInSet(T::line, T::dimLine) &&
                             ObjectToPoly(*object, kOutlineTolerance).ObjectType() == T::poly;
        if (!isShape)
            SayWhyNotTaken(db(), object, object->WhatObjInSet(T::grp, T::xtnlGrp) ? QString() : kTakesShapes);
    }

    bool wouldCutHole(const TGObjectSpec& second) const
    {
        // mFirst is dereferenced without a test, so callers must have checked it. Tracking and
        // insertion both give up earlier if it is invalid.
        return operation() == TPolyOp::Difference && second && second != mFirst &&
               WouldCutHole(*mFirst, *second);
    }

    TGObjectList createObjectsForPreEdit() override
    {
        show(pickShape(0));
        return {};
    }

    TGObjectList createObjectsForTracking() override
    {
        if (!mFirst) {
            sayWhyNot(0);
            return giveUp();
        }
        const TGObjectSpec second = pickShape(1);
        // Runs at every tracking step, so the empty string replaces the warning as soon as the
        // pointer is over a shape that can be cut.
        SayInStrip(wouldCutHole(second) ? kCutsNoHole : QString());
        show(mFirst);
        show(second);
        showLine(point(0), point(1));
        return {};
    }

    /// The shapes that the result replaces.
    std::vector<TGObjectSpec> sources() const override
    {
        // In a difference, the first shape is only the cutter and stays in the drawing. The list
        // relies on mSecond, which the insertion sets before it uses the sources.
        return operation() == TPolyOp::Difference ? std::vector{mSecond} : std::vector{mFirst, mSecond};
    }

    TGObjectList createObjectsForInsertion() override
    {
        mSecond = pickShape(1);
        if (!mFirst || !mSecond || mSecond == mFirst) {
            sayWhyNot(1);
            return giveUp();
        }
        if (wouldCutHole(mSecond)) {
            SayUntilNextPress(kCutsNoHole);
            return giveUpWithBeep();
        }
        const bool clips = operation() == TPolyOp::Difference;
        // Clipping swaps the shapes, because the first one clicked is subtracted from the second.
        // For the other operations the order of the clicks is kept.
        std::vector<TGObject> results =
            clips ? Combined(operation(), mSecond, mFirst) : Combined(operation(), mFirst, mSecond);
        if (results.empty()) {
            // An empty difference has two causes. If the shapes do overlap, the first one covers
            // the second completely and nothing is left; otherwise they never met.
            const bool isCovered = clips && !LieApart(operation(), *mFirst, *mSecond);
            SayUntilNextPress(isCovered ? kLeavesNothing : u"The shapes do not overlap"_qs);
            sayWhyNot(0);
            sayWhyNot(1);
            return giveUpWithBeep();
        }
        // Asked only now that there is a result, so a failed operation neither bothers the user
        // nor unlocks anything.
        if (!mayChange(sources()))
            return giveUp();
        // A union that yields more than one result may contain an enclosed space. The areas are
        // combined again only in this case, to see whether there really is a hole.
        const bool mayEncloseCourt = operation() == TPolyOp::Union && results.size() > 1;
        if (mayEncloseCourt && HasHole(CombineAreas(operation(), *mFirst, *mSecond)))
            SayUntilNextPress(u"The space between the shapes is filled: a shape can't have a hole"_qs);
        for (TGObject& result : results) {
            // A polygon of only two points has no area and is stored as a line instead.
            if (result.PolygonRef().size() == 2)
                PolyToLine(&result);
            result.Select();
        }
        return replaceSources(std::move(results));
    }

    /// The result replaces the shape at its position in the stacking order. On another layer, it is placed in
    /// front.
    TGObjectList replaceSources(std::vector<TGObject> results)
    {
        // The place has to be determined while all sources still exist. If the first shape is on
        // another layer and the second on the current one, the second is the place and the first
        // is deleted in the loop.
        const TGObjectSpec place = madeOf();
        for (const TGObjectSpec& shape : sources()) {
            if (shape == place)
                continue;
            db()->InvalObject(shape);
            shape->VirtualDelete(db());
        }
        TGObjectList elsewhere;
        // If the results belong on another list than the replaced shape, they are moved out and an
        // empty vector remains. ReplaceWithPieces() then puts nothing in the place of the shape,
        // and the caller stores the returned list.
        if (!(ListForResult(db(), db()->CurrentList(), place) == place.List()))
            elsewhere = TGObjectList(db(), std::exchange(results, {}));
        ReplaceWithPieces(db(), place, std::move(results));
        return elsewhere;
    }

    TGObjectSpec mFirst, mSecond;
};

using TGClipCombineTool = TGToolWith<TGClipCombineToolDelegate>;

const BuiltInTool kTools[] = {
    {clipToolID, kNoAttributes, TGClipCombineTool::tool},
    {combineToolID, kNoAttributes, TGClipCombineTool::tool},
    {intersectToolID, kNoAttributes, TGClipCombineTool::tool},
};

} // namespace
