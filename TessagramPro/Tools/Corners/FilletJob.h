#pragma once

#include "TessagramPro/Tools/Corners/CornerSettings.h"
#include "TessagramPro/Tools/Corners/FilletCircles.h"
#include "TessagramPro/Tools/Corners/PickTwoDraw.h"
#include "Tessagramdb/Object/TGObject.h"

#include <functional>

/// What a fillet can begin and end on: lines, circles and circular arcs, and all other shapes.
bool CanFillet(const TGObject& object);

/// The rounding between two picked objects, or between two sides of one.
class FilletJob
{
public:
    FilletJob(TGPtr<TGDB> db, const FilletRec& settings, const CornerPick& first, const CornerPick& second);
    Q_DISABLE_COPY(FilletJob)

    /// Whether the two have a corner that can be rounded at all; two sides that do not meet have none.
    bool HasCorner() const { return bool(mCircle); }
    /// For a pointer that the arc follows; 0 where it cannot.
    double RadiusAt(TGPoint pointer, bool shift) const;
    /// The arc, or an empty object where the radius does not fit. The pointer chooses among several arcs.
    TGObject Arc(double radius, TGPoint pointer) const;
    /// That of the settings.
    TGObject Arc() const { return Arc(FixedRadius(), mNear); }

    /// False, with a beep, for an empty arc. Opens the undo step.
    bool Place(double radius, TGPoint pointer) const;
    bool Place() const { return Place(FixedRadius(), mNear); }

private:
    using CircleRule = std::function<std::optional<FilletCircle>(double radius, TGPoint near)>;
    using RadiusRule = std::function<double(TGPoint pointer)>;

    double FixedRadius() const;
    void FilletLineLine();
    void FilletLineCircle(const CornerPick& line, const CornerPick& circle);
    void FilletCircleCircle();
    void FilletTwoOutlines();
    void FilletOnePoly();

    /// With the lines that it cuts fitted to it.
    struct Result
    {
        FilletCircle circle;
        std::vector<std::pair<const CornerPick*, TGObject>> lines;
    };
    std::optional<Result> Calc(double radius, TGPoint near) const;
    TGObject ArcOf(const FilletCircle& circle) const;

    TGPtr<TGDB> mDB;
    const FilletRec mSet;
    const CornerPick& mFirst;
    const CornerPick& mSecond;

    // The rules of the pair; without them there is no rounding.
    CircleRule mCircle;
    RadiusRule mRadius;
    TGPoint mNear; ///< what chooses the arc while the radius is fixed
    bool mShiftIsLeast = false;
};
