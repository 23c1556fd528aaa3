/*
 * Tests that what is pasted at the mouse, or placed from a file, lands where the user clicks. The
 * fixture copies an L of two lines before each test; the tests then paste it, or write the same
 * bytes to a file and place that, and click at (400, 300). Options are read from TGUserDefaults,
 * so each has to be set before the command that uses it. A click counts as finished once the
 * Selection Tool is back.
 */
#include "Harness/SavedDrawing.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Documents/Files/ImportFiles.h"
#include "Tessagram/Tools/ActiveTool.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "ToolScenario.h"

#include <QAbstractButton>
#include <QClipboard>
#include <QFile>
#include <QMimeData>
#include <QTemporaryDir>

namespace {

/// An L in the box from (100, 100) to (160, 140).
Shapes Corner(const TGPoint& by = {})
{
    return {LineShape(TGPoint(100, 100) + by, TGPoint(100, 140) + by),
            LineShape(TGPoint(100, 140) + by, TGPoint(160, 140) + by)};
}

struct PlaceTools : ToolScenario
{
    // Leaves the L both in the drawing and on the clipboard. Tests that need an empty drawing call
    // db->Clear(), after which the clipboard still holds the copy.
    PlaceTools()
    {
        Given(Corner());
        PerformCommand(cmdSelectAll);
        PerformCommand(cmdCopy);
    }
    static void TakeUp(const QByteArray& drawing)
    {
        // The folder and its file are deleted on return, so the tool must have read the whole
        // drawing by the time PlaceFile comes back.
        const QTemporaryDir folder;
        QFile file(folder.filePath(u"corner.tx10"_qs));
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(drawing);
        file.close();
        ASSERT_TRUE(PlaceFile(file.fileName()));
    }
    void PlaceTheCorner()
    {
        TakeUp(QGuiApplication::clipboard()->mimeData()->data(TGPasteboardTypeTGDB10));
        ClickAndBePutDown();
    }
    void ClickAndBePutDown()
    {
        Click({400, 300});
        // The tool is put down by way of the event loop, so events are processed until that has
        // happened.
        while (Chosen() != selectionToolID)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    }
};

} // namespace

TEST_F(PlaceTools, ThePlacementPointLandsOnTheClick)
{
    // The second value is the way from the L to its copy: the click at (400, 300) less the chosen
    // point of the box from (100, 100) to (160, 140). The middle is (130, 120), which gives (270,
    // 180).
    const std::pair<TGPointSelector, TGPoint> cases[] = {{TGPointSelector::TopLeft, {300, 200}},
                                                         {TGPointSelector::Middle, {270, 180}},
                                                         {TGPointSelector::BottomRight, {240, 160}}};
    for (const auto& [point, way] : cases) {
        TGUserDefaults::SetPasteSpecialPlacePoint(int(point));
        TGUserDefaults::SetPlaceToolPlacementPoint(int(point));
        const auto paste = [&] {
            PerformCommand(cmdPasteAtMouse);
            ClickAndBePutDown();
        };
        Expect({}, selectionToolID, paste, Corner(way));
        Expect(
            {}, selectionToolID, [&] { PlaceTheCorner(); }, Corner(way));
    }
}

TEST_F(PlaceTools, SeveralObjectsCanBePlacedAsOnePicture)
{
    TGUserDefaults::SetPlaceToolMultipleObjects(false);
    TGUserDefaults::SetPlaceToolPlacementPoint(int(TGPointSelector::Middle));
    db->Clear();
    PlaceTheCorner();
    // Set back before the assertion, which would leave the test at once if it failed.
    TGUserDefaults::SetPlaceToolMultipleObjects(true);
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_NEAR(Objects()[0].Bounds().MidPt().h, 400, 0.01);
    EXPECT_NEAR(Objects()[0].Bounds().Width(), 60, 8);
}

