#pragma once

#include "TessagramProTools/Trim/Lengthened.h"
#include "TessagramProTools/Trim/TrimObjList.h"

#include <functional>
#include <optional>

/// An edge and where it was picked. Objects are trimmed or extended to it, or their crossings with it found.
/// Where there are several, that nearest to the pick counts. Nothing is changed here.
class TrimJob
{
public:
    using Choice = std::function<std::optional<size_t>(const std::vector<TGPoint>&)>;

    TrimJob(TGPtr<TGDB> db, const TGObject& edge, TGPoint edgePick);

    /// Lets the user say which of all crossings is meant.
    void ChooseBy(Choice choice) { mChoice = std::move(choice); }
    /// For many objects, since one pick of the edge can't say where each of them is to end. At a round edge,
    /// and of a round object, the crossing next to the part that was picked counts; what crosses the edge is
    /// never lengthened. Between straight ones nothing changes.
    void CutWhatCrosses() { mCutsWhatCrosses = true; }

    /// Of the object the part that was picked remains. What can have no ends moved stays as it is: a closed
    /// shape, and a polygon that was not picked on its first or last leg.
    void TrimObject(const TGObjectSpec& object, TGPoint pick, TrimObjList& results) const;
    /// The edge, which is that object of the drawing, goes to the same crossing.
    void TrimBoth(const TGObjectSpec& object, TGPoint pick, const TGObjectSpec& edge,
                  TrimObjList& results) const;

    enum class Which { one, all };
    std::vector<TGPoint> InxPoints(const TGObject& object, TGPoint pick, Which which) const;

private:
    /// Gives the crossing to which it went.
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
