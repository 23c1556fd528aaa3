#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <functional>
#include <optional>
#include <vector>

class TGDB;

/// The shapes on which angles, radii and diameters are measured. Such a dimension contains few of the points
/// that determine it, since a leg can be long, and a circle is much larger than its radius. Code that moves
/// points must therefore call Note() before anything changes, and Follow() afterwards. If a dimension was
/// drawn without a shape, its own points are used.
class MeasuredShapes
{
public:
    /// How the move changes a shape and a point.
    struct Move
    {
        std::function<void(TGObject&)> changeShape;
        std::function<TGPoint(const TGPoint&)> changePoint;
    };
    enum class Share { none, some, all };
    /// isLost: the shapes no longer have such a measure, and the dimension keeps its number.
    enum class Outcome { stays, follows, isLost };

    /// Whether the object is a dimension of these kinds and has all its parts.
    static bool Measure(const TGObject& dimension);

    /// Notes the shapes of a dimension, or of all dimensions in a group. The move only changes shapes that
    /// pass the test.
    void Note(const TGPtr<TGDB>& db, const TGObject& object,
              const std::function<bool(const TGObjectSpec&)>& mayChange);
    bool AreNone() const { return mObjects.empty(); }
    /// Returns how many of the measured points pass the test.
    Share ShareOf(const TGPtr<TGDB>& db, const TGObject& dimension,
                  const std::function<bool(const TGPoint&)>& isIn) const;
    /// Updates the dimension to measure the shapes as they are after the move.
    Outcome Follow(const TGPtr<TGDB>& db, TGObject& dimension, const Move& move, double scale) const;

private:
    struct Noted
    {
        const TGObject* source; ///< only for comparison
        TGObject object;        ///< a copy, which is not changed
        bool mayChange;
    };
    /// A side of a shape, before and after the move.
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
    /// Calls `found` for the shapes near the point, until it returns true.
    template <typename Action>
    void Search(const TGPtr<TGDB>& db, const TGPoint& point, const Move& move, const Action& found) const;
    Side SideAt(const TGPtr<TGDB>& db, const TGPoint& vertex, const TGPoint& onLeg, const Move& move) const;
    std::optional<Circle> CircleOf(const TGPtr<TGDB>& db, const TGObject& dimension, const Move& move) const;
    Outcome FollowLegs(const TGPtr<TGDB>& db, TGObject& dimension, const Move& move) const;
    Outcome FollowCircle(const TGPtr<TGDB>& db, TGObject& dimension, const Move& move, double scale) const;

    std::vector<Noted> mObjects;
};
