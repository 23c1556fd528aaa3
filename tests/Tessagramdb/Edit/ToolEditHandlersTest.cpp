/*
 * Checks how typed values and the pointer together decide the next point of a drawing tool. The
 * first tests give locks and values straight to TGCoordinateData and compare what ConstrainPt
 * returns. The others drive whole edit handlers through Entry, which plays tool and edit bar at
 * once: Begin creates a handler and enters the first point, Type fills and locks a field, and Move
 * returns the tracked point after the handler's filter. Results show in points and end. Since v
 * grows downwards, an angle of 90 degrees has a negative v.
 */
#include "EditFields.h"
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"
#include "Tessagramdb/Edit/SimpleEditHandlers.h"
#include "Tessagramdb/Geometry/Coincidence.h"

#include <gtest/gtest.h>

#include <QApplication>

namespace {

/// Calls a handler in the same order as tools and the edit bar.
class Entry : public TGTool, public DrawingWithFields
{
public:
    // Creates a handler with this object as its tool and enters the first point. The member
    // handler shares ownership and so keeps the returned reference valid.
    template <typename Handler, typename... More>
    Handler& Begin(TGPoint first, More... more)
    {
        const auto made = std::make_shared<Handler>("Title", db(), this, more...);
        handler = made;
        db()->SetEditHandler(handler);
        Click(first);
        return *made;
    }
    TGPoint Move(TGPoint to)
    {
        // pointer keeps the raw position for rawTrackPt(), while tracked is replaced by the
        // filtered point below. Track therefore still meets the raw point, and Flush the filtered
        // one.
        pointer = tracked = to;
        handler->Track();
        tracked = handler->ApplyEditFilter(tracked);
        handler->Flush();
        return tracked;
    }
    // Enters a point and then tracks at the same place, so the handler is already at work on the
    // next point when a test types.
    void Click(TGPoint at)
    {
        pointer = at;
        enterNewMousePt();
        Move(at);
    }
    // Fills and locks a field. The text has to be there before Recalc, which makes the handler
    // work with the typed value.
    void Type(unsigned long field, const QString& text)
    {
        fields[field]->setText(text);
        handler->SetLock(field);
        handler->ControlTextDidChange(field);
        handler->Recalc(field);
    }

    void enterNewMousePt() override
    {
        // The first point is taken as it is, since there is no anchor yet to measure from. Later
        // ones pass through Move, so the stored point obeys the locked values and can differ from
        // the pointer.
        points.push_back(points.empty() ? tracked = pointer : Move(pointer));
        handler->AcquiredPointNotification();
        // From the second point on, each point ends with a reset, so that values typed for one
        // segment do not hold for the next.
        if (points.size() > 1)
            handler->Reset();
    }
    // The outcome is only recorded; an empty end means that the tool is still at work.
    void completeEditing() override { end = "completed"; }
    void cancelEditing() override { end = "cancelled"; }
    // The qualified name reaches the drawing in the base class, which this method hides. The cast
    // is needed because the method is const but hands out a drawing that can be changed.
    TGPtr<TGDB> db() const override { return const_cast<TGDB*>(&this->DrawingWithFields::db); }
    std::vector<TGPoint>& pts() override { return points; }
    TGPoint trackPt() const override { return tracked; }
    TGDrawingPhase phase() const override { return TGDrawingPhase::tracking; }

    TGToolID toolID() const override { return {}; }
    void setToolID(const TGToolID&) override {}
    bool allowsPicking() override { return false; }
    bool requiresSelection() override { return false; }
    std::vector<TGPoint>& rawPts() override { return points; }
    TGPoint rawTrackPt() const override { return pointer; }
    TGPoint savedLastClick() const override { return {}; }
    bool tracking() const override { return true; }
    const std::vector<Platform::Event>& rawEvents() const override { return events; }
    TGPoint dbSnappedPtFromEvent(const Platform::Event&) override { return pointer; }
    bool inEditingSession() const override { return true; }
    void cycleToolLoop() override {}
    bool returnControlToTool() override { return true; }
    void addConstructionItem(const TGConstructionItem&) override {}
    void addConstructionObject(const TGObject&) override {}
    void addConstructionObjectRaw(const TGObject&) override {}
    void clearConstructionItems() override {}
    void setNeedsDisplayInRect(const TGRect&) override {}
    TGRect constructionItemBounds() const override { return {}; }
    TGRect drawConstructionItems(TGStrokeworks*) const override { return {}; }

