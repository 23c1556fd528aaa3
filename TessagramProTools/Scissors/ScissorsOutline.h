#pragma once

#include "QuorCommon/TGPath.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Geometry/Pieces.h"

#include <optional>

/// An object as the scissors see it: one line, on which a position runs from 0 at the start to 1 at the end.
/// A closed one goes on beyond: there only the distance between two positions says how much lies between
/// them. Of a region it is the outline that was pressed.
class ScissorsOutline
{
public:
    static bool CanCut(const TGObject& object);

    ScissorsOutline(TGPtr<TGDB> db, const TGObject& object, TGPoint pressed = {});

    bool IsClosed() const { return mIsClosed; }
    /// The nearest one. Of an arc an end counts for all that lies about it.
    double PositionOf(TGPoint point) const;
    /// Where a drag from `first` gets to, that stood at `last`: on a closed outline it goes on the way that
    /// it has come, and once it has been all round, back from the other side.
    double Follow(double first, double last, TGPoint pointer) const;
    TGPoint PointAt(double position) const;

    /// The stretch between two ascending positions, at most once round, with the arrows of the ends that it
    /// keeps. None when it has no length.
    std::optional<TGObject> Stretch(double from, double to) const;
    /// Beside its pieces: all that stays of a region.
    void AddRest(std::vector<TGObject>& pieces) const { KeepRestOfRegion(mObject, mOthers, pieces); }
    /// What stays when that straight piece of it goes.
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
