#pragma once

#include "TessagramProTools/Trim/Lengthened.h"
#include "TessagramProTools/Trim/TrimObjList.h"

#include <functional>
#include <optional>

/// An edge and where it was picked. Trims or extends objects to it, or finds their intersections with it. If
/// there are several, the one closest to the pick on the edge counts. Doesn't change the drawing.
class TrimJob
{
public:
    using Choice = std::function<std::optional<size_t>(const std::vector<TGPoint>&)>;

    TrimJob(TGPtr<TGDB> db, const TGObject& edge, TGPoint edgePick);

    /// Lets the user choose one of all intersections.
    void ChooseBy(Choice choice) { mChoice = std::move(choice); }
    /// For many objects, since one pick on the edge can't tell where each of them should end. If the edge or
    /// the object is round, the intersection next to the picked part counts, and an object that crosses the
    /// edge is never extended. Makes no difference if both are straight.
    void CutWhatCrosses() { mCutsWhatCrosses = true; }

    /// The picked part of the object remains. An object without ends to move stays unchanged: a closed shape,
    /// or a polygon that was not picked on its first or last segment.
    void TrimObject(const TGObjectSpec& object, TGPoint pick, TrimObjList& results) const;
    /// Also moves an end of the edge, which is this object of the drawing, to the same intersection.
    void TrimBoth(const TGObjectSpec& object, TGPoint pick, const TGObjectSpec& edge,
                  TrimObjList& results) const;

    std::optional<TGPoint> InxPoint(const TGObject& object, TGPoint pick) const;
    /// Only extends the object and the edge if they don't meet as they are drawn.
    std::vector<TGPoint> AllInxPoints(const TGObject& object, TGPoint pick) const;

private:
    /// Returns the intersection that an end was moved to.
    std::optional<Crossing> TrimAt(const TGObjectSpec& object, TGPoint pick, TrimObjList& results) const;
    std::vector<Crossing> CrossingsWith(const Lengthened& way, bool all) const;
    std::optional<Crossing> ChosenCrossing(const Lengthened& way, TGPoint pick) const;

    TGPtr<TGDB> mDB;
    TGObject mEdge;
    TGPoint mEdgePick;
    Lengthened mWay;
    Choice mChoice;
    bool mCutsWhatCrosses = false;
};