TEST_F(PlaceTools, WhatIsPastedAtScaleIsShownInTheSizeThatComes)
{
    db->Clear();
    db->CurrentLayer()->SetEffectiveScale(2);
    TGUserDefaults::SetPasteSpecialPlacePoint(int(TGPointSelector::TopLeft));
    TGUserDefaults::SetPasteSpecialPasteAtScale(true);
    PerformCommand(cmdPasteAtMouse);
    Move({420, 310});
    const TGRect shown = DrawingToolOf(CurrentTool())->constructionItemBounds();
    // At scale 2 the L of 60 by 40 comes as 30 by 20. With its top left corner on the pointer at
    // (420, 310), its middle is at (435, 320).
    EXPECT_EQ(shown.MidPt(), TGPoint(435, 320));
    EXPECT_NEAR(shown.Width(), 30, 2);
    ClickAndBePutDown();
    TGUserDefaults::SetPasteSpecialPasteAtScale(false);
    EXPECT_TRUE(SameShapes(Objects(), {LineShape({400, 300}, {400, 320}), LineShape({400, 320}, {430, 320})}));
    // A paste at scale keeps the lengths and brings no remark; the same paste with the option off
    // must bring one.
    EXPECT_EQ(ToolRemark(), "");
    PerformCommand(cmdPasteAtMouse);
    ClickAndBePutDown();
    EXPECT_TRUE(ToolRemark().startsWith(kLengthsHaveChanged)) << "also after the tool is put down";
}

TEST_F(PlaceTools, TheContentsFollowThePointerBeforeTheClick)
{
    db->Clear();
    PerformCommand(cmdPasteAtMouse);
    Move({400, 300});
    const QImage here = Seen();
    Move({450, 300});
    EXPECT_NE(Seen(), here);
    // The picture under the pointer is feedback only; nothing is stored before the click.
    EXPECT_TRUE(Objects().empty());
}

TEST_F(PlaceTools, LockedLayersAreShownAndWhatIsHiddenStaysWithTheRest)
{
    TGDB plan;
    // Together the three lines fill the box from (100, 100) to (160, 140): one on a locked layer,
    // one plain, and a hidden one that lies inside the box of the others.
    plan.CurrentList().Append(&plan, LineShape({100, 100}, {100, 140}));
    plan.CurrentLayer()->SetLocked(true);
    plan.AddLayer();
    plan.CurrentList().Append(&plan, LineShape({140, 140}, {160, 140}));
    plan.CurrentList().Append(&plan, LineShape({120, 110}, {120, 130}))->SetHidden(true);
    TGUserDefaults::SetPlaceToolPlacementPoint(int(TGPointSelector::TopLeft));
    db->Clear();
    TakeUp(Saved(plan));
    Move({400, 300});
    // The middle is (30, 20) from the top left corner. Had the locked line been left out, the box
    // would start at (140, 140) and the middle would be at (410, 300).
    EXPECT_EQ(DrawingToolOf(CurrentTool())->constructionItemBounds().MidPt(), TGPoint(430, 320));

    ClickAndBePutDown();
    // The third line was placed hidden, as it was in the file, and is shown here for the
    // comparison.
    PerformCommand(cmdShowAllObjects);
    EXPECT_TRUE(SameShapes(Objects(), {LineShape({400, 300}, {400, 340}), LineShape({440, 340}, {460, 340}),
                                       LineShape({420, 310}, {420, 330})}));
}

TEST_F(PlaceTools, OKClosesTheWindowsOfOptions)
{
    for (const qint64 command : {cmdPasteOptions, cmdPlaceAreaOptions}) {
        Show(document);
        ASSERT_TRUE(PerformCommand(command));
        player->Run();
        const QWidget* const options = QApplication::activeWindow();
        if (auto* const totals = options->findChild<QAbstractButton*>(u"cumulativeTotalButton"_qs)) {
            // Clicked twice, so that the setting does not stay on for what follows.
            totals->click();
            EXPECT_TRUE(TGUserDefaults::Cumulative());
            totals->click();
        }
        auto* const ok = options ? options->findChild<QAbstractButton*>(u"ok"_qs) : nullptr;
        ASSERT_TRUE(ok);
        ok->click();
        EXPECT_FALSE(options->isVisible());
    }
}
