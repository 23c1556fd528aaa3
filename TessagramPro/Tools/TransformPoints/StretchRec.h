#pragma once

#include "Tessagramdb/Dimensions/MeasuredShapes.h"
#include "Tessagramdb/Dimensions/SharedWitnesses.h"
#include "Tessagramdb/Dimensions/StayingEnds.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <array>
#include <vector>

class TGStrokeworks;

/// An object that a transform will change, with the drawing scale of its layer.
struct aStretchObject
{
    TGObjectSpec object;
    double scale;
};

/// Finds the points of a drawing that lie in an area, and takes them through a transformation: what lies
/// wholly inside is transformed whole, what crosses the edge is stretched. A subclass gives the
/// transformation as TransformPt and TransformWholeObj; by itself this only gathers and shows points.
class aStretchRec
{
public:
    /// The area is a rectangle or a polygon.
    aStretchRec(TGPtr<TGDB> db, const TGObject& area, bool selectedOnly);
    virtual ~aStretchRec() = default;

    // The area and its points (StretchGathering.cpp)

    /// A later region overrides the earlier ones.
    void AppendSelectionObj(bool remove, const TGObject& region);
    void DropLastSelectionObj() { mRegions.pop_back(); }
    bool PtInOurObj(TGPoint point) const;
    /// Of a dimension: inside, and not held by what stays.
    bool EndIsIn(const TGPoint& point) const { return PtInOurObj(point) && !mStayingEnds.Hold(point); }
    bool WitnessIsIn(const TGObject& witness) const
    {
        return WitnessGoesAlong(witness, [this](const TGPoint& point) { return EndIsIn(point); });
    }
    /// Judged by the corners, the vertices, and the flattened outline.
    bool BoxInOurObj(const TGRect& box) const;
    bool PolyInOurObj(const TGObject& polygon) const;
    bool RtRectInOurObj(const TGObject& object) const;
    /// Which corners are inside, clockwise from the top left; of a round rectangle those that it lacks.
    std::array<bool, 4> GetNbrInRect(const TGObject& object) const;
    TGRect EnclosingRect() const { return mEnclosingRect; }

    bool StretchSelObjs() const { return mSelectedOnly; }
    /// Gathers them anew.
    bool HasPointsToStretch();
    /// Leaves each point once, and finds their box.
    void PurgePointList();
    const std::vector<TGPoint>& PointList() const { return mPoints; }
    TGRect PointsBox() const { return mPointsBox; }
    TGPoint GetBBoxCtr() const { return mPointsBox.MidPt(); }
    /// A star on each point in view; where they crowd, on some of them.
    void DrawPtList(TGStrokeworks* env) const;

    /// Whether a transformation would reach the object.
    bool ObjectIsIn(const TGObject& object) const;
    /// Lists those objects anew.
    void BuildStretchList();
    const std::vector<aStretchObject>& StretchList() const { return mStretchList; }
    /// How many it would reach if they were not locked.
    size_t LockedObjects() const;
    /// Whether something on the stretch list may be measured by running dimensions.
    bool LeavesRunningNumbers() const;
    /// Whether angles or radii of the stretch list keep numbers that are no longer true.
    bool LosesMeasures() const;
    /// Whether bricks stay because the area holds only some of those that were laid together.
    bool LeavesBricks();
    /// Says what the edge of the area cuts, and what therefore stays; empty when there is nothing.
    QString WhatIsCut();
    /// Names the layers, with why; empty when there are none.
    QString LayersThatStay() const;

    // Changing objects (StretchObjects.cpp)

    /// In place. What is not `final` is only a ghost, and may be rough.
    void StretchObject(TGObject& object, double scale, bool final) const;
    /// Changes the objects of the stretch list in one undo step; false, and no step, when there are none.
    bool PlaceStretch();

protected:
    virtual void TransformPt(TGPoint&) const {}
    virtual void TransformWholeObj(TGObject&) const {}

    // The rules by kind. Each hands what lies wholly inside to TransformWholeObj.

