#pragma once

#include "QuorCommon/TGPath.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Geometry/Pieces.h"

#include <optional>

/// An object as one line that can be cut, with positions from 0 at the start to 1 at the end. On a closed
/// line, positions may be outside this range: the difference between two of them tells how much is between
/// them. For a region, it is the outline that was pressed.
class ScissorsOutline
{
public:
    static bool CanCut(const TGObject& object);

    ScissorsOutline(TGPtr<TGDB> db, const TGObject& object, TGPoint pressed = {});

    bool IsClosed() const { return mIsClosed; }
    bool IsRegion() const { return !mOthers.empty(); }
    /// Returns the position closest to the point. Near an end of an arc, this is the end itself.
    double PositionOf(TGPoint point) const;
    /// Returns the position of a drag that began at `first` and was last at `last`. On a closed outline, the
    /// drag continues in the same direction; after a full turn, it counts as a drag in the opposite
    /// direction.
    double Follow(double first, double last, TGPoint pointer) const;
    TGPoint PointAt(double position) const;

    /// Returns the part between two positions, which must be ascending and no more than a full turn apart. It
    /// keeps the arrows of the ends that it includes. None if it has no length.
    std::optional<TGObject> Stretch(double from, double to) const;
    /// Adds everything else that remains of a region.
    void AddRest(std::vector<TGObject>& pieces) const { KeepRestOfRegion(mObject, mOthers, pieces); }
    /// Returns what remains without this straight piece.
    std::vector<TGObject> Without(const TGLine& piece) const;

private:
    enum class Form { line, arc, oval, path };

    std::optional<TGObject> BareStretch(double from, double to) const;

    TGPtr<TGDB> mDB;
    TGObject mObject;
    Form mForm = Form::path;
    TGPath mPath;
    std::vector<TGPath> mOthers;
    bool mIsClosed = false;
};
