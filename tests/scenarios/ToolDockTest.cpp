/*
 * Presses the buttons that a tool shows near the bottom of the window, by mouse, by keyboard and
 * directly, and checks what changes. The first tests lend a sample tool to an existing pickboard
 * item. Its callbacks write to one global struct, reset by Take(), which tells whether a press
 * reached a button, the options dialog or the paper. The last test visits the real tools and
 * compares each press with the controls of their open options dialog.
 */
#include "TessagramPro/Docks/ToolDock.h"
#include "EveryTool.h"
#include "Harness/Pictures.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"

#include <QComboBox>
#include <QMenu>
#include <QToolButton>

namespace {

struct
{
    bool byDiameter = false;
    short sides = 6;
    int pressesOnPaper = 0;
} gTool;

// exec() blocks until something closes the dialog, and only then is the change made, so sides goes
// from 6 to 7 on return.
void SidesDialog(TGPtr<TGDB>)
{
    QDialog().exec();
    ++gTool.sides;
}

struct SampleDock : ToolDock
{
    SampleDock() : ToolDock({Segments(kByFlats, gTool.byDiameter), Number(gTool.sides), Gear()}) {}
};

const ToolProcedures kWithoutOptions{
    .draw = [](TGPtr<TGDB>, TGPoint) { return ++gTool.pressesOnPaper > 0; },
    .dock = MakeDock<SampleDock>,
};

class Docks : public Scenario
{
protected:
    // The body runs before the members are destroyed, so the item has its own tool back while
    // mAdapter still exists. Another tool is chosen first, so the swap does not happen under the
    // tool in use.
    ~Docks() override
    {
        Choose(selectionToolID);
        mItem->SetDrawingTool(mOwnTool);
    }

    void Take(const ToolProcedures& procedures)
    {
        gTool = {};
        mItem->SetDrawingTool(mAdapter.emplace(procedures).bridge());
        Choose(pointsOnCurveToolID);
    }
    /// A point at the height of the buttons, this many pixels from the center of the window.
    TGPoint OnDock(double pixels) const
    {
        // The offset is in window pixels, so it is divided by the zoom: 25 pixels up are 6.25
        // drawing units at zoom 4.
        return db->ViewRect().BottomMid() + TGPoint(pixels, -25) / db->Zoom();
    }
    /// Only the buttons, without the area around them, which changes with the view.
    QImage SeenButtons()
    {
        // Covers pixels -30 to 7 from the center, so the segments at -26 and -3 are in the picture
        // and the gap at 11 is not.
        return Seen().copy(QRect(At(OnDock(0)).toPoint() + QPoint(-30, -10), QSize(38, 20)));
    }

    // Without a button for options, the row of buttons is 82 pixels wide.
    static constexpr double kLeftSegment = -26, kRightSegment = -3, kGap = 11;

private:
    TGPickboardItemRef mItem = TGPickboard::GetToolByToolID(pointsOnCurveToolID);
    std::shared_ptr<TGTool> mOwnTool = mItem->DrawingTool();
    std::optional<TGTX9ToolAdapter> mAdapter;
};

} // namespace

TEST_F(Docks, AreSeenAndPressedInOnePlaceInEveryView)
{
    Take(kWithoutOptions);
    QImage chosen;
    for (const auto& [corner, zoom] :
         {std::pair{TGPoint(0, 0), 1.0}, {{333.3, 217.7}, 4}, {{90, 70}, 0.75}}) {
        SCOPED_TRACE(zoom);
        window->showView(corner, zoom);
        db->SetGridSnap(true); // must not move clicks on the buttons
        Click(OnDock(kLeftSegment));
        EXPECT_FALSE(gTool.byDiameter);

        // With the pointer already there, any hover look is in the first picture too, and the
        // difference comes from the press.
        Move(OnDock(kRightSegment));
        const QImage before = SeenButtons();
        player->Click(At(OnDock(kRightSegment))).Run();
        EXPECT_TRUE(gTool.byDiameter);
        EXPECT_NE(SeenButtons(), before) << "at once";
        if (chosen.isNull())
            chosen = SeenButtons();
        EXPECT_TRUE(SamePicture(SeenButtons(), chosen, u"Dock"_qs));
    }
    EXPECT_EQ(gTool.pressesOnPaper, 0);
    Click(OnDock(kGap));
    EXPECT_EQ(gTool.pressesOnPaper, 1);
}

