/*
 * Puts objects of many kinds through the same drag and stretch checks. Each subject goes into a
 * Drawing between two neighbours, which remembers the shapes and the undo position. A click and an
 * unfinished gesture must leave both as they were, and a release must change the subject alone, in
 * one step that can be undone and redone. Handles are found by scanning with the hit test, and
 * feedback is checked against the rectangle that the handler announces.
 */
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Edit/Gestures.h"
#include "Tessagramdb/Edit/Gestures/HandlersOfKinds.h"
#include "Tessagramdb/SampleObjects.h"

#include <map>
#include <set>

using T = TGObjectType;

// Drags objects of every kind, and each of their handles.

namespace {

constexpr TGPoint kMotion(13, -7);

/// All sample objects, and those with a reshape mode a second time in that mode.
std::vector<TGObject> Subjects()
{
    std::vector<TGObject> subjects;
    for (const TGObject& sample : SampleObjects()) {
        if (sample.ObjectType() == T::guideLine)
            continue; // can't be selected, and has its own test
        subjects.push_back(sample);
        if (sample.WhatObjInSet(T::line, T::arc, T::oval, T::rtArc)) {
            // A separate copy gets the reshape mode, so the sample added just before stays in
            // normal mode.
            subjects.push_back(sample.Copy());
            subjects.back().SetReshaping(true);
        }
    }
    TGDB db;
    const TGObject circle = CircleShape({50, 50}, 30);
    for (const TGObject& dimension :
         {MakeDimensionObject(&db, TGLine({0, 60}, {140, 60}), {70, 10}),
          MakeDimensionObject(&db, circle, {60, 60}, false),
          MakeDimensionObject(&db, circle, {100, 10}, true),
          MakeDimensionObject(&db, {20, 100}, {70, 50}, {0, 100}, {30, 100}, {0, 100}, {10, 70}), Leader()})
        subjects.push_back(dimension);
    return subjects;
}

using Shape = std::vector<TGPoint>;

/// The exact points of the object and its members.
Shape ShapeOf(const TGObject& object)
{
    // Members are added recursively, so a change inside a group is noticed too. Only objects of
    // type grp are entered; others count by their own outline.
    Shape shape = Outline(object, 1);
    if (object.ObjectType() == T::grp)
        for (const TGObject& member : LiveObjects(object.GroupList()))
            std::ranges::copy(ShapeOf(member), std::back_inserter(shape));
    return shape;
}

/// A drawing with the subject, which is selected, between two other objects.
class Drawing
{
public:
    explicit Drawing(const TGObject& subject)
    {
        // Undo is on before the objects are added, and the step is noted after that, so adding
        // them doesn't count as a change. The subject is a copy, which leaves the original for
        // comparing its bounds.
        db.SetUndo();
        for (const TGObject& object :
             {LineShape({0, 0}, {90, 70}), Selected(subject.Copy()), CircleShape({50, 50}, 30)})
            db.CurrentList().Append(&db, object);
        mBefore = State();
        mStep = db.UndoRec().current;
    }

    TGObjectSpec Subject() { return {1, db.CurrentList()}; }
    // Both parts are needed: the shapes alone would miss an empty undo step, and the step alone
    // would miss a change made without undo.
    bool Untouched() { return State() == mBefore && db.UndoRec().current == mStep; }

    void ExpectOneStepThatChangedTheSubject()
    {
        const std::vector<Shape> after = State();
        // Stops here if objects were added or lost, since the next lines use the indexes 0 to 2.
        ASSERT_EQ(after.size(), 3u);
        EXPECT_EQ(after[0], mBefore[0]);
        EXPECT_NE(after[1], mBefore[1]);
        EXPECT_EQ(after[2], mBefore[2]);
        EXPECT_TRUE(Subject()->Selected());
        // A single undo must lead back to the noted step as well as to the old shapes. A gesture
        // that recorded two steps would still be one short.
        db.Undo();
        EXPECT_TRUE(Untouched());
        db.Redo();
        EXPECT_EQ(State(), after);
    }

    TGDB db;

private:
    std::vector<Shape> State()
    {
        std::vector<Shape> state;
        for (const TGObject& object : LiveObjects(db.CurrentList()))
            state.push_back(ShapeOf(object));
        return state;
    }

