#pragma once

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

// Drawings of lines that are known by the height they lie at.

inline TGObject LineAt(double height)
{
    TGObject line(TGObjectType::line);
    line.SetLine({TGPoint(0, height), TGPoint(10, height)});
    return line;
}

/// Each line in a step of its own, on the current layer.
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

/// Of the objects that the test passes, in the order of the drawing; deleted ones never.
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
