#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <functional>
#include <optional>
#include <vector>

class TGDB;

/// What angles, radii and diameters are measured on. A leg may be long, and a circle is far wider than its
/// radius: such a dimension holds few of the points that decide about it. So whoever moves points notes what
/// it is measured on before anything changes, and then lets it follow that. What it was drawn on without any
/// shape is told by its own points.
class MeasuredShapes
{
public:
    /// What the move does to a shape, and to a point.
    struct Move
    {
        std::function<void(TGObject&)> changeShape;
        std::function<TGPoint(const TGPoint&)> changePoint;
    };
    enum class Share { none, some, all };
    /// What is lost keeps its number: the shapes have no such measure any more.
    enum class Outcome { stays, follows, isLost };

    /// Whether it is a dimension of these kinds, with all its parts.
    static bool Measure(const TGObject& dimension);

    /// For a dimension, or those in a group. With the shapes that pass the test the move may do something.
    void Note(const TGPtr<TGDB>& db, const TGObject& object,
              const std::function<bool(const TGObjectSpec&)>& mayChange);
    bool AreNone() const { return mObjects.empty(); }
    /// How much of what it measures lies where the test passes.
    Share ShareOf(const TGPtr<TGDB>& db, const TGObject& dimension,
                  const std::function<bool(const TGPoint&)>& isIn) const;
    /// The dimension measures the shapes as the move leaves them.
    Outcome Follow(const TGPtr<TGDB>& db, TGObject& dimension, const Move& move, double scale) const;

private:
    struct Noted
    {
        const TGObject* source; ///< only to be told by
        TGObject object;        ///< a copy, which stays as it is
        bool mayChange;
    };
    /// Before and after.
    struct Side
    {
        TGLine before, now;
        bool mayChange;
    };
    struct Circle
    {
        TGObject before, now;
        bool mayChange;
    };

    void NoteShape(const TGObject& shape, const TGRect& area, bool mayChange);
    /// Calls the action for the shapes near the point, until it says that it has found its own.
    template <typename Action>
    void Search(const TGPtr<TGDB>& db, const TGPoint& point, const Move& move, const Action& found) const;
    Side SideAt(const TGPtr<TGDB>& db, const TGPoint& vertex, const TGPoint& onLeg, const Move& move) const;
    std::optional<Circle> CircleOf(const TGPtr<TGDB>& db, const TGObject& dimension, const Move& move) const;
    Outcome FollowLegs(const TGPtr<TGDB>& db, TGObject& dimension, const Move& move) const;
    Outcome FollowCircle(const TGPtr<TGDB>& db, TGObject& dimension, const Move& move, double scale) const;

    std::vector<Noted> mObjects;
};