    std::shared_ptr<TGToolDelegateEditHandler> handler;
    std::vector<TGPoint> points;
    std::vector<Platform::Event> events;
    TGPoint pointer, tracked;
    std::string end;
};

} // namespace

// Without SaysSide a typed value fixes only a size, and the pointer chooses the side: DX 40
// becomes -40 when the pointer is left of the anchor. Two values give the rest: DX 40 and length
// 50 leave sqrt(2500 - 1600) = 30 for DY. An angle alone keeps the pointer's h, so (8, -100) gives
// 8 * 30 / 40 = 6, taken upwards.
TEST(CoordinateData, EverySetOfLocksGivesTheNearestPointThatHasTheValues)
{
    // The typed values belong to the offset (40, 30).
    const struct
    {
        std::vector<ELock> locks;
        // A length alone scales the pointer's offset: (-3, 4) has length 5 and grows tenfold to
        // (-30, 40). At (0, 0) there is no direction to scale, and the point goes to the right.
        TGPoint tracked, expected;
    } cases[] = {
        {{}, {7, 9}, {7, 9}},
        {{kLockDX}, {-7, 9}, {-40, 9}},
        {{kLockDY}, {-7, 9}, {-7, 30}},
        {{kLockLength}, {-3, 4}, {-30, 40}},
        {{kLockLength}, {0, 0}, {50, 0}},
        {{kLockAngle}, {8, -100}, {8, -6}},
        {{kLockDX, kLockDY}, {-1, 1}, {-40, 30}},
        {{kLockLength, kLockAngle}, {1, -1}, {40, -30}},
        {{kLockDX, kLockLength}, {1, -1}, {40, -30}},
        {{kLockDY, kLockLength}, {-1, -1}, {-40, -30}},
        {{kLockDX, kLockAngle}, {-1, 1}, {-40, 30}},
        {{kLockDY, kLockAngle}, {1, 1}, {40, 30}},
        {{kLockX, kLockDX, kLockDY, kLockAngle}, {1, 1}, {40, 30}},
    };
    const TGPoint anchor(100, 200);
    for (const auto& [locks, tracked, expected] : cases) {
        TGCoordinateData data(anchor, anchor + TGPoint(40, 30));
        for (const ELock lock : locks)
            data.Lock(lock) = true;
        // The locks are set before tracking, so the typed values must survive a pointer that is
        // somewhere else.
        data.SetTrackPt(anchor + tracked);
        EXPECT_TRUE(EqualTPt(data.ConstrainPt(anchor + tracked), anchor + expected, 1e-12))
            << locks.size() << " locks, to " << expected.h << ", " << expected.v;
    }
}

TEST(CoordinateData, AValueThatSaysItsSideIsMeantAsTyped)
{
    // The typed values belong to the offset (−40, −30). An angle without a length applies in both directions.
    const struct
    {
        // Sided values are locked with their sign, open ones only in size. With DX sided and DY
        // open, a pointer at (9, 9) gives (-40, 30): left as typed, down as the pointer says.
        std::vector<ELock> sided, open;
        // A sided angle alone fixes a whole line, so h = 8 gives v = 6, opposite to the typed
        // offset. Together with an open length it fixes one direction, and the result is (-40,
        // -30) although the pointer is on the other side.
        TGPoint tracked, expected;
    } cases[] = {
        {{kLockDX}, {}, {7, 9}, {-40, 9}},
        {{kLockDY}, {}, {7, 9}, {7, -30}},
        {{kLockAngle}, {}, {8, -100}, {8, 6}},
        {{kLockDX, kLockDY}, {}, {9, 9}, {-40, -30}},
        {{kLockDX}, {kLockDY}, {9, 9}, {-40, 30}},
        {{kLockAngle}, {kLockLength}, {9, 9}, {-40, -30}},
        {{kLockDX}, {kLockLength}, {9, 9}, {-40, 30}},
        {{kLockDY}, {kLockLength}, {9, 9}, {40, -30}},
        {{kLockAngle}, {kLockDX}, {9, 1}, {40, 30}},
        {{kLockAngle, kLockDX}, {}, {9, 9}, {-40, -30}},
        {{kLockDX}, {kLockAngle}, {9, 9}, {-40, 30}},
        {{kLockDY}, {kLockAngle}, {9, 9}, {40, -30}},
    };
    for (const auto& [sided, open, tracked, expected] : cases) {
        TGCoordinateData data({}, {-40, -30});
        for (const ELock lock : sided)
            data.Lock(lock) = data.SaysSide(lock) = true;
        for (const ELock lock : open)
            data.Lock(lock) = true;
        EXPECT_TRUE(EqualTPt(data.ConstrainPt(tracked), expected, 1e-12))
            << "to " << expected.h << ", " << expected.v;
    }
}

