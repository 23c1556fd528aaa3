/*
 * Sets values of a drawing and checks what is stored, what is derived from it and who is told.
 * Many setters limit or compare their input first, so the tests look at both the resulting value
 * and the number of posts, which Posts counts for one drawing. Several tests depend on order: a
 * counter or the saved mark is reset after the preparation, so that only the step under test
 * shows. Some also change settings outside the drawing, such as the default locale or the shared
 * title field.
 */
#include "Tessagramdb/Lines.h"

#include "Harness/AlertAnswers.h"
#include "Platform/Clock.h"
#include "Platform/NotificationCenter.h"
#include "Platform/PrintInfo.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGEdgeInsets.h"
#include "Tessagramdb/DB/ViewRec.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Dimensions/TypedValues.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Edit/EditHandler.h"
#include "Tessagramdb/Layers/TGSheet.h"

#include <gmock/gmock.h>

#include <QLabel>
#include <QLocale>

using testing::ElementsAre;

namespace {

/// Counts how often a drawing posts a notification.
class Posts
{
public:
    Posts(TGDB& db, const char* name)
        : mObserver(Platform::NotificationCenter::Default().Observe(name, db.DBValue(),
                                                                    [this](const auto&) { ++count; }))
    {
    }

    // Initialized before the observer, because members are built in the order of declaration and
    // the callback writes to it.
    int count = 0;

private:
    Platform::NotificationObserver mObserver;
};

} // namespace

