#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Tools/Patterns/LinearPatSpec.h"

#include <functional>

class TGObject;

/// Lays copies of a seed along a path and hands each to an action; it keeps none. The seed has a frame of its
/// own: the origin is put on the path, +h runs along it and +v to the right of it. Lengths count from the
/// path's first point, and angles are plane angles (PlaneAngles.h).
class BaseLinearPattern
{
public:
    explicit BaseLinearPattern(const LinearPatSpec& spec) : mSpec(spec) {}
    virtual ~BaseLinearPattern() = default;

    /// The copies lie on the other side of the path.
    void SetMirrorIt(bool mirror) { mMirror = mirror; }

    // Where the spacing leaves a choice, one copy lies at the start length. The seed stays as it is.

    void HandleLine(const TGObject& seed, const TGObject& line, double startLength);
    /// An arc, or a whole oval, which is run round clockwise. Both count as that circle.
    void HandleArc(const TGObject& seed, const TGObject& path, double startLength, double startAngle,
                   TGPoint centre, double radius);
    void HandlePoly(const TGObject& seed, const TGObject& polygon, double startLength);

    // The start that a click near the path stands for

    double GetLineStartLength(const TGObject& line, TGPoint click) const;
    double GetArcStartLength(const TGObject& path, TGPoint centre, double radius, TGPoint click,
                             double& startAngle) const;
    double GetPolyStartLength(const TGPtr<TGDB>& db, const TGObject& polygon, TGPoint click) const;

protected:
    // A copy on a line or polygon, one on an arc, and one of a ribbon. Those of a ribbon that cannot be bent
    // come through the first two.
    virtual void LengthAction(double length, const TGObject& copy) const = 0;
    virtual void AngleAction(double angle, const TGObject& copy) const = 0;
    virtual void RibbonAction(const TGObject& copy) const = 0;

    virtual void FindPolyLength();

    // How many copies, and how far apart: PatternSpacing.cpp

    void GetOurSpacing(const TGRect& seedBounds);
    // Whether they have chosen another count, which is then to be distributed.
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
    /// On the polygon. A closed one is run round; the end legs of an open one go on.
    void LengthToPoints(double length, double& angle, TGPoint& point) const;
    void CalcOurPoint(int leg, double length, double& angle, TGPoint& point) const;
    /// With `clamp` the bottom of the bounds does not come below the path.
    void GetJiggleDelta(const TGRect& bounds, bool clamp, TGPoint& delta) const;
    void RotateAboutZero(double angle, TGObject& copy) const;

    // Stretched and bent copies: PatternRibbons.cpp. The members of a group are laid one after the other.

    void RibbonOnLine(const TGObject& seed, TGPoint from, TGPoint to) const;
    void RibbonOnArc(const TGObject& seed) const;
    void RibbonOnPoly(const TGObject& seed) const;

    // From the seed's frame onto the path, for the copy at that place and with that jiggle.
    void CalcArcRibbonPt(TGPoint& point, double angle, double dh, double dv) const;
    void CalcPolyRibbonPt(TGPoint& point, double length, double dh, double dv) const;
    /// The controls turn with their node, and are not bent.
    void CalcBezRibbonPt(TGPoint& in, TGPoint& node, TGPoint& out, double length, double dh, double dv) const;

    // Stretched, and mirrored if the pattern is.
    void StretchRibbonObj(TGObject& object) const;
    void StretchPt(TGPoint& point) const;
    /// Gives straight segments controls by which they can bend, if the pattern has curved lines.
    void BezToBendBez(TGObject& path) const;

    // For bending a bitmap column by column: RibbonBitmaps.cpp

    void CalcPolyBitsDestRect(const TGRect& source, double length, double dh, double dv, TGRect& dest,
                              TGPolygonRef& top, TGPolygonRef& bottom, TGPolygonRef& outline) const;
    void CalcArcBitsDestRect(const TGRect& source, double angle, double dh, double dv, TGRect& dest,
                             TGPolygonRef& top, TGPolygonRef& bottom, TGPolygonRef& outline) const;
    /// Where in the source a pixel of a bent column comes from. `onTop` is its place on the column's top
    /// edge.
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
    double mDegreesPerLength = 0; ///< positive counter-clockwise
    TGPolygonRef mPolygon;
    std::vector<double> mLegEnds; ///< the length at the end of each leg

    // The seed: its width, and how far it reaches behind its origin and ahead of it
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

    /// Of travel along the arc.
    double DirectionOnArc(double angle) const { return angle + (mDegreesPerLength > 0 ? 90 : -90); }
    TGObject Mirrored(const TGObject& seed) const;
    /// Turned, moved and jiggled.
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