TEST(CoordinateData, WhereThePointerChoosesNoSideTheDirectionIsAsTyped)
{
    // A pointer level with the anchor chooses left or right, but not up or down. Typed (-40, -30)
    // with the pointer at (9, 0) therefore turns to the right and keeps its -30.
    const struct
    {
        TGPoint typed, tracked, expected;
    } cases[] = {{{40, -30}, {0, 0}, {40, -30}},  {{40, -30}, {9, 0}, {40, -30}},
                 {{40, 30}, {9, 0}, {40, 30}},    {{-40, -30}, {0, -9}, {-40, -30}},
                 {{-40, -30}, {9, 0}, {40, -30}}, {{40, -30}, {0, 9}, {40, 30}}};
    // Rounding must not choose a side, either.
    for (const TGPoint anchor : {TGPoint(0, 0), TGPoint(0.1, 7.3), TGPoint(-1021.7, 4090.3)})
        for (const auto& [typed, tracked, expected] : cases)
            for (const auto [first, second] : {std::pair(kLockLength, kLockAngle), {kLockDX, kLockDY}}) {
                TGCoordinateData data(anchor, anchor + typed);
                data.Lock(first) = data.Lock(second) = true;
                // The tolerance is wider than 1e-12 because near 4090 neighbouring doubles are
                // already about 5e-13 apart.
                EXPECT_TRUE(EqualTPt(data.ConstrainPt(anchor + tracked), anchor + expected, 1e-9))
                    << "to " << expected.h << ", " << expected.v;
            }
}

// An offset of 30 does not fit into a length of 20, and a vertical line never gets 30 away from
// the anchor sideways. Both times the pointer's own point has to come back, not an approximation.
TEST(CoordinateData, ValuesThatNoPointHasLeaveTheTrackedPoint)
{
    TGCoordinateData data;
    data.DX() = 30;
    data.Length() = 20;
    data.Angle() = DegToRad(270);
    data.Lock(kLockDX) = data.Lock(kLockLength) = true;
    EXPECT_EQ(data.ConstrainPt({3, 4}), TGPoint(3, 4));
    data.Lock(kLockLength) = false;
    data.Lock(kLockAngle) = true;
    EXPECT_EQ(data.ConstrainPt({3, 4}), TGPoint(3, 4));
}

TEST(ToolEditHandlers, LengthAndAngleFinishALineExactly)
{
    const struct
    {
        // An angle typed here leaves the side to the pointer: 0 with the pointer at (-5, 1) ends
        // at (-100, 0).
        const char* angle;
        TGPoint pointer, expected;
    } cases[] = {{"0", {5, 1}, {100, 0}},
                 {"0", {-5, 1}, {-100, 0}},
                 {"90", {5, -1}, {0, -100}},
                 {"270", {5, 1}, {0, 100}}};
    for (const auto& [angle, pointer, expected] : cases) {
        Entry entry;
        auto& handler = entry.Begin<TGLineEditHandler>({0, 0});
        entry.Move(pointer);
        entry.Type(0, "100");
        handler.Enter();
        EXPECT_EQ(entry.end, "");
        entry.Type(1, angle);
        handler.Enter();
        EXPECT_EQ(entry.end, "completed");
        // There is no tolerance here as with EqualTPt. In doubles the cosine of 90 degrees is
        // about 6e-17, so a plain product with 100 would leave h just off 0.
        EXPECT_EQ(entry.points.back(), expected) << angle;
    }
}

TEST(ToolEditHandlers, OneOffsetIsEnoughForAMove)
{
    // Fields 2 and 3 are ΔX and ΔY. The offset that was not typed counts as 0, not as the
    // pointer's 30 or 20.
    for (const unsigned long offset : {2, 3}) {
        Entry entry;
        auto& move = entry.Begin<TGMoveEditHandler>({10, 10});
        entry.Move({40, 30});
        entry.Type(offset, "5");
        move.Enter();
        EXPECT_EQ(entry.end, "completed");
        EXPECT_EQ(entry.points.back(), offset == 2 ? TGPoint(15, 10) : TGPoint(10, 15));
    }
}