    /// For a dimension with all its ends inside. With `rebuild` set, the object is to be left alone: it is
    /// built anew from its transformed ends.
    virtual void TransformDimLineObj(TGObject& dimension, bool& rebuild) const;
    virtual void TransformPointObj(TGObject& point) const { TransformWholeObj(point); }
    virtual void StretchEntireDimensionGroup(TGObject& group, double scale, bool final) const;
    /// A rectangle of any kind that crosses the edge becomes a polygon.
    virtual void TransformRectAsPoly(TGObject& rect) const;
    virtual void TransformRectObj(TGObject& rect) const;
    virtual void TransformRtRectObj(TGObject& rect) const;
    /// For the kinds that cannot be stretched, and stay unless their whole box is inside.
    virtual void TransformAnyObj(TGObject& object) const;
    virtual void TransformArcObj(TGObject& arc) const;
    virtual void TransformBitmap(TGObject& bitmap, bool /*final*/) const { TransformAnyObj(bitmap); }

    // What such rules are made of.

    void StretchLineObj(TGObject& line, double scale) const;
    void StretchThePoly(TGObject& polygon) const;
    void StretchTheHatch(TGObject& hatch) const;
    /// A node takes its control points along.
    void StretchTheBez(TGObject& path) const;
    /// See OwnPoints.h.
    void StretchByOwnPoints(TGObject& object, std::vector<TGPoint> points) const;
    void StretchByLeadingPart(TGObject& object, TGObject& leading, double scale, bool final) const;
    void StretchMembers(TGObject& group, double scale, bool final) const;
    /// The object becomes a polygon first; a Bezier first.
    void StretchAsPoly(TGObject& object) const;
    void StretchAsBez(TGObject& curve) const;
    /// A quarter that lies along the axes stays one; any other arc keeps its shape.
    void HandleArcStretch(TGObject& arc, TGPoint moving, TGPoint fixed) const;
    TGPoint Transformed(TGPoint point) const;

    /// The object takes the other's kind and shape, and stays what it was to its list and to the tools.
    static void Become(TGObject& object, TGObject other);

private:
    struct Region
    {
        TGObject shape;
        bool includes;
    };

    std::vector<aStretchObject> Candidates(TGObjectTestFunction which, TGRect near) const;
    std::vector<aStretchObject> Candidates(TGObjectTestFunction which) const;
    std::vector<aStretchObject> Candidates();
    void AddWhatIsMeasuredOnThem();
    void CheckObject(const TGObject& object, std::vector<TGPoint>& points) const;
    void CheckDimensionGroup(const TGObject& group, std::vector<TGPoint>& points) const;
    bool StaysAsBrickwork(const TGObject& object) const;
    bool LeavesBricksIn(const TGObject& object) const;

    // StretchDimensions.cpp
    bool IsHeld(const TGObject& dimensionGroup) const;
    void StretchDimensionGroup(TGObject& group, double scale) const;
    MeasuredShapes::Share MeasuredShareIn(const TGObject& dimension) const;
    MeasuredShapes::Outcome FollowShapes(TGObject& dimension, double scale, bool final) const;
    bool LosesMeasure(const TGObject& object, double scale) const;
    void StretchWithShapes(TGObject& dimension, double scale, bool final) const;
    TGObject RebuiltDimLine(const TGObject& old, const TGLine& line, double scale) const;

    TGPtr<TGDB> mDrawing;
    bool mSelectedOnly;
    std::vector<Region> mRegions;
    TGRect mEnclosingRect;
    std::vector<TGPoint> mPoints;
    TGRect mPointsBox;
    std::vector<aStretchObject> mStretchList;
    SharedWitnesses mWitnesses; ///< of what lies at the area
    StayingEnds mStayingEnds;
    MeasuredShapes mShapes; ///< what the dimensions of the stretch list measure
};

/// A group with a dimension line, and the places of both extension lines behind it.
bool IsLinearDimensionGroup(const TGObject& object);
/// A group whose members are stretched one by one.
bool IsLooseGroup(const TGObject& object);
