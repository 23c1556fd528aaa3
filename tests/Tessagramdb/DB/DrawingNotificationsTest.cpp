/*
 * Listens at the default NotificationCenter while drawings are changed, and compares what arrives
 * with what should have been posted. Redraws gathers the repaint rectangles of one drawing, and
 * LetTimePass runs the event loop so that delayed ones can arrive. Scoped state objects switch
 * gathering or redrawing for one block, so the closing braces are steps of the tests. The
 * remaining tests follow state changes and the birth and death of a drawing.
 */
#include "Tessagramdb/Lines.h"

#include "Platform/NotificationCenter.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/DB/TGRedraw.h"

#include <gmock/gmock.h>

#include <QEventLoop>
#include <QTimer>

#include <optional>

using Platform::Notification;
using Platform::NotificationCenter;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Collects the rectangles that a drawing's canvas is asked to repaint.
class Redraws
{
public:
    // The callback holds this object's address, so the object has to stay where it was built for
    // as long as it observes.
    explicit Redraws(TGDB& db)
        : mObserver(NotificationCenter::Default().Observe(
              kInvalDrawingRectNotification, db.DBValue(), [this](const Notification& notification) {
                  rects.emplace_back(notification.info.value("invalidRect").toRectF());
              }))
    {
    }

    // Declared before the observer, so that the list exists before the first callback can arrive
    // and outlives the observer on destruction.
    std::vector<TGRect> rects;

private:
    Platform::NotificationObserver mObserver;
};

/// Waits until the collected rectangles have been posted.
void LetTimePass()
{
    // A delayed post needs a running event loop; merely sleeping for 150 ms would deliver nothing.
    QEventLoop loop;
    QTimer::singleShot(150, &loop, &QEventLoop::quit);
    loop.exec();
}

} // namespace

TEST(DrawingNotifications, RectanglesAreGatheredOrPostedAtOnce)
{
    TGDB db;
    Redraws redraws(db);
    db.InvalDrawingRect({0, 0, 10, 10});
    EXPECT_THAT(redraws.rects, ElementsAre(TGRect(0, 0, 10, 10)));
    redraws.rects.clear();
    {
        const StDeferInvalState gathered(&db, false);
        db.InvalDrawingRect({0, 0, 10, 10});
        db.InvalDrawingRect({20, 20, 30, 30});
        EXPECT_THAT(redraws.rects, IsEmpty());
        LetTimePass();
        // Two gathered rectangles arrive as one that encloses both: (0, 0, 10, 10) and (20, 20,
        // 30, 30) give (0, 0, 30, 30).
        EXPECT_THAT(redraws.rects, ElementsAre(TGRect(0, 0, 30, 30)));

        redraws.rects.clear();
        // Left waiting on purpose when the block ends, to see that the next rectangle posted at
        // once takes it along.
        db.InvalDrawingRect({0, 0, 10, 10});
    }
    db.InvalDrawingRect({40, 40, 50, 50});
    EXPECT_THAT(redraws.rects, ElementsAre(TGRect(0, 0, 50, 50))) << "what was waiting goes along";
    LetTimePass();
    // The joint post has used up the waiting rectangle, so no second one follows after the delay.
    EXPECT_EQ(redraws.rects.size(), 1u);
}

TEST(DrawingNotifications, NothingIsRedrawnWhileThatIsSwitchedOff)
{
    TGDB db;
    DrawLines(db, {10});
    Select(db, {10});
    Redraws redraws(db);
    {
        const StDBInvalEnabledState off(&db, false);
        db.InvalObject(FindLine(db, 10));
        db.InvalSelection();
        db.InvalDrawingRect({0, 0, 10, 10});
    }
    // Requests made while redrawing was off are dropped, not saved up for the end of the block.
    EXPECT_THAT(redraws.rects, IsEmpty());
    db.InvalObject(FindLine(db, 10));
    ASSERT_EQ(redraws.rects.size(), 1u);
    EXPECT_TRUE(redraws.rects[0].Contains(TGPoint(5, 10)));

    redraws.rects.clear();
    // With nothing selected and with an empty rectangle there is no area to repaint, so no
    // notification may be posted at all.
    db.UnselectAll(false);
    db.InvalSelection();
    db.InvalDrawingRect(TGRect());
    EXPECT_THAT(redraws.rects, IsEmpty());
}