TEST(ToolEditHandlers, ALengthIsEnoughForAMoveAndGoesWhereItIsShown)
{
    // The pointer is 30 to the right of the anchor and 40 below it, 50 away. A length of 10 keeps
    // a fifth of that, (6, 8), which ends at (16, 18).
    Entry entry;
    auto& move = entry.Begin<TGMoveEditHandler>({10, 10});
    entry.Move({40, 50});
    entry.Type(0, "10");
    move.Enter();
    EXPECT_EQ(entry.end, "completed");
    EXPECT_TRUE(SamePoint(entry.points.back(), {16, 18}));
}

TEST(ToolEditHandlers, TheStripSaysWhenTheTypedValuesAreNotEnough)
{
    Entry entry;
    auto& move = entry.Begin<TGMoveEditHandler>({10, 10});
    entry.Move({40, 30});
    // The remark is not part of Entry, so one from an earlier step has to be cleared first.
    SayInStrip({});
    move.Enter();
    EXPECT_EQ(ToolRemark(), QString()) << "nothing was typed";
    entry.Type(1, "5");
    move.Enter();
    EXPECT_EQ(entry.end, "") << "of a direction the length is missing";
    EXPECT_EQ(ToolRemark(), "Move the pointer to set the rest, and click");
}

TEST(ToolEditHandlers, ALineShowsItsValuesAndLocks)
{
    Entry entry;
    entry.Begin<TGLineEditHandler>({10, 10});
    entry.Move({40, -20});
    EXPECT_EQ(entry.title.text(), "Title");
    EXPECT_EQ(entry.Shown(), "Length:Angle:ΔX:ΔY:Layer:Perimeter:");
    EXPECT_DOUBLE_EQ(entry.fields[1]->unitValue(), DegToRad(45)); // up and to the right
    entry.Type(2, "7");
    EXPECT_EQ(entry.Move({90, 0}), TGPoint(17, 0));
    EXPECT_TRUE(entry.labels[2]->font().bold());
    EXPECT_FALSE(entry.labels[0]->font().bold());
}

TEST(ToolEditHandlers, ThePointerDoesNotDisturbTyping)
{
    Entry entry;
    // A widget has the focus only in an active window, which hasFocus() below depends on.
    entry.bar.show();
    QApplication::setActiveWindow(&entry.bar);
    auto& handler = entry.Begin<TGLineEditHandler>({0, 0});
    entry.fields[0]->setFocus();
    entry.fields[0]->setText("12");
    handler.SetLock(0);
    // The 12 is locked, but Recalc has not taken it over yet. Tracking must not write the
    // pointer's length of 50 over it.
    entry.Move({50, 0});
    EXPECT_TRUE(entry.fields[0]->hasFocus());
    EXPECT_EQ(entry.fields[0]->text(), "12");
    handler.Recalc(0);
    EXPECT_EQ(entry.Move({60, 0}), TGPoint(12, 0));
}

TEST(ToolEditHandlers, EachWallSegmentStartsAfreshFromTheLastPoint)
{
    Entry entry;
    entry.Begin<TGParallelLineEditHandler>({0, 0});
    entry.Type(0, "30");
    EXPECT_TRUE(entry.labels[0]->font().bold());
    // The click is only 5 away, but the typed length puts the point at (30, 0). The next segment
    // is measured from there, so 20 towards (30, 9) ends at (30, 20).
    entry.Click({5, 0});
    EXPECT_FALSE(entry.labels[0]->font().bold());
    EXPECT_EQ(entry.Move({30, 9}), TGPoint(30, 9));
    entry.Type(0, "20");
    entry.Click({30, 9});
    EXPECT_EQ(entry.points, (std::vector<TGPoint>{{0, 0}, {30, 0}, {30, 20}}));
}