TEST_F(Docks, AreReachedWithoutAMouse)
{
    Take(kWithoutOptions);
    player->KeyDown(Qt::Key_Shift).KeyDown(Qt::Key_Backtab).KeyUp(Qt::Key_Backtab).KeyUp(Qt::Key_Shift);
    player->Do([] {
        const auto* const menu = qobject_cast<QMenu*>(QApplication::activePopupWidget());
        ASSERT_TRUE(menu);
        EXPECT_EQ(menu->accessibleName(), CurrentTool()->ToolDisplayName());
        EXPECT_TRUE(menu->actions()[0]->isChecked());
        EXPECT_FALSE(menu->actions()[1]->isChecked());
        EXPECT_FALSE(menu->actions()[1]->text().isEmpty());
    });
    player->KeyDown(Qt::Key_Down).KeyUp(Qt::Key_Down).KeyDown(Qt::Key_Return).KeyUp(Qt::Key_Return).Run();
    EXPECT_TRUE(gTool.byDiameter);
    EXPECT_EQ(gTool.pressesOnPaper, 0);
    EXPECT_FALSE(InEntry());
}

TEST_F(Docks, ADoubleClickKeepsTheTool)
{
    Take(kWithoutOptions);
    DoubleClick(OnDock(kRightSegment));
    EXPECT_TRUE(gTool.byDiameter);
    EXPECT_EQ(Chosen(), pointsOnCurveToolID);
    EXPECT_FALSE(document->isEdited());
}

TEST_F(Docks, AGearIsThereForOptionsAndItsDialogLeavesNoDrag)
{
    ToolProcedures procedures = kWithoutOptions;
    procedures.options = SidesDialog;
    Take(procedures);
    const QPointF gear = At(OnDock(40)); // beside the buttons of a tool without options
    // The closing step must be queued in the same run: SidesDialog blocks in exec(), and the event
    // loop of the dialog has to play that step before the gesture can end.
    player->Move(gear).Press(gear).Release(gear).Do([] { QApplication::activeModalWidget()->close(); }).Run();
    EXPECT_EQ(gTool.sides, 7);
    EXPECT_FALSE(InEntry());

    const TGRect view = db->ViewRect();
    Move({300, 200});
    Click({300, 200});
    EXPECT_EQ(gTool.pressesOnPaper, 1);
    EXPECT_EQ(db->ViewRect(), view);
}

namespace {

struct EveryDock : EveryTool
{
    /// Presses each segment at the bottom of the window while the options dialog is open. Only what the
    /// dialog offers may change there. Calls `then` after each press.
    void PressAll(
        FWDialog& dialog, const std::function<void()>& then = [] {})
    {
        const QList<QWidget*> controls = dialog.findChildren<QWidget*>();
        // Holds one entry per widget in the fixed order of controls, so states before and after a
        // press compare by index. Widgets that are neither pop-ups nor buttons give 0 both times
        // and never count as changed.
        const auto look = [&] {
            dialog.Refresh();
            std::vector<std::pair<int, bool>> seen; // what each control shows, and whether it is offered
            for (const QWidget* const control : controls) {
                const auto* const button = qobject_cast<const QAbstractButton*>(control);
                const auto* const popUp = qobject_cast<const QComboBox*>(control);
                seen.emplace_back(popUp ? popUp->currentIndex() : button && button->isChecked(),
                                  control->isEnabled() && control->isVisibleTo(&dialog));
            }
            return seen;
        };
        for (const ToolDock::Row& row : FindToolCard(Chosen())->dock())
            for (short segment = 1; row.button.IsSegmented() && !row.button.Tip(segment).isEmpty();
                 ++segment) {
                const QString tip = row.button.Tip(segment);
                SCOPED_TRACE(qPrintable(dialog.windowTitle() + u": "_qs + tip));
                const auto before = look();
                row.press(db, {0, segment});
                const auto after = look();
                for (size_t i = 0; i < after.size(); ++i) {
                    if (after[i].first == before[i].first)
                        continue;
                    EXPECT_TRUE(before[i].second) << "is dimmed or hidden in the options";
                    // When the choice moves between two tool buttons, both have changed. The one
                    // going from 1 to 0 only had to be available; the one going to 1 must also
                    // carry the tip of the pressed segment.
                    if (qobject_cast<QToolButton*>(controls[qsizetype(i)]) && after[i].first)
                        EXPECT_EQ(controls[qsizetype(i)]->toolTip(), tip);
                }
                then();
            }
    }
};

} // namespace

TEST_F(EveryDock, OffersOnlyWhatTheOptionsOffer)
{
    dismissal.visit = [&](QDialog& shown) {
        auto& dialog = dynamic_cast<FWDialog&>(shown);
        // Each press is followed by a full round of presses, which reaches states that depend on
        // an earlier choice. Five segments make 5 + 25 = 30 presses.
        PressAll(dialog, [&] { PressAll(dialog); });
    };
    for (const TGPickboardItemRef& tool : BoundTools()) {
        const ToolCard* const card = FindToolCard(tool->ToolID());
        if (!card || !card->dock || !(card->options || card->dialog))
            continue;
        // PressAll() finds the dock through Chosen(), so the tool must be current before its
        // dialog opens.
        SetCurrentTool(tool);
        player->Do([&] { OpenToolOptions(tool->ToolID()); }).Run();
    }
}