    std::vector<Shape> mBefore;
    long mStep;
};

/// A point on each handle, found by hit testing. The keys are the number of the handle, and of the group
/// member that it belongs to.
std::map<std::pair<long, long long>, TGPoint> HandlesOf(const TGObject& object)
{
    // Tries points 3 apart, up to 60 outside the extents, because handles may lie off the object.
    // The first point that hits a handle is kept. The hit test leaves the member's index in
    // `gDimensionGroupIndex`, so it must be read right after the call.
    std::map<std::pair<long, long long>, TGPoint> handles;
    TGRect area = object.Extents();
    area.Outset(60);
    for (TGPoint point = area.TopLeft(); point.v < area.bottom; point.v += 3)
        for (point.h = area.left; point.h < area.right; point.h += 3)
            if (const long handle = object.FindHndlProc()(nullptr, point, &object); handle != kNoHandle)
                handles.try_emplace({handle, gDimensionGroupIndex}, point);
    return handles;
}

/// Checks that feedback is only painted inside the announced rectangle. Feedback outside would stay on the
/// screen.
void ExpectFeedbackInsideItsRect(TGStretchHandlerBase& handler)
{
    const QRectF page(-150, -150, 450, 450);
    const QImage picture = DrawnOnPage(page, 1, [&](TGStrokeworks* env) {
        handler._Draw(env, page);
        // Painting the announced rectangle white wipes out all feedback inside it. What is still
        // visible lies outside, and makes the picture differ from the empty page. The extra 1
        // leaves room for soft edges.
        TGRect announced = handler._CalcInvalidRect();
        announced.Outset(1);
        env->SetFillColor(Platform::Colors::White);
        env->FillRect(announced);
    });
    EXPECT_EQ(picture, DrawnOnPage(page, 1, [](TGStrokeworks*) {}));
}

} // namespace

TEST(GesturesOfKinds, EveryKindIsDragged)
{
    for (const TGObject& subject : Subjects()) {
        SCOPED_TRACE(int(subject.ObjectType()));
        Drawing drawing(subject);
        // The press needn't be on the object, because the gesture hands the target to the handler
        // directly.
        const TGPoint start(-40, -40);
        ASSERT_TRUE(subject.DragHandler());
        Gesture(drawing.db, subject.DragHandler(), drawing.Subject(), start).ReleaseAt(start);
        EXPECT_TRUE(drawing.Untouched());

        // The click above was a temporary, so its session has ended before this one begins.
        Gesture drag(drawing.db, subject.DragHandler(), drawing.Subject(), start);
        drag.MoveTo(start + kMotion);
        ExpectFeedbackInsideItsRect(drag.handler);
        EXPECT_TRUE(drawing.Untouched());
        // The pointer goes back to the halfway point and then to the same end. The bounds must
        // still move by exactly (13, -7), so the offset can't be a sum of the moves.
        drag.ReleaseAt(start + kMotion);
        EXPECT_TRUE(Near(drawing.Subject()->Bounds(), subject.Bounds() + kMotion));
        drawing.ExpectOneStepThatChangedTheSubject();
    }
}

TEST(GesturesOfKinds, EveryHandleIsDragged)
{
    std::set<long> seen;
    for (const TGObject& subject : Subjects()) {
        const auto handles = HandlesOf(subject);
        // Points and objects of type kRef are the ones without handles. This also fails if the
        // scan finds nothing on another kind.
        EXPECT_EQ(handles.empty(), subject.WhatObjInSet(T::point, T::kRef)) << int(subject.ObjectType());
        if (subject.ObjectType() == T::xtnlGrp) {
            EXPECT_FALSE(subject.StretchHandler()) << "only its plug-in knows how";
            continue;
        }
        for (const auto& [name, point] : handles) {
            const long handle = name.first;
            SCOPED_TRACE(testing::Message() << "kind " << int(subject.ObjectType()) << "/"
                                            << int(subject.SpecialGroupKind()) << ", handle " << handle);
            seen.insert(handle);
            Drawing drawing(subject);
            GrabHandle(drawing.db, point).ReleaseAt(point);
            EXPECT_TRUE(drawing.Untouched());

            Gesture stretch = GrabHandle(drawing.db, point);
            stretch.MoveTo(point + kMotion);
            ExpectFeedbackInsideItsRect(stretch.handler);
            EXPECT_TRUE(drawing.Untouched());
            stretch.ReleaseAt(point + kMotion);
            const bool isOfText =
                subject.ObjectType() == T::kAdvText || subject.SpecialGroupKind() == TGGroupType::leaderDim;
            if (isOfText && handle == kBottomHandle)
                continue; // the height of a text depends on its lines
            drawing.ExpectOneStepThatChangedTheSubject();
        }
    }
    // Each check above covers just the handles that were found. The full set makes sure that the
    // scan didn't miss a number on all kinds at once.
    EXPECT_EQ(seen, (std::set<long>{0, 1, 2, 3, 4, 5, 6, 7, 31, 32, 33, 34, 40, 41, 42}));
}

TEST(GesturesOfKinds, OnlyArcsAndOvalsChangeTheirHandlerInReshapeMode)
{
    // Lines and rtArcs have a reshape mode too, but keep their usual stretch handler. The
    // comparison is by address, so each function must return the same handler on each call.
    const std::pair<T, TGStretchHandlerBase*> cases[] = {
        {T::arc, ReshapeArcHandler()},      {T::oval, ReshapeOvalHandler()},
        {T::line, StretchLineHandler()},    {T::rtArc, StretchRtObjHandler()},
        {T::poly, GenericStretchHandler()},
    };
    for (const auto& [kind, handler] : cases) {
        TGObject object(kind);
        object.SetReshaping(true);
        EXPECT_EQ(object.StretchHandler(), handler) << int(kind);
    }
}