TEST(ToolEditHandlers, PolygonsAndMovesAreToldTheirAnchor)
{
    Entry polygon, move;
    // Both handlers are given an anchor other than their first click. The notification in the loop
    // must not bring (1, 1) back, so a length of 5 ends at (55, 50).
    polygon.Begin<TGPolyEditHandler>({1, 1}).AcquireAnchorPoint({50, 50});
    move.Begin<TGMoveEditHandler>({1, 1}).AdoptAnchorPt({50, 50});
    for (Entry* entry : {&polygon, &move}) {
        entry->handler->AcquiredPointNotification();
        entry->Type(0, "5");
        EXPECT_EQ(entry->Move({90, 50}), TGPoint(55, 50));
    }
}

TEST(ToolEditHandlers, ARectangleIsTypedAsWidthAndHeight)
{
    Entry entry;
    auto& handler = entry.Begin<TGWidthHeightEditHandler>({10, 10});
    entry.Move({13, 6});
    EXPECT_EQ(entry.Shown(), "Width:Height:Layer:Area:Perimeter:");
    // The offset is (3, -4), so the perimeter is 2 * (3 + 4) = 14. Field numbers do not follow the
    // order of the labels.
    EXPECT_EQ(entry.fields[10]->text().toDouble(), 14);
    entry.Type(0, "30");
    entry.Type(1, "20");
    handler.Enter();
    EXPECT_EQ(entry.points.back(), TGPoint(40, -10));
    handler.Escape();
    EXPECT_EQ(entry.end, "cancelled");
}

TEST(ToolEditHandlers, WidthAndHeightOfARotatedRectangleAreItsSides)
{
    Entry entry;
    auto& handler = entry.Begin<TGRotatedRectEditHandler>({10, 10});
    entry.Move({20, 10});
    entry.Type(0, "30");
    entry.Type(1, "0");
    // This Enter fixes the side from (10, 10) to (40, 10), and neither it nor the Escape ends the
    // tool. The pointer at (40, 15) then gives the height as its distance of 5 from that side.
    handler.Enter();
    handler.Escape();
    EXPECT_EQ(entry.end, "");
    entry.Move({40, 15});
    EXPECT_EQ(entry.Shown(), "Width:Height:Layer:Area:Perimeter:");
    EXPECT_EQ(entry.fields[0]->unitValue(), 30);
    EXPECT_EQ(entry.fields[1]->unitValue(), 5);
}

TEST(ToolEditHandlers, TypedCoordinatesHoldForOnePoint)
{
    Entry entry;
    auto& handler = entry.Begin<TGPtEditHandler>({0, 0});
    entry.Type(0, "7");
    EXPECT_EQ(entry.Move({1, 2}), TGPoint(7, 2));
    entry.Type(1, "8");
    handler.Enter();
    EXPECT_EQ(entry.points.back(), TGPoint(7, 8));
    EXPECT_EQ(entry.end, "");
    EXPECT_EQ(entry.Move({1, 2}), TGPoint(1, 2));
}

TEST(ToolEditHandlers, RadiusAndDiameterKeepInStep)
{
    Entry byRadius;
    byRadius.Begin<TGRadiusEditHandler>({0, 0}, TGCircleToolMode::radius);
    byRadius.Type(0, "4");
    EXPECT_EQ(byRadius.fields[1]->unitValue(), 8);
    EXPECT_EQ(byRadius.Move({0, 20}), TGPoint(0, 4));
    // On the centre the radius has no direction, and the point stays there instead of jumping 4 to
    // one side.
    EXPECT_EQ(byRadius.Move({0, 0}), TGPoint(0, 0));

    Entry byDiameter;
    byDiameter.Begin<TGRadiusEditHandler>({0, 0}, TGCircleToolMode::diameter);
    byDiameter.Move({10, 0});
    EXPECT_EQ(byDiameter.fields[0]->unitValue(), 5);
    byDiameter.Type(1, "8");
    // In this mode the typed 8 is measured in full from the first point, which is one end of the
    // diameter.
    EXPECT_EQ(byDiameter.Move({3, 0}), TGPoint(8, 0));
}

TEST(ToolEditHandlers, AHandlerDoesWithoutToolAndDrawing)
{
    // With neither tool nor drawing, the calls must still return, and with nothing locked the
    // filter leaves its point unchanged.
    TGWidthHeightEditHandler handler("Title", nullptr, {});
    handler.AcquiredPointNotification();
    handler.Track();
    handler.Recalc(0);
    handler.Escape();
    EXPECT_EQ(handler.phase(), TGDrawingPhase::tracking);
    EXPECT_EQ(handler.ApplyEditFilter({1, 2}), TGPoint(1, 2));
}
