#pragma once

#include "TessagramPro/Tools/Corners/CornerSettings.h"
#include "TessagramPro/Tools/Corners/FilletCircles.h"
#include "TessagramPro/Tools/Corners/PickTwoDraw.h"
#include "Tessagramdb/Object/TGObject.h"

#include <functional>

/// Whether a fillet can connect the object: lines, circles, circular arcs and all other shapes.
bool CanFillet(const TGObject& object);

/// Rounds the corner between two picked objects, or between two sides of one.
class FilletJob
{
public:
    FilletJob(TGPtr<TGDB> db, const FilletRec& settings, const CornerPick& first, const CornerPick& second);
    Q_DISABLE_COPY(FilletJob)

    /// Whether there is a corner that can be rounded. Two sides that don't meet have none.
    bool HasCorner() const { return bool(mCircle); }
    /// Returns the radius for an arc that follows the pointer, or 0 if there is none.
    double RadiusAt(TGPoint pointer, bool shift) const;
    /// Returns the arc, or an empty object if the radius doesn't fit. The pointer chooses among several arcs.
    TGObject Arc(double radius, TGPoint pointer) const;
    /// Returns the arc with the radius in the settings.
    TGObject Arc() const { return Arc(FixedRadius(), mNear); }

    /// Opens the undo step. Beeps and returns false if the arc is empty.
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

    /// A fillet, and the lines that are trimmed or extended to it.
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

    // How to find the circle and its radius for these two objects. Both are empty if there is no corner.
    CircleRule mCircle;
    RadiusRule mRadius;
    TGPoint mNear; ///< chooses among several arcs if the radius is fixed
    bool mShiftIsLeast = false;
};