TEST(DrawingValues, TheCanvasIsNeverSmallerThanTheDrawing)
{
    TGDB db;
    const Posts canvas(db, "TGDBCanvasSizeChangedNotification");
    db.SetDrawingSize({-5, 100'000});
    // Each side is limited by itself: -5 rises to 0 and 100,000 falls to 72,000.
    EXPECT_EQ(db.DrawingSize(), TGPoint(0, 72'000));
    EXPECT_GE(db.CanvasSize().v, 72'000);
    db.SetDrawingSize({300, 200});
    db.SetCanvasSize({100, 100});
    EXPECT_EQ(db.CanvasSize(), TGPoint(300, 200));
    const int posted = canvas.count;
    // The request differs from the stored 300 by 200, but is raised to it again. Nothing changes
    // in the end, so nothing may be posted.
    db.SetCanvasSize({100, 100});
    EXPECT_EQ(canvas.count, posted);
}

TEST(DrawingValues, PrintingTakesTheDrawingTheSelectionOrTheWindow)
{
    TGDB db;
    db.SetDrawingSize({300, 200});
    DrawLines(db, {50});
    // The line starts left of the drawing, so the selection has to be cut off at 0 there.
    FindLine(db, 50)->SetLinePts({-100, 50}, {100, 50});
    db.SetViewRect({250, 150, 400, 400});
    EXPECT_EQ(db.PrintRect(TGPrintSource::drawing), TGRect(0, 0, 300, 200));
    // The view reaches to 400 by 400, but only the part inside the drawing is printed, hence 300
    // and 200.
    EXPECT_EQ(db.PrintRect(TGPrintSource::window), TGRect(250, 150, 300, 200));
    db.UnselectAll();
    EXPECT_EQ(db.PrintRect(TGPrintSource::selection), TGRect(0, 0, 300, 200)) << "nothing is selected";
    Select(db, {50});
    const TGRect selected = db.PrintRect(TGPrintSource::selection);
    EXPECT_EQ(selected.left, 0);
    // The tolerance leaves room for the thickness of the line.
    EXPECT_NEAR(selected.right, 100, 2);
    FindLine(db, 50)->SetShadow(TGSharedResource<TGShadow>(TGShadow(0.5, {20, -10}, 4, kBlackColor())));
    // The shadow is moved 20 to the right and blurred, so it reaches past 100 + 20.
    EXPECT_GT(db.PrintRect(TGPrintSource::selection).right, 120);
    EXPECT_NEAR(db.ObjectExtents().right, 100, 2) << "the shadow is no part of the object";
    // A value outside the enumeration gives an empty rectangle.
    EXPECT_TRUE(db.PrintRect(TGPrintSource(7)).Null());
}

TEST(DrawingValues, MarginsAndScaleLeaveThePrintableArea)
{
    TGDB db;
    const TGPoint paper = db.PaperSize();
    db.SetUsePrinterMargins(false);
    db.SetPrintMargins({10, 20, 30, 40});
    db.SetPrintScale(2);
    // The margins run top, left, bottom, right: 20 + 40 = 60 comes off the width and 10 + 30 = 40
    // off the height. At scale 2 the rest holds only half as much of the drawing each way.
    EXPECT_EQ(db.PrintableSize(), TGPoint((paper.h - 60) / 2, (paper.v - 40) / 2));
    db.SetPrintScale(1);
}

TEST(DrawingValues, TheUnitsFollowTheScaleOfTheCurrentLayer)
{
    TGDB db;
    TGUnitRecord units(kMetres, 2);
    units.SetScale(100);
    const Posts posts(db, "TGDBUnitsChangedNotification");
    db.SetDefaultUnits(units);
    // Giving back the same units must not post again, so the count stays at 1.
    db.SetDefaultUnits(db.DefaultUnits());
    EXPECT_EQ(posts.count, 1);
    EXPECT_EQ(db.EffectiveUnits().Scale(), 100);

    // The new layer becomes the current one, and its own scale replaces that of the drawing's
    // units in EffectiveUnits.
    db.AddLayer()->SetEffectiveScale(20);
    EXPECT_EQ(db.EffectiveUnits().Scale(), 20);
    units.SetScale(50);
    db.SetDefaultUnits(units);
    EXPECT_EQ(db.EffectiveUnits().Scale(), 20) << "the layer has a scale of its own";
    db.ChangeCurrentLayer(0UL);
    // The first layer has no scale of its own, so the 50 set meanwhile shows up as soon as it is
    // current again.
    EXPECT_EQ(db.EffectiveUnits().Scale(), 50);
    db.SetGlobalCordPt({3, 4});
    EXPECT_EQ(db.DefaultUnits().GlobalCoordinatePt(), TGPoint(3, 4));
}

TEST(DrawingValues, HoweverALayerBecomesCurrentTheRulersFollowAndWindowsAreTold)
{
    // Each way ends with the second layer, the one with scale 50, as the current one. A new way of
    // changing the current layer belongs in this table.
    void (*const ways[])(TGDB&) = {
        [](TGDB& db) { db.ChangeCurrentLayer(1UL); },
        [](TGDB& db) { db.DeleteLayer(0, false); },
        [](TGDB& db) { db.SwapLayer(0, 1); },
        [](TGDB& db) {
            TGSheet sheet = CreateSheet(&db, "Reversed");
            std::ranges::reverse(sheet.AliasList());
            sheet.SetCurrentLayer(db.GetLayer(1)->LayerID());
            ChooseSheet(&db, sheet);
        },
    };
    for (const auto& way : ways) {
        TGDB db;
        db.AddLayer()->SetEffectiveScale(50);
        db.ChangeCurrentLayer(0UL);
        // Created after the preparation, since adding the layer and going back may post as well.
        const Posts posts(db, "TGDBUnitsChangedNotification");
        way(db);
        // The pointer difference is the index of the way, which tells a failure apart in the loop.
        EXPECT_EQ(db.GetRuler()->Scale(), 50) << &way - ways;
        EXPECT_EQ(posts.count, 1) << &way - ways;
    }
}

TEST(DrawingValues, ATypedNudgeKeepsItsLengthInNewUnits)
{
    // The texts use a decimal point, so the result must not hang on the locale of the machine.
    QLocale::setDefault(QLocale(QLocale::English));
    // 12.5 mm in points, about 35.43.
    constexpr double kTyped = 12.5 / 25.4 * 72;
    TGDB db;
    db.SetDefaultUnits(TGUnitRecord(kMillimetres, 2));
    db.SetNudgeStrings({"5", "2 cm", "12.5"});
    db.SetNudgeString("12.5");
    // The text becomes a distance only here, read in the current units.
    db.UpdateNudgeValue();
    EXPECT_NEAR(db.NudgeAmount(), kTyped, 1e-9);
    for (const EUnits units : {kMetres, kFeetAndInches, kInches, kMillimetres}) {
        db.SetDefaultUnits(TGUnitRecord(units, 2));
        EXPECT_NEAR(db.NudgeAmount(), kTyped, 1e-9);
        // The text is rounded and gets a wider tolerance than the distance. The units change four
        // times in a row, so a distance taken from the rounded text each time would drift.
        EXPECT_NEAR(StringToUnits(db.NudgeString(), db.EffectiveUnits()), kTyped, 0.01) << units;
        EXPECT_EQ(db.NudgeStrings()[1], "2 cm");
        // Plain numbers are rewritten, 5 mm as 0.005 m, while a text that names its unit means the
        // same everywhere and stays.
        if (units == kMetres)
            EXPECT_EQ(db.NudgeStrings(), (QStringList{"0.005", "2 cm", "0.0125"}));
    }

    db.SetNudgeString("12.5");
    db.SetDefaultDrawingScale(50);
    // At scale 50 the typed length is measured in the real world, so on the drawing it shrinks to
    // 35.43 / 50, about 0.71 points.
    EXPECT_NEAR(db.NudgeAmount(), kTyped / 50, 1e-9);
    db.SetNudgeString("2");
    db.SetDefaultDrawingScale(1);
    // Read as 2 mm at scale 1, the text would give about 5.67 points; the earlier 0.71 has to win.
    EXPECT_NEAR(db.NudgeAmount(), kTyped / 50, 1e-9) << "a short text follows the distance";
}

TEST(DrawingValues, ColorTablesAreCopiedAndCut)
{
    TGDB db;
    const auto colors = std::make_shared<SharedResourceTable<TGColor>>();
    colors->resize(300, kRedColor());
    db.SetColorTable(colors);
    EXPECT_EQ(db.ColorTable()->size(), 256u);
    // The table is handed over by shared pointer, so cutting it in place would shorten the
    // caller's table as well.
    EXPECT_EQ(colors->size(), 300u);
}

TEST(DrawingValues, OnlyChangesOfTheDrawingCountAsUnsaved)
{
    TGDB db;
    db.Sheets() = {CreateSheet(&db, "Plan")};
    // Changed after the sheet was made, so that choosing the sheet really has to put the opacity
    // back to 1. Even that change of a layer does not count as unsaved.
    db.CurrentLayer()->SetAlpha(0.5);
    db.SetBeenSaved(true);
    db.SelectSheet(0);
    EXPECT_EQ(db.CurrentLayer()->Alpha(), 1);
    db.SetZoom(3);
    db.SetViewRect({0, 0, 5, 5});
    db.SetLastClick({1, 1});
    db.SetObjectSnap(false);
    db.SetGridSnap(false);
    EXPECT_FALSE(db.ChangedSinceSave());

    const std::vector<void (*)(TGDB&)> changes = {
        [](TGDB& d) {
            d.SetDrawingSize({500, 500});
        },
        [](TGDB& d) { d.SetDefaultUnits(TGUnitRecord(kMiles, 1)); },
        [](TGDB& d) { d.SetPrintScale(2); },
        [](TGDB& d) { d.SetDimensionSetup(TGDimensionSettings()); },
        [](TGDB& d) { d.SetCustomBackgroundColor(kRedColor()); },
        [](TGDB& d) { d.SetConstrainAngles({1}); },
        [](TGDB& d) { d.SetPenTable(d.PenTable()); },
        [](TGDB& d) { d.CurrentLayer()->SetName("Walls"); },
    };
    for (std::size_t i = 0; i < changes.size(); ++i) {
        changes[i](db);
        EXPECT_TRUE(db.ChangedSinceSave()) << i;
        // Without this the first change would hide a later one that fails to mark the drawing.
        db.SetBeenSaved(true);
    }
}

TEST(DrawingValues, TheViewBeforeIsKept)
{
    TGDB db;
    db.SetZoom(2);
    db.SetWindowPos({7, 8});
    db.ShowView(ViewRec());
    // ShowView has to store the old zoom and window position before it applies the new view.
    EXPECT_EQ(db.GetPreviousView().Zoom(), 2);
    EXPECT_EQ(db.GetPreviousView().Origin(), TGPoint(7, 8));
}

TEST(DrawingValues, AChangeOfTheEditHandlerResetsAllThatTakePart)
{
    // Static because a local class cannot use the ordinary variables of the function around it.
    static int resets;
    struct Handler : EditHandler
    {
        using EditHandler::EditHandler;
        void Reset() override { ++resets; }
        void ValuesToDialog() override {}
        void ValuesFromDialog() override {}
    };
    TGDB db;
    const auto first = std::make_shared<Handler>(&db), second = std::make_shared<Handler>(&db);
    db.SetEditHandler(first);
    // Installing the first handler may already have reset it, and that is not to be counted.
    resets = 0;
    db.SetEditHandler(first);
    EXPECT_EQ(resets, 0);
    db.SetEditHandler(second);
    // One reset for the handler that leaves and one for the handler that takes over.
    EXPECT_EQ(resets, 2);
    db.RestoreDefaultEditHandler();
    // Going back to the default handler does not reset the one that is replaced.
    EXPECT_EQ(resets, 2);
    EXPECT_EQ(db.EditHandler(), db.TGEditHandler());
    db.SetEditHandler(nullptr);
    EXPECT_FALSE(db.EditHandler());
}

TEST(DrawingValues, TheEditBarMayFloatInAWindowOfItsOwn)
{
    TGDB db;
    QLabel title, shared;
    // The bar is declared before its child, so the child is destroyed first. The other way round,
    // the bar would delete a widget that lives on the stack.
    QWidget bar;
    QWidget field(&bar);
    db.SetEditTitleField(&title);
    db.SetEditViewEditFields({&field});
    db.SetEditTitle("Line");
    EXPECT_EQ(title.text(), "Line");
    // The title also reaches the window that holds the edit fields, which is found through the
    // field handed over.
    EXPECT_EQ(bar.windowTitle(), "Line");

    SetEditTitleField(&shared);
    SetUseEmbeddedEditView(false);
    db.SetEditTitle("Arc");
    // Both settings outlive this test, and the shared field is a local variable, so they are put
    // back before it goes out of scope.
    SetUseEmbeddedEditView(true);
    SetEditTitleField(nullptr);
    EXPECT_EQ(shared.text(), "Arc");
    EXPECT_EQ(title.text(), "Line");
}

TEST(DrawingValues, TheLogCountsTheTimeThatItIsOn)
{
    QLocale::setDefault(QLocale(QLocale::English));
    TGDB db;
    db.SetLogOn(true);
    // Moving the start back an hour stands in for waiting; the 5 seconds of tolerance cover the
    // time the test itself takes.
    db.SetLogStartTime(Platform::Time() - 3600);
    db.UpdateLog();
    EXPECT_NEAR(db.LogTotalTime(), 3600, 5);
    // Switched off first, so that no running time is added to the total set next.
    db.SetLogOn(false);
    db.SetLogTotalTime(5400);
    db.AppendLogInfo("Open");
    const QStringList columns = QString::fromStdString(db.LogInfo()).split('\t');
    EXPECT_EQ(columns.first(), "Open");
    // The total is written in hours, 5400 / 3600 = 1.5, with four decimals.
    EXPECT_TRUE(columns.contains("1.5000"));
    EXPECT_EQ(columns.last(), "Log Off\n");
    db.ClearLog();
    EXPECT_TRUE(db.LogInfo().empty());
}

TEST(DrawingValues, ALockedLayerAsksBeforeItIsChanged)
{
    TGDB db;
    const auto layer = db.CurrentLayer();
    // An unlocked layer is granted at once; no answer has been prepared yet for a question.
    EXPECT_TRUE(db.UnlockLayerOrModifyPermissionGranted(layer));
    layer->SetLocked(true);
    // The answers are used up in this order: the first call is refused and leaves the lock, the
    // second removes it and goes ahead.
    const AlertAnswers answers({"Cancel", "Unlock and Proceed"});
    EXPECT_FALSE(db.UnlockLayerOrModifyPermissionGranted(layer));
    EXPECT_TRUE(layer->Locked());
    EXPECT_TRUE(db.UnlockLayerOrModifyPermissionGranted(layer));
    EXPECT_FALSE(layer->Locked());
}