TEST(DrawingNotifications, AnObserverCausesNoFurtherOneOfTheSameDrawing)
{
    TGDB db, other;
    std::vector<const void*> heard;
    const auto observer =
        NotificationCenter::Default().Observe("TGDBNudgeChangedNotification", [&](const Notification& n) {
            heard.push_back(n.sender);
            // Posting the same name again for a drawing that is still posting it must be
            // swallowed, or this callback would call itself without end.
            db.PostStateChangeNotification(n.name);
            if (n.sender == db.DBValue())
                other.PostStateChangeNotification(n.name);
        });
    db.SetNudgeAmount(7);
    // The second drawing is heard although its post is nested in the first one's, so the guard
    // belongs to each drawing. During that nested call the first drawing is still guarded and
    // stays silent.
    EXPECT_THAT(heard, ElementsAre(db.DBValue(), other.DBValue()));
    // Setting the value it already has posts nothing.
    db.SetNudgeAmount(7);
    EXPECT_EQ(heard.size(), 2u);
    db.SetNudgeAmount(8);
    EXPECT_EQ(heard.size(), 4u) << "the guard is off again";
}

TEST(DrawingNotifications, ANewWindowHearsEveryStateOnceAndInOrder)
{
    TGDB db;
    std::vector<QString> heard;
    std::vector<Platform::NotificationObserver> observers;
    for (const QString& name : TGDBNotificationList())
        observers.push_back(NotificationCenter::Default().Observe(
            name, db.DBValue(), [&heard](const Notification& n) { heard.push_back(n.name); }));
    db.CompleteDocumentSetup();
    EXPECT_EQ(heard.size(), 34u);
    // Comparing whole lists catches a name that is left out, posted twice or out of place.
    EXPECT_EQ(heard, TGDBNotificationList());
}

TEST(DrawingNotifications, ADrawingTellsOfItsBeginningAndItsEnd)
{
    std::vector<QString> heard;
    std::vector<Platform::NotificationObserver> observers;
    for (const char* name :
         {"TGDBWillNewNotification", "TGDBDidNewNotification", "TGDBWillDeleteNotification"})
        observers.push_back(NotificationCenter::Default().Observe(name, [&heard](const Notification& n) {
            // The pointer must still lead to the drawing when its deletion is announced, so that
            // post has to come before the pointers are cleared.
            EXPECT_TRUE(n.info.value("TGDB").value<TGPtr<TGDB>>());
            heard.push_back(n.name);
        }));
    auto db = std::make_unique<TGDB>();
    SetActiveDrawingWindow(db.get());
    // This pointer does not keep the drawing alive; it turns null when the drawing is deleted.
    const TGPtr<TGDB> held = db.get();
    db->InvalDrawingRect({0, 0, 1, 1});
    db.reset();
    EXPECT_THAT(heard, ElementsAre("TGDBWillNewNotification", "TGDBDidNewNotification",
                                   "TGDBWillDeleteNotification"));
    EXPECT_FALSE(held);
    EXPECT_FALSE(ActiveDrawingWindow());
    EXPECT_EQ(held->Zoom(), 1) << "a drawing that is gone answers with defaults";
    EXPECT_FALSE(held->CurrentLayer());
}

TEST(DrawingNotifications, ABlinkingObjectIsTheSameAfterwards)
{
    TGDB db;
    DrawLines(db, {10, 20});
    const TGUUID id = FindLine(db, 10)->UUID();
    Redraws redraws(db);
    WinkObject(&db, FindLine(db, 10));
    // Only a lower bound, so the number of blinks may grow without breaking the test.
    EXPECT_GE(redraws.rects.size(), 3u);
    EXPECT_EQ(FindLine(db, 10)->UUID(), id);
    // Closing an undo step afterwards shows that blinking left neither a spare copy nor a missing
    // line behind.
    db.SetUndo();
    EXPECT_THAT(Heights(db), ElementsAre(10, 20));
}
