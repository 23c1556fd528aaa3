// Pictures of every kind of door, for visual checks.

#include "Harness/Pictures.h"
#include "Strokeworks/ScopeGuards.h"
#include "TessagramDoorsWindows/Doors/DoorBtnDock.h"
#include "TessagramDoorsWindows/Doors/DoorJob.h"
#include "TessagramDoorsWindows/Walls/WallOptionsPane.h"
#include "TessagramPro/Sheet.h"
#include "scenarios/Scenario.h"

namespace {

using Change = std::function<void(aDoorSet&)>;

// Draws doors into an image, through DoorJob or the dock's button, and compares the pictures. Each
// cell starts from a fresh aDoorSet that one column's change and one row's change then alter, so a
// test needs only two lists of changes.
class DoorSheet : public Scenario
{
protected:
    DoorSheet() { Choose(kDoorToolID); }

    /// Draws a cell for each combination of a column and a row.
    static QImage Table(const std::vector<Change>& columns, const std::vector<Change>& rows, QSize cell,
                        const std::function<void(const aDoorSet&, Sheet&)>& draw)
    {
        Sheet sheet({cell.width() * int(columns.size()), cell.height() * int(rows.size())});
        const StCurrentContext current(&sheet.context);
        for (int row = 0; row < std::ssize(rows); ++row) {
            for (int column = 0; column < std::ssize(columns); ++column) {
                aDoorSet set;
                // The column's change comes first, so the row wins where both set the same field.
                columns[column](set);
                rows[row](set);
                // Puts the context back after each cell. Without it the translations would add up
                // from cell to cell.
                const StContextState state;
                sheet.context.Concat(QTransform::fromTranslate(column * cell.width(), row * cell.height()));
                // Leaves 2 units free on the left and right, so a cell 220 wide is drawn from 2 to
                // 218 and no wall runs into its neighbour.
                sheet.context.ClipToRect(QRectF({2, 0}, cell - QSize(4, 0)));
                draw(set, sheet);
            }
        }
        // A deep copy, because the sheet ends with this function.
        return sheet.image.copy();
    }
    static QImage Samples(const std::vector<Change>& columns, const std::vector<Change>& rows)
    {
        // The sheet goes unused because Table has made its context the current one, and
        // DrawOpeningSample is given no other.
        return Table(columns, rows, {220, 160}, [](const aDoorSet& set, Sheet&) {
            DoorJob job;
            job.GetSampleDoorInfo(set, 150);
            TGObjectList sample;
            job.GetOurDoors({110.5, 120.5}, sample);
            DrawOpeningSample(sample);
        });
    }

    static Change Type(aDoorType type, short leaves = 1)
    {
        // Captures by value, since the change is called after these arguments are gone.
        return [=](aDoorSet& set) { set.DoorType = type, set.NbrDoors = leaves; };
    }
    static Change Frame(aDoorFrame frame, bool stop, aDoorDetail sill, bool depth = false)
    {
        return [=](aDoorSet& set) {
            set.Frame = frame, set.HasStop = stop, set.Detail = sill, set.DoDepth = depth;
        };
    }
    static Change Open(aDoorAngle angle)
    {
        return [=](aDoorSet& set) { set.DoorAngle = angle; };
    }

    // The order gives the columns of the pictures, so moving an entry changes what is compared.
    const std::vector<Change> kTypes = {Type(kHingedDoor),  Type(kBifoldDoor),   Type(kPocketDoor),
                                        Type(kSlidingDoor), Type(kOverheadDoor), Type(kNoDoor)};
    const std::vector<Change> kLeaves = {Type(kHingedDoor),    Type(kHingedDoor, 2), Type(kBifoldDoor),
                                         Type(kBifoldDoor, 3), Type(kPocketDoor, 2), Type(kSlidingDoor, 3)};
};

TEST_F(DoorSheet, EveryTypeWithEveryFrame)
{
    EXPECT_TRUE(MatchesPicture(
        Samples(kTypes, {Frame(kPlainJamb, false, kNoSill), Frame(kPlainFrame, true, kSillOnSecondFace),
                         Frame(kBoxFrame, true, kSillOnFirstFace), Frame(kWrapFrame, true, kFlushSills),
                         Frame(kPlainJamb, true, kSillOnFirstFace, true)}),
        "TypesAndFrames", kEveryStroke));
}

TEST_F(DoorSheet, LeavesAnglesAndLines)
{
    const Change existing = [](aDoorSet& set) { set.Existing = true; };
    const Change hidden = [](aDoorSet& set) { set.LineStyle = kHiddenDoorLines; };
    const Change thin = [](aDoorSet& set) { set.DoorThick = 0, set.DoorAngle = kOpen45; };
    EXPECT_TRUE(MatchesPicture(Samples(kLeaves, {Open(kOpen30), Open(kOpen180), existing, hidden, thin}),
                               "Leaves", kEveryStroke));
}

TEST_F(DoorSheet, TheSampleIsTheSameWhetherOrNotTheWallIsTrimmed)
{
    const Change covered = [](aDoorSet& set) { set.TrimWall = false; };
    // The empty change keeps TrimWall as aDoorSet sets it. The two images are compared with each
    // other, not with a stored picture.
    EXPECT_EQ(Samples(kTypes, {covered}), Samples(kTypes, {[](aDoorSet&) {}}));
}

TEST_F(DoorSheet, TheDocksButtonShowsTheSettings)
{
    std::vector<Change> doors = kTypes;
    doors.insert(doors.end(), kLeaves.begin(), kLeaves.end());
    const auto button = [](const aDoorSet& set, Sheet& sheet) {
        // The button is not handed the set, so the global has to be assigned before Draw. It keeps
        // the last cell's settings after the test.
        gDoorSet = set;
        FernDoorButton(2, 23, {46, 24}).Draw(sheet.env, {4, 4, 46, 24}, nullptr, set.DoorAngle == kOpen30);
    };
    // A cell of 54 by 32 leaves 4 units on each side of a button of 46 by 24.
    EXPECT_TRUE(MatchesPicture(Table(doors, {Open(kOpen90), Open(kOpen45), Open(kOpen30)}, {54, 32}, button),
                               "DockButtons", kEveryStroke));
}

} // namespace
