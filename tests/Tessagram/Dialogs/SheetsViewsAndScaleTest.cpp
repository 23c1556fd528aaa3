#include "Tessagram/Controls/RowList.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/DB/ViewRec.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Layers/TGSheet.h"
#include "scenarios/DialogScenario.h"

#include <QAbstractButton>
#include <QLineEdit>

using Dialogs = DialogScenario;

TEST_F(Dialogs, ASheetIsSavedUnderTheNameThatIsStillBeingTyped)
{
    db->Impl()->changedSinceSave = false;
    Run(cmdSaveSheet, Typing(u"Never"_qs), false);
    Run(cmdSheetsDialog, [](BMDialogBase&) {});
    EXPECT_TRUE(db->Sheets().empty());
    EXPECT_FALSE(document->isEdited());

    Run(cmdSaveSheet, Typing(u"Walls"_qs));
    ASSERT_EQ(db->Sheets().size(), 1u);
    EXPECT_EQ(db->Sheets()[0].SheetName(), u"Walls"_qs);
    EXPECT_EQ(db->CurrentSheet(), db->Sheets()[0].SheetID());
    EXPECT_TRUE(document->isEdited());
}

TEST_F(Dialogs, ViewsKeepTheirPlacesWhenTheyAreReorderedAndDeleted)
{
    for (const double zoom : {1, 2, 4}) {
        window->showView({0, 0}, zoom);
        Run(cmdStoreView, [](BMDialogBase&) {});
    }
    Run(cmdViewsDialog, [](BMDialogBase& dialog) {
        RowList& table = *dialog.findChild<RowList*>();
        emit table.rowsDropped({2}, 0);
        table.SelectRows({1});
        dialog.findChild<QAbstractButton*>("delete")->click();
    });
    ASSERT_EQ(db->Views().size(), 2u);
    EXPECT_EQ(db->Views()[0].Name(), u"Untitled View - 2"_qs);
    EXPECT_EQ(db->Views()[0].Zoom(), 4);
    EXPECT_EQ(db->Views()[1].Zoom(), 2);
}

TEST_F(Dialogs, AViewOfAnOldFileIsShownWhereItBegins)
{
    window->showView({300, 200}, 2);
    ViewRec view = db->GetCurrentView();
    view.SetFocusRect({});
    window->showView({0, 0}, 1);
    db->ShowView(view);
    EXPECT_NEAR(db->Zoom(), 2, 0.01);
    EXPECT_NEAR(document->visibleRect().left, 300, 1);
    EXPECT_NEAR(document->visibleRect().top, 200, 1);
}

TEST_F(Dialogs, TheSelectionIsScaledAboutItsMiddleAndTheFactorRemembered)
{
    Given({BoxShape(TGObjectType::rect, {100, 100, 200, 140})});
    PerformCommand(cmdSelectAll);
    Run(cmdScale, Typing(u"2"_qs, "mX"));
    EXPECT_EQ(Objects()[0].Bounds(), TGRect(50, 100, 250, 140));
    Run(cmdScale, [](BMDialogBase&) {});
    EXPECT_EQ(Objects()[0].Bounds(), TGRect(-50, 100, 350, 140));
    Undo();
    EXPECT_EQ(Objects()[0].Bounds(), TGRect(50, 100, 250, 140));
    Run(
        cmdScale,
        [](BMDialogBase& dialog) {
            Enter(dialog, "mX", u"0"_qs);
            EXPECT_EQ(dialog.findChild<QLineEdit*>("mX")->text(), "2.0000") << "it would press all flat";
        },
        false);
    db->GetRuler()->SetZeroPt({50, 0});
    Run(cmdScale, Typing(u"0"_qs, "centerX"));
    EXPECT_EQ(Objects()[0].Bounds(), TGRect(50, 100, 450, 140))
        << "its center is counted from the zero point";
    for (const bool pointsUp : {true, false}) {
        db->SetVerticalAxisFlipped(pointsUp);
        Run(cmdScale, [](BMDialogBase& dialog) {
            dialog.findChild<QAbstractButton*>("relative1")->click();
            Enter(dialog, "mY", u"2"_qs);
            Enter(dialog, "offsetY", u"1"_qs);
        });
        EXPECT_EQ(Objects()[0].Bounds().MidPt().v > 120, pointsUp) << "away from the center";
        Undo();
    }
}
