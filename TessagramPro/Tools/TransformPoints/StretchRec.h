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

/// An object that a transformation will change, with the drawing scale of its layer.
struct aStretchObject
{
    TGObjectSpec object;
    double scale;
};

/// Finds the points of a drawing in an area, and transforms them. Objects completely inside are transformed
/// as a whole, objects that cross the edge are stretched. Subclasses define the transformation in TransformPt
/// and TransformWholeObj. This class itself only gathers and shows points.
class aStretchRec
{
public:
    /// The area is a rectangle or a polygon.
    aStretchRec(TGPtr<TGDB> db, const TGObject& area, bool selectedOnly);
    virtual ~aStretchRec() = default;

    // The area and its points (StretchGathering.cpp)

    /// Later regions override earlier ones.
    void AppendSelectionObj(bool remove, const TGObject& region);
    void DropLastSelectionObj() { mRegions.pop_back(); }
    bool PtInOurObj(TGPoint point) const;
    /// Whether the end of a dimension is inside, and not held by objects that stay.
    bool EndIsIn(const TGPoint& point) const { return PtInOurObj(point) && !mStayingEnds.Hold(point); }
    bool WitnessIsIn(const TGObject& witness) const
    {
        return WitnessGoesAlong(witness, [this](const TGPoint& point) { return EndIsIn(point); });
    }
    /// Test the corners, the vertices, and the flattened outline.
    bool BoxInOurObj(const TGRect& box) const;
    bool PolyInOurObj(const TGObject& polygon) const;
    bool RtRectInOurObj(const TGObject& object) const;
    /// Returns which corners are inside, clockwise from the top left. For a rounded rectangle, these are the
    /// corners before rounding.
    std::array<bool, 4> GetNbrInRect(const TGObject& object) const;
    TGRect EnclosingRect() const { return mEnclosingRect; }

    bool StretchSelObjs() const { return mSelectedOnly; }
    /// Gathers the points again. Returns false if there are none.
    bool HasPointsToStretch();
    /// Removes repeated points, and finds their bounds.
    void PurgePointList();
    const std::vector<TGPoint>& PointList() const { return mPoints; }
    TGRect PointsBox() const { return mPointsBox; }
    TGPoint GetBBoxCtr() const { return mPointsBox.MidPt(); }
    /// Draws a star on each visible point, or only on some if there are very many.
    void DrawPtList(TGStrokeworks* env) const;

    /// Whether a transformation would change the object.
    bool ObjectIsIn(const TGObject& object) const;
    /// Updates the list of these objects.
    void BuildStretchList();
    const std::vector<aStretchObject>& StretchList() const { return mStretchList; }
    /// Returns how many objects don't change only because they are locked.
    size_t LockedObjects() const;
    /// Whether running dimensions may measure an object on the stretch list.
    bool LeavesRunningNumbers() const;
    /// Whether angle or radius dimensions on the stretch list would keep numbers that become wrong.
    bool LosesMeasures() const;
    /// Whether bricks don't change because the area contains only part of their brickwork.
    bool LeavesBricks();
    /// Returns a text about objects that the area cuts, and that therefore don't change, or an empty string.
    QString WhatIsCut();
    /// Returns a text that names the layers that don't change, and says why, or an empty string.
    QString LayersThatStay() const;

    // Changing objects (StretchObjects.cpp)

    /// Changes the object itself. Without `final`, it is only a ghost, which may be approximate.
    void StretchObject(TGObject& object, double scale, bool final) const;
    /// Changes the objects on the stretch list in one undo step. Returns false, and opens none, if the list
    /// is empty.
    bool PlaceStretch();

protected:
    virtual void TransformPt(TGPoint&) const {}
    virtual void TransformWholeObj(TGObject&) const {}

    // The rules for each kind of object. They pass objects that are completely inside to TransformWholeObj.

    /// For a dimension with all its ends inside. If this sets `rebuild`, it must not change the object, which
    /// is then rebuilt from its transformed ends.
    virtual void TransformDimLineObj(TGObject& dimension, bool& rebuild) const;
    virtual void TransformPointObj(TGObject& point) const { TransformWholeObj(point); }
    virtual void StretchEntireDimensionGroup(TGObject& group, double scale, bool final) const;
    /// Converts a rectangle of any kind that crosses the edge to a polygon.
    virtual void TransformRectAsPoly(TGObject& rect) const;
    virtual void TransformRectObj(TGObject& rect) const;
    virtual void TransformRtRectObj(TGObject& rect) const;
    /// For kinds that can't be stretched. They only change if their bounds are completely inside.
    virtual void TransformAnyObj(TGObject& object) const;
    virtual void TransformArcObj(TGObject& arc) const;
    virtual void TransformBitmap(TGObject& bitmap, bool /*final*/) const { TransformAnyObj(bitmap); }

    // Helpers for these rules.

    void StretchLineObj(TGObject& line, double scale) const;
    void StretchThePoly(TGObject& polygon) const;
    void StretchTheHatch(TGObject& hatch) const;
    /// Control points move with their node.
    void StretchTheBez(TGObject& path) const;
    /// See OwnPoints.h.
    void StretchByOwnPoints(TGObject& object, std::vector<TGPoint> points) const;
    void StretchByLeadingPart(TGObject& object, TGObject& leading, double scale, bool final) const;
    void StretchMembers(TGObject& group, double scale, bool final) const;
    /// Convert the object to a polygon, or to a Bezier, before stretching it.
    void StretchAsPoly(TGObject& object) const;
    void StretchAsBez(TGObject& curve) const;
    /// A quarter arc that is aligned with the axes stays one. Other arcs keep their shape.
    void HandleArcStretch(TGObject& arc, TGPoint moving, TGPoint fixed) const;
    TGPoint Transformed(TGPoint point) const;

    /// Gives the object the kind and the shape of the other one. It keeps its identity in the list, and the
    /// data that tools have stored.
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
    SharedWitnesses mWitnesses; ///< the extension lines of dimensions at the area
    StayingEnds mStayingEnds;
    MeasuredShapes mShapes; ///< the shapes that dimensions on the stretch list measure
};

/// Whether the object is a group of a dimension line and both extension lines, which may be empty.
bool IsLinearDimensionGroup(const TGObject& object);
/// Whether the object is a group whose members are stretched one by one.
bool IsLooseGroup(const TGObject& object);
