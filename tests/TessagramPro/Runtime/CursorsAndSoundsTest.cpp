/*
 * Checks the cursors and sounds that tools use. Cursors are drawn side by side and compared with a
 * stored picture, or compared with the current cursor after a call that should change it. Sounds
 * are collected in a list of what was heard, so that both their variety and their absence can be
 * checked.
 */
#include "Harness/Pictures.h"
#include "Platform/Defaults.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/ToolBench.h"
#include "Tessagramdb/ToolsInHand.h"

#include <QPainter>

namespace {

struct NamedCursor
{
    const char* name;
    QCursor (*get)();
};

// Name and function come from the same entry of the list, so a cursor added there is tested too.
// Its place in the list decides its cell, and one put in the middle moves all later cells of the
// picture.
const NamedCursor kCursors[] = {
#define TG_CURSOR(name, x, y, recipe) {#name, Fernworks::name},
#include "TessagramPro/Runtime/ToolCursors.inc"
#undef TG_CURSOR
};

} // namespace

TEST(ToolCursors, AllOnOneSheet)
{
    // The sheet has 18 columns and 10 rows. A cursor after the 180th would be painted outside it
    // and go unnoticed by the picture.
    constexpr int kCell = 36, kColumns = 18;
    QImage sheet(kCell * kColumns, kCell * 10, QImage::Format_RGB32);
    sheet.fill(QColor(200, 205, 210));
    QPainter painter(&sheet);
    for (int i = 0; const NamedCursor& cursor : kCursors) {
        EXPECT_FALSE(cursor.get().pixmap().isNull()) << cursor.name;
        painter.drawPixmap(i % kColumns * kCell, i / kColumns * kCell, cursor.get().pixmap());
        ++i;
    }
    painter.end();
    EXPECT_TRUE(MatchesPicture(sheet, "Cursors", kEveryStroke));
}

TEST(ToolCursors, PointToolsShowWhatTheyWillMove)
{
    // With no points to move, the plain arrow appears in spite of the first argument.
    SetAMovePtsCursor(true, 0);
    EXPECT_EQ(Platform::CurrentCursor().shape(), Qt::ArrowCursor);
    SetAMovePtsCursor(true, 3);
    EXPECT_EQ(Platform::CurrentCursor(), Fernworks::plusWithExposionAndHandles());
    SetAMovePtsCursor(false, 3);
    EXPECT_EQ(Platform::CurrentCursor(), Fernworks::plusWithExplosion());
}

TEST(ToolCursors, SayThatAShiftClickPutsTheToolDownOnlyWhereItDoes)
{
    const KeyInHand shift(KeyInHand::kShift);
    for (const bool puts : {true, false}) {
        const Platform::TemporaryDefault preference("TX10_ShiftClickResetsPalette", puts);
        SetToolCursor(Fernworks::knifeE());
        EXPECT_EQ(Platform::CurrentCursor(), puts ? Fernworks::fallOutCursor() : Fernworks::knifeE());
    }
}

TEST(ToolSounds, EachHasAFileOfItsOwnAndMuteSilencesAll)
{
    HeardSounds heard;
    for (const auto play :
         {PlayClosePolySnd, PlayDownCountSnd, PlayDropSnd, PlayExtendSnd, PlayIsOkaySnd, PlayMiniDownCountSnd,
          PlayMiniUpCountSnd, PlayMissedPickSnd, PlayMissedPickSpecialSnd, PlayNeedleSnd, PlayPickSound,
          PlayPopSnd, PlaySipSnd, PlaySnipSnd, PlaySquiggleSnd, PlaySwitchSnd, PlayTapSnd, PlayUpCountSnd})
        play();
    // Two functions that shared a file would leave fewer than 18 entries here.
    heard.removeDuplicates();
    EXPECT_EQ(heard.size(), 18);

    heard.clear();
    PlayFWSound("/NoSuchSnd.aiff");
    // Muting outlives this test unless it is taken back.
    SetMuteSounds(true);
    PlayTapSnd();
    SetMuteSounds(false);
    EXPECT_TRUE(heard.isEmpty());
}
