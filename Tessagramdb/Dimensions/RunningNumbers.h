#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QString>

#include <functional>
#include <optional>
#include <vector>

class TGDB;

/// A running dimension has its number as plain text, and does not know the base that it counts from. When its
/// tip and its point are moved, the number can follow all the same: where nothing moves that lies as far away
/// as it says, and a point of the drawing there tells the exact distance.
class RunningNumbers
{
public:
    using PointTest = std::function<bool(const TGPoint&)>;

    /// Before anything moves. Outside the area nothing will.
    void Note(const TGPtr<TGDB>& db, const PointTest& moves, const TGRect& area);
    /// What it says after its move by so much; nothing where the number stays.
    std::optional<QString> TextAfter(const TGPtr<TGDB>& db, const TGObject& dimension,
                                     const TGPoint& by) const;

    /// Moves a running dimension, with its number.
    void Move(const TGPtr<TGDB>& db, TGObject& dimension, const TGPoint& by) const;
    /// Whether another running dimension measures one of the points, or lies there, and keeps its number.
    bool SomeStay(const TGPtr<TGDB>& db, const PointTest& moves, TGRect area, const TGPoint& by) const;

private:
    /// One with the text that the dimension has after its move by so much; none where the number stays.
    std::optional<TGObject> After(const TGPtr<TGDB>& db, const TGObject& dimension, const TGPoint& by) const;

    struct Number
    {
        TGPoint tip;
        QString text;
        double scale;
        std::vector<double> lengths; ///< to all that may be its base; they say the same
    };
    std::vector<Number> mNumbers;
};
