#pragma once

#include "QuorCommon/TGPath.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

/// An object as the scissors see it: one line, on which a position runs from 0 at the start to 1 at the end.
/// A closed one goes on beyond: there only the distance between two positions says how much lies between
/// them.
class ScissorsOutline
{
public:
    static bool CanCut(const TGObject& object);

    ScissorsOutline(TGPtr<TGDB> db, const TGObject& object);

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
    /// What stays when that straight piece of it goes.
    std::vector<TGObject> Without(const TGLine& piece) const;

private:
    enum class Form { line, arc, oval, path };

    std::optional<TGObject> BareStretch(double from, double to) const;

    TGPtr<TGDB> mDB;
    TGObject mObject;
    Form mForm = Form::path;
    TGPath mPath;
    bool mIsClosed = false;
};
