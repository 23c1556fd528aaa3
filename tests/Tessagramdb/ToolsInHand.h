#pragma once

#include "Platform/Input/InputState.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/TGLine.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gtest/gtest.h>

// Simulates the keys and tools that constructions ask for, and compares their results.

/// Simulates a pressed key during the lifetime of this object.
class KeyInHand
{
public:
    enum Key { kCommand = 55, kShift = 56, kOption = 58 };

    explicit KeyInHand(Key key)
    {
        Platform::InputState::SetLiveKeys([key] { return Platform::InputState::KeySet().set(key); });
    }
    ~KeyInHand() { Platform::InputState::SetLiveKeys({}); }
};

/// Makes a tool current that draws with a pen of half a point, and with arrows at both ends.
inline TGPickboardItemRef TakeArrowTool(const TGToolID& id = dimensionLineToolID)
{
    TGToolAttr look;
    look.Attributes() = TGObject().Attributes();
    const TGSharedResource<TGLineEndType> arrow(TGLineEndType({8, 2}, TGArrowType::arrow, 1));
    look.Attributes().SetPenSize(0.5);
    look.Attributes().SetArrow1(arrow);
    look.Attributes().SetArrow2(arrow);
    look.Attributes().SetArrowAtStart(id != radialDimensionToolID);
    look.Attributes().SetArrowAtEnd(true);
    const auto tool = std::make_shared<TGPickboardItem>(u"Arrows"_qs, id, TGToolType{}, 0, look);
    SetCurrentTool(tool);
    return tool;
}

inline TGPoint Polar(double radius, double degrees)
{
    return TGPoint(std::cos(DegToRad(degrees)), std::sin(DegToRad(degrees))) * radius;
}

inline testing::AssertionResult LiesAt(const TGPoint& actual, const TGPoint& expected,
                                       double tolerance = 1e-7)
{
    if (LineLength(actual, expected) <= tolerance)
        return testing::AssertionSuccess();
    return testing::AssertionFailure() << "(" << actual.h << ", " << actual.v << ") instead of ("
                                       << expected.h << ", " << expected.v << ")";
}

inline testing::AssertionResult Runs(const TGLine& line, const TGPoint& from, const TGPoint& to)
{
    const testing::AssertionResult start = LiesAt(line.p1, from);
    return start ? LiesAt(line.p2, to) : start;
}

/// Whether the line connects these points, in either direction.
inline testing::AssertionResult Joins(const TGLine& line, const TGPoint& a, const TGPoint& b)
{
    return LiesAt(line.p1, b) ? Runs(line, b, a) : Runs(line, a, b);
}
