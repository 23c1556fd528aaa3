#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Tools/Patterns/LinearPatSpec.h"

#include <functional>

class TGObject;

/// Arranges copies of a seed along a path, and passes each copy to an action. Doesn't store the copies. The
/// seed has its own coordinates: its origin is placed on the path, +h points along the path and +v to its
/// right. Lengths are measured from the path's first point, and angles are plane angles (PlaneAngles.h).
class BaseLinearPattern
{
public:
    explicit BaseLinearPattern(const LinearPatSpec& spec) : mSpec(spec) {}
    virtual ~BaseLinearPattern() = default;

    /// Puts the copies on the other side of the path.
    void SetMirrorIt(bool mirror) { mMirror = mirror; }

    // If the spacing allows it, one copy is placed at the start length. The seed doesn't change.

    void HandleLine(const TGObject& seed, const TGObject& line, double startLength);
    /// For an arc, or a whole oval, which is followed clockwise. Both count as the given circle.
    void HandleArc(const TGObject& seed, const TGObject& path, double startLength, double startAngle,
                   TGPoint centre, double radius);
    void HandlePoly(const TGObject& seed, const TGObject& polygon, double startLength);

    // Return the start length for a click near the path.

    double GetLineStartLength(const TGObject& line, TGPoint click) const;
    double GetArcStartLength(const TGObject& path, TGPoint centre, double radius, TGPoint click,
                             double& startAngle) const;
    double GetPolyStartLength(const TGPtr<TGDB>& db, const TGObject& polygon, TGPoint click) const;

protected:
    // Called for each copy on a line or polygon, on an arc, or in a ribbon. Copies in a ribbon that can't
    // bend are passed to the first two.
    virtual void LengthAction(double length, const TGObject& copy) const = 0;
    virtual void AngleAction(double angle, const TGObject& copy) const = 0;
    virtual void RibbonAction(const TGObject& copy) const = 0;

    virtual void FindPolyLength();

    // The number of copies, and the distance between them: PatternSpacing.cpp

    void GetOurSpacing(const TGRect& seedBounds);
    // Return whether they have changed the count. The copies must then be distributed.
    bool FudgeIt();
    bool FudgeSpacing();
    void SetDistrSpacing();
    void SetOneObjectSpacing();
    void CalcNbrHits();
    void CalcFxdNbrHits();
    void SetMinimumHits();
    void ConstrainStartL();
    void StepStartLDown();

    // Whole copies

    void LinearPatOnLine(const TGObject& seed, TGPoint from, TGPoint to) const;
    void LinearPatOnArc(const TGObject& seed) const;
    void LinearPatOnPoly(const TGObject& seed) const;

    void CalcLinearPatDXDY(TGPoint from, TGPoint to, TGPoint& first, double& angle, TGPoint& step) const;
    void GetArcPatAngles(double& first, double& step) const;
    /// Finds a point on the polygon, and the direction there. Lengths wrap around a closed polygon. An open
    /// one is extended along its first and last leg.
    void LengthToPoints(double length, double& angle, TGPoint& point) const;
    void CalcOurPoint(int leg, double length, double& angle, TGPoint& point) const;
    /// With `clamp`, the bottom of the bounds stays above the path.
    void GetJiggleDelta(const TGRect& bounds, bool clamp, TGPoint& delta) const;
    void RotateAboutZero(double angle, TGObject& copy) const;

    // Stretched and bent copies: PatternRibbons.cpp. The members of a group are handled one by one.

    void RibbonOnLine(const TGObject& seed, TGPoint from, TGPoint to) const;
    void RibbonOnArc(const TGObject& seed) const;
    void RibbonOnPoly(const TGObject& seed) const;

    // Map a point from the seed's coordinates onto the path, for the copy at this position and random offset.
    void CalcArcRibbonPt(TGPoint& point, double angle, double dh, double dv) const;
    void CalcPolyRibbonPt(TGPoint& point, double length, double dh, double dv) const;
    /// The control points rotate with their node, but don't bend.
    void CalcBezRibbonPt(TGPoint& in, TGPoint& node, TGPoint& out, double length, double dh, double dv) const;

    // Stretch, and also mirror if the pattern is mirrored.
    void StretchRibbonObj(TGObject& object) const;
    void StretchPt(TGPoint& point) const;
    /// Adds control points to straight segments, so that they can bend, if the pattern has curved lines.
    void BezToBendBez(TGObject& path) const;

    // For bending a bitmap column by column: RibbonBitmaps.cpp

    void CalcPolyBitsDestRect(const TGRect& source, double length, double dh, double dv, TGRect& dest,
                              TGPolygonRef& top, TGPolygonRef& bottom, TGPolygonRef& outline) const;
    void CalcArcBitsDestRect(const TGRect& source, double angle, double dh, double dv, TGRect& dest,
                             TGPolygonRef& top, TGPolygonRef& bottom, TGPolygonRef& outline) const;
    /// Finds the source point for a pixel in a bent column. `onTop` is its position on the column's top edge.
    void GetArcBitsPixel(TGPoint pixel, TGPoint topLeft, TGPoint topRight, TGPoint bottomLeft, TGPoint onTop,
                         const TGRect& source, long column, double& x, double& y) const;

    LinearPatSpec mSpec;
    bool mMirror = false;

    // The path
    double mLength = 0;
    bool mClosed = false;
    TGPoint mCentre;
    double mRadius = 0;
    double mStartAngle = 0;
    double mDegreesPerLength = 0; ///< positive if counterclockwise
    TGPolygonRef mPolygon;
    std::vector<double> mLegEnds; ///< the length at the end of each leg

    // The seed: its width, and how far it extends behind and ahead of its origin
    double mWidth = 0;
    double mBehind = 0;
    double mAhead = 0;

    // The spacing
    short mCount = 0;
    double mStart = 0;
    double mStep = 0;
    double mStretch = 0;

private:
    void SpaceEndToEnd();
    void SpaceFixed();
    void Distribute();
    void KeepStep();
    double DistributedStep(int count) const;
    void Fudge(int fewer, int more);

    /// The direction of the path at this angle.
    double DirectionOnArc(double angle) const { return angle + (mDegreesPerLength > 0 ? 90 : -90); }
    TGObject Mirrored(const TGObject& seed) const;
    /// Returns a rotated, moved and randomly offset copy.
    TGObject CopyAt(const TGObject& seed, TGPoint place, double angle) const;

    using Bend = std::function<void(TGObject& copy, int index, TGPoint jiggle)>;
    void RibbonObjOnLine(const TGObject& part, TGPoint first, double angle, TGPoint step) const;
    void RibbonObjOnArc(const TGObject& part) const;
    void RibbonObjOnPoly(const TGObject& part) const;
    void StretchAndPatOnArc(const TGObject& part) const;
    void StretchAndPatOnPoly(const TGObject& part) const;
    bool LeftOutOfCurves(const TGObject& part) const;
    bool CanBend(const TGObject& part) const;
    TGObject BendableForm(const TGObject& part) const;
    TGObject RigidForm(const TGObject& part, double& middle) const;
    void BendCopies(const TGObject& part, const Bend& bend) const;
};
