#pragma once

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

// Drawings of horizontal lines, which are identified by their height.

inline TGObject LineAt(double height)
{
    TGObject line(TGObjectType::line);
    line.SetLine({TGPoint(0, height), TGPoint(10, height)});
    return line;
}

/// Adds each line to the current layer, in a separate undo step.
inline void DrawLines(TGDB& db, const std::vector<double>& heights)
{
    for (const double height : heights) {
        db.SetUndo();
        db.CurrentList().Append(&db, LineAt(height));
    }
}

inline TGObjectSpec FindLine(TGDB& db, double height)
{
    TGObjectIterator objects(&db, false, &TGObject::AllObjectTest, AllLayers);
    while (objects.Next())
        if (!objects.Object()->Deleted() && objects.Object()->Line().p1.v == height)
            return objects.Spec();
    return {};
}

/// The heights of all lines that pass the test, in drawing order. Never includes deleted lines.
inline std::vector<double> Heights(TGDB& db, TGObjectTest test = &TGObject::VisibleObjectTest)
{
    std::vector<double> heights;
    TGObjectIterator objects(&db, false, test, AllLayers);
    while (objects.Next())
        if (!objects.Object()->Deleted())
            heights.push_back(objects.Object()->Line().p1.v);
    return heights;
}

inline void Select(TGDB& db, const std::vector<double>& heights)
{
    db.UnselectAll(false);
    for (const double height : heights)
        FindLine(db, height)->Select();
}
