/*
 * Writes a view record and reads it back, once in full and once as version 72, and compares what
 * survives.
 */
#include "Tessagramdb/DB/ViewRec.h"

#include "Tessagramdb/RecordStreams.h"

TEST(ViewRec, KeepsWhatTheVersionHolds)
{
    ViewRec view(u"Küche"_qs);
    view.SetZoom(2.5);
    view.SetOrigin({10.25, -20});
    view.SetFocusRect({1, 2, 3, 4});
    const ViewRec copy = Streamed(view);
    EXPECT_EQ(Written(copy), Written(view));
    EXPECT_EQ(copy.FocusRect(), view.FocusRect());

    const ViewRec old = Streamed(view, 72);
    EXPECT_EQ(old.Name(), view.Name());
    EXPECT_EQ(old.Zoom(), 2.5);
    // Version 72 keeps whole points, so 10.25 returns as 10.
    EXPECT_EQ(old.Origin(), TGPoint(10, -20));
    EXPECT_TRUE(old.FocusRect().Null());
}
