/*
 * Drives the drawing setup dialog as a person would, through its pop-ups, fields, buttons and page
 * map, and then checks the drawing's settings, its dimensions and its count of printed pages. A
 * test prepares the drawing, opens the dialog on the tab that belongs to a command, and works on
 * controls by name in the tab in front. Much of it is about defaults: they follow the chosen unit
 * until somebody chooses a value, which must then survive later changes of unit.
 */
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Dialogs/DrawingSetup/TGTiledPagesView.h"
#include "Tessagram/Documents/Printing/TGCanvasPrintView.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/PageGrid.h"
#include "Tessagramdb/DB/TGEdgeInsets.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Forms/FormWidgets.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "scenarios/Scenario.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QKeyEvent>
#include <QLabel>
#include <QScopedValueRollback>
#include <QTabWidget>

#include <numbers>

namespace {

// Points in a millimetre: lengths in the drawing are held at 72 points to the inch, and an inch
// has 25.4 mm.
constexpr double kMillimetre = 72 / 25.4;

struct DrawingSetup : Scenario
{
    // Every test begins in feet and inches, so one that needs another unit sets it before it opens
    // the dialog.
    DrawingSetup() { db->SetDefaultUnits(TGUnitRecord(kFeetAndInches, 4)); }

    /// Opens the dialog, calls `work`, and closes it.
    void In(qint64 command, const std::function<void()>& work)
    {
        player->Do([&] { PerformCommand(command); });
        // A step of its own, because the dialog must be the active modal widget before `work` can
        // use it. A failed assertion leaves just this step, and then `work` and the closing are
        // both skipped.
        player->Do([&] {
            dialog = QApplication::activeModalWidget();
            ASSERT_TRUE(dialog);
            work();
            EXPECT_TRUE(dialog->isVisible()) << "Return in a field presses no button";
            dialog->close();
        });
        player->Run();
    }
    /// Finds a control in the current tab.
    template <typename Widget>
    Widget& Control(const char* outlet)
    {
        // The name has to exist in the tab in front, since the result is dereferenced at once.
        // Call TurnTo() first for a control of another tab.
        return *dialog->findChild<QTabWidget*>()->currentWidget()->findChild<Widget*>(outlet);
    }
    void TurnTo(int tab) { dialog->findChild<QTabWidget*>()->setCurrentIndex(tab); }
    void Push(const char* outlet) { Control<QAbstractButton>(outlet).click(); }
    QString Picked(const char* outlet) { return Control<QComboBox>(outlet).currentText(); }
    void Pick(const char* outlet, const QString& title)
    {
        auto& popUp = Control<QComboBox>(outlet);
        ASSERT_GE(popUp.findText(title), 0) << title.toStdString();
        // Setting the index from code would not emit activated(), which Qt keeps for a person's
        // choice. The index itself is left alone here, so what Picked() returns later is what the
        // dialog has set.
        emit popUp.activated(popUp.findText(title));
    }
    void TypeInto(const char* outlet, const QString& text)
    {
        Control<QLineEdit>(outlet).setFocus();
        Control<QLineEdit>(outlet).selectAll();
        // A single key event carries the whole text, which replaces the selection. Nothing presses
        // Return, so a test can look at a field that is still being edited; Enter() adds that key.
        QKeyEvent key(QEvent::KeyPress, Qt::Key_unknown, {}, text);
        QApplication::sendEvent(&Control<QLineEdit>(outlet), &key);
    }
    void Enter(const char* outlet, const QString& text)
    {
        TypeInto(outlet, text);
        QKeyEvent key(QEvent::KeyPress, Qt::Key_Return, {});
        QApplication::sendEvent(&Control<QLineEdit>(outlet), &key);
    }
    void DragCornerTo(TGPoint corner, Qt::KeyboardModifiers held = {})
    {
        auto& map = static_cast<TGTiledPagesView&>(Control<QWidget>("tileView"));
        // `corner` is in the drawing's points, and the map shows the drawing reduced by its view
        // scale.
        const QPointF place = QPointF(corner.h, corner.v) * map.viewScale();
        const TGPoint before = db->DrawingSize();
        for (const QEvent::Type type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease}) {
            // Runs before the press and again before the release, so the press alone must not
            // alter the size; the release does.
            EXPECT_EQ(db->DrawingSize(), before);
            QMouseEvent event(type, place, place, Qt::LeftButton, {}, held);
            QApplication::sendEvent(&map, &event);
        }
    }
    void ExpectSize(double width, double height)
    {
        EXPECT_NEAR(db->DrawingSize().h, width, 1e-9);
        EXPECT_NEAR(db->DrawingSize().v, height, 1e-9);
    }

    // Set by In() and meant for use while its `work` runs, as the dialog is closed right after.
    QWidget* dialog = nullptr;
};

} // namespace

TEST_F(DrawingSetup, ADrawingIsSetToA3InMillimetresAtOneToFifty)
{
    db->GetRuler()->SetZeroPt({30, 40});
    In(cmdDrawingSetup, [&] {
        Push("paperOrientation0");
        Pick("standardPaperSizes", "ANSI A");
        // ANSI A is 8.5 by 11 inches: 8.5 * 72 = 612 and 11 * 72 = 792, upright. The other
        // orientation is pushed next, so A3 ends up 420 mm wide and 297 mm high.
        ExpectSize(612, 792);
        Push("paperOrientation1");
        Pick("standardPaperSizes", "A3");
        EXPECT_EQ(Picked("standardPaperSizes"), "A3");
        TurnTo(1);
        Pick("drawingUnits", "Millimeters");
        Pick("drawingUnitsScale", "1 : 50");
    });
    ExpectSize(420 * kMillimetre, 297 * kMillimetre);
    EXPECT_EQ(db->DrawingSizeName(), "A3");
    EXPECT_EQ(db->ScaleString(), "1 : 50");
    const TGUnitRecord units = db->EffectiveUnits();
    EXPECT_EQ(units.Scale(), 50);
    EXPECT_EQ(units.Units(), kMillimetres);
    EXPECT_EQ(units.Accuracy(), 3);
    EXPECT_EQ(units.AreaUnits(), kSquareMetres) << "of a plan, though its scale was chosen last";
    EXPECT_EQ(units.AreaAccuracy(), TGUnitRecord().AreaAccuracy());
    EXPECT_EQ(units.GridSize(), TGUnitRecord(kMillimetres, 3).GridSize());
    EXPECT_EQ(units.ZeroPt(), TGPoint(30, 40));
    // The unit of length also reaches the defaults for dimensions, while their angles stay plain.
    EXPECT_EQ(db->ToolSettings().dimDefaults[3].Units(), kMillimetres);
    EXPECT_EQ(db->ToolSettings().dimDefaults[1].AngleUnits(), kPlainAngle);
}

TEST_F(DrawingSetup, ThePartsOfADrawingInMillimetresHaveAreasInSquareMillimetres)
{
    db->SetDefaultUnits(TGUnitRecord(kCentimetres, 2));
    In(cmdDrawingSetup, [&] {
        TurnTo(1);
        // At 1 : 10 the areas become square millimetres, unlike the square metres that the same
        // unit gives at 1 : 50. The scale is picked first here and second in the test above, so
        // the order must not matter.
        Pick("drawingUnitsScale", "1 : 10");
        Pick("drawingUnits", "Millimeters");
    });
    EXPECT_EQ(db->DefaultUnits().AreaUnits(), kSquareMillimetres);
    EXPECT_EQ(db->DefaultUnits().AreaAccuracy(), 2);
}

TEST_F(DrawingSetup, AreasAndTheFirstWallsFollowTheUnitUntilSomebodyChoosesTheirs)
{
    In(cmdDrawingSetupUnits, [&] {
        const auto expect = [&](EAreaUnits area, double wall) {
            EXPECT_EQ(db->DefaultUnits().AreaUnits(), area);
            // Square millimetres go with an accuracy of 2, and the other area units in this test
            // with 4.
            EXPECT_EQ(db->DefaultUnits().AreaAccuracy(), area == kSquareMillimetres ? 2 : 4);
            EXPECT_EQ(db->ToolSettings().LeftOffset(), wall);
        };
        Pick("drawingUnits", "Millimeters");
        expect(kSquareMillimetres, 1.5 * kMillimetre);
        Pick("drawingUnits", "Meters");
        expect(kSquareMetres, 1.5 * kMillimetre);
        Pick("drawingUnits", "Feet and Inches");
        expect(kSquareFeet, 4.5);
        Pick("drawingUnits", "Centimeters");
        // From here the area unit is somebody's choice. Millimetres at 1 : 50 would otherwise turn
        // it into square metres, but square centimetres have to stay. The wall was never chosen
        // and still follows the unit.
        Pick("areaUnits", "Square Centimeters");
        Pick("drawingUnits", "Millimeters");
        Pick("drawingUnitsScale", "1 : 50");
        expect(kSquareCentimetres, 1.5 * kMillimetre);
    });
}

TEST_F(DrawingSetup, ThePrintersPaperReadsAsItWasTyped)
{
    db->SetDefaultUnits(TGUnitRecord(kMillimetres, 4));
    const auto expectPaper = [this](QSizeF millimetres, const char* text) {
        // The paper is set before the dialog opens. The label names its second length first and
        // must show no trace of the conversion to points: 297 mm reads as "297", without decimals.
        db->PrintInfo().format.paperSize = millimetres * kMillimetre;
        In(cmdDrawingSetup, [&] { EXPECT_EQ(Control<QLabel>("paperSize").text(), text); });
    };
    expectPaper({200.55, 300.25}, "300.25 mm × 200.55 mm");
    expectPaper({210, 297}, "297 mm × 210 mm");
}

TEST_F(DrawingSetup, DimensionsAreLaidOutInRoundLengthsOfTheUnitUntilSomebodyTypesTheirs)
{
    const auto expect = [this](double extension, double step, bool dropsZeros) {
        EXPECT_NEAR(db->DimensionSetup().WitnessExtend(), extension, 1e-9);
        EXPECT_NEAR(db->DimensionSetup().StackHt(), step, 1e-9);
        EXPECT_EQ(db->StripLeadingZeros(), dropsZeros);
    };
    In(cmdDrawingSetupUnits, [&] {
        Pick("drawingUnits", "Millimeters");
        Pick("drawingUnits", "Feet and Inches");
        expect(8, 16, true);
        Pick("drawingUnits", "Centimeters");
        expect(3 * kMillimetre, 6 * kMillimetre, false);
        TurnTo(3);
        // The bare number counts as millimetres although the drawing is in centimetres: the step
        // becomes 10 mm. From now on it stays, while the extension, which nobody has typed yet,
        // goes back to 8 points with feet and inches.
        Enter("stackHeight", "10");
        TurnTo(1);
        Pick("drawingUnits", "Feet and Inches");
        expect(8, 10 * kMillimetre, true);
        TurnTo(3);
        // This equals the metric default, yet it was typed, so decimal inches must not bring back
        // the 8 points.
        Enter("witnessExtend", "3 mm");
        TurnTo(1);
        Pick("drawingUnits", "Decimal Inches");
        expect(3 * kMillimetre, 10 * kMillimetre, true);
    });
}

TEST_F(DrawingSetup, DimensionsTakeTheDecimalsThatAreChosenUnlessTheyHaveTheirOwn)
{
    db->SetDefaultUnits(TGUnitRecord(kMillimetres, 4));
    DimensionInOwnUnits(*db);
    const auto add = [this](const TGObject& dimension) { SetObject(db, dimension); };
    const auto length = [this] { return MakeDimensionObject(db, TGLine({100, 100}, {200, 100}), {150, 80}); };
    const auto texts = [this] {
        QStringList texts;
        for (const TGObject& dimension : db->CurrentList())
            texts << dimension.GroupList()[0].DimText().remove(u'^').section(u' ', 0, 0);
        return texts.join(u' ').toStdString();
    };
    add(length());
    const TGObject own = length();
    // This dimension gets its own accuracy, and its 705.6 has to outlast each choice made for the
    // drawing.
    own.GroupList()[0].DimData().SetAccuracy(1);
    add(own);
    const DimDefaults& radius = db->ToolSettings().dimDefaults[kRadiusDimension];
    db->ToolSettings().dimDefaults[kRadiusDimension].SetUnits(kMetres);

    In(cmdDrawingSetupUnits, [&] {
        Pick("drawingUnitsScale", "1 : 20");
        add(length());
        add(MakeDimensionObject(db, {200, 100}, {160, 90}, {100, 100}, {200, 100}, {100, 100}, {200, 60}));
        // The line is 100 points long: 100 / 72 * 25.4 = 35.278 mm, times 20 is 705.56. The
        // angle's arms end 40 points apart at a distance of 100, and atan(0.4) is 21.80141°.
        EXPECT_EQ(texts(), "705.56 705.6 705.56 21°") << "a scale is no choice of decimals, nor of angles";
        // Picks the entry that is already shown. That still counts as a choice, so the angle that
        // stands is now written with those decimals.
        Pick("angleAccuracy", Picked("angleAccuracy"));
        EXPECT_EQ(texts(), "705.56 705.6 705.56 21.80141°") << "what is shown was chosen";
        Pick("drawingUnitAccuracy", "0");
        Pick("angleAccuracy", "0°");
    });
    add(length());
    EXPECT_EQ(texts(), "706 705.6 706 22° 706");
    EXPECT_EQ(radius.Units(), kMetres) << "nobody has chosen another unit";
    EXPECT_EQ(radius.Accuracy(), 2);

    In(cmdDrawingSetupUnits, [&] {
        // Passes through the accuracy at which the drawing agrees with the dimension that has its
        // own. If agreeing were taken for following, the next pick would change that one to 705.56
        // too.
        Pick("drawingUnitAccuracy", "0.0");
        Pick("drawingUnitAccuracy", "0.00");
    });
    EXPECT_EQ(texts(), "705.56 705.6 705.56 22° 705.56")
        << "its own stay also after the drawing had the same";
}

TEST_F(DrawingSetup, DimensionsInSymbolsFollowToo)
{
    db->SetDefaultUnits(TGUnitRecord(kMillimetres, 4));
    db->SetEffectiveScale(1);
    DimensionInOwnUnits(*db);
    const TGObject length = MakeDimensionObject(db, TGLine({100, 100}, {200, 100}), {150, 80});
    const auto symbolOf = [](const TGObject& part) {
        TGSymbolDataRef definition;
        definition.SetScale(20);
        definition.List().Append(nullptr, part);
        TGObject symbol(TGObjectType::user);
        symbol.UserData().SetSymbolData(definition);
        return symbol;
    };
    TGObject inside = length.Copy();
    // The drawing's scale is 1 and the symbol's is 20, so the dimension inside must be built for
    // 20: 35.278 mm reads as 705.56.
    RebuildDimension(db, inside, 20);
    const TGObject symbol = symbolOf(symbolOf(inside));
    SetObject(db, length);
    for (const TGPoint& place : {TGPoint(0, 0), {300, 0}}) { // their common definition must change only once
        TGObject instance = symbol.Copy();
        instance.SetSymbolPt(place);
        SetObject(db, instance);
    }
    // Goes down through both nested symbols from the original, not from the instances in the
    // drawing. The copies share its definition, which is why the dialog's changes can be seen
    // here.
    const auto dimension = [&] { return symbol.SymList()[0].SymList()[0].GroupList(); };
    const auto says = [&] { return dimension()[0].DimText().remove(u'^').section(u' ', 0, 0); };
    EXPECT_EQ(says(), u"705.56"_qs);

    In(cmdDrawingSetupUnits, [&] { Pick("drawingUnitAccuracy", "0.0"); });
    EXPECT_EQ(says(), u"705.6"_qs);
    In(cmdDrawingSetupUnits, [&] { Pick("drawingUnitAccuracy", "0"); });
    EXPECT_EQ(says(), u"706"_qs);
}

TEST_F(DrawingSetup, DimensionsThatStandKeepTheLengthsThatTheyWereDrawnWith)
{
    const TGObject drawn = MakeDimensionObject(db, TGLine({100, 100}, {200, 100}), {150, 80});
    SetObject(db, drawn);
    In(cmdDrawingSetupUnits, [&] {
        Pick("drawingUnits", "Millimeters");
        TurnTo(3);
        Enter("witnessExtend", "5");
        Enter("witnessShort", "4");
    });
    // The first witness line stands for the whole dimension: the one already in the drawing keeps
    // its shape, and one made afterwards takes the new lengths.
    const auto witness = [](const TGObject& each) { return each.GroupList()[kFirstWitnessPart].Copy(); };
    EXPECT_TRUE(SameShape(witness(db->CurrentList()[0]), witness(drawn)));
    EXPECT_FALSE(SameShape(witness(MakeDimensionObject(db, TGLine({100, 100}, {200, 100}), {150, 80})),
                           witness(drawn)));
}

TEST_F(DrawingSetup, ScalesAndAnglesAreTyped)
{
    db->GetRuler()->SetZeroPt({30, 40});
    // The rounding error must not keep the scale from being recognised: a quarter inch for a foot
    // is 12 / 0.25 = 48.
    db->SetDefaultDrawingScale(48.0000000001);
    EXPECT_EQ(db->GetRuler()->ZeroPt(), TGPoint(30, 40));
    In(cmdDrawingSetupUnits, [&] {
        EXPECT_EQ(Picked("drawingUnitsScale"), "1/4\" = 1'");
        Enter("scaleDenominator", "1");
        Enter("scaleNumerator", "50");
        QString refused;
        const auto word = Platform::NotificationCenter::Default().Observe(
            kTextWasRefusedNotification, [&](const auto& heard) { refused = heard.info["text"].toString(); });
        // A scale of zero is refused with a notification that carries the text, and the 50 entered
        // before remains, as the checks after the dialog show.
        Enter("scaleNumerator", "0");
        EXPECT_EQ(refused, "0");
        EXPECT_EQ(Picked("drawingUnitsScale"), "Other");

        // The field for north opens up with bearings. The 45 degrees entered there stay as the
        // reference angle, pi / 4, even after the unit changes to gradians.
        EXPECT_FALSE(Control<QWidget>("northField").isEnabled());
        Pick("angleUnits", "Bearing");
        Enter("northField", "45");
        Pick("angleAccuracy", u"0° 0'"_qs);
        Pick("angleUnits", "Gradians");
    });
    EXPECT_EQ(db->ScaleString(), "1 = 50");
    EXPECT_EQ(db->DefaultDrawingScale(), 50);
    EXPECT_NEAR(db->DefaultUnits().ReferenceAngle(), std::numbers::pi / 4, 1e-12);
    EXPECT_EQ(db->DefaultUnits().AngleAccuracy(), 6);
}

TEST_F(DrawingSetup, TheSizeIsCountedInPagesOrDragged)
{
    const TGPoint page = db->PrintableSize();
    db->SetUsePrinterPages(false);
    db->SetMarginsOn__(false);
    db->SetDrawingSize({1.2 * page.h, 2.5 * page.v});
    In(cmdDrawingSetupSize, [&] {
        Push("usePrinterPages");
        // Counting in pages rounds the size up to whole ones: 1.2 becomes 2 and 2.5 becomes 3.
        ExpectSize(2 * page.h, 3 * page.v);
        Enter("drawingWidthStepper", "15");
        ExpectSize(15 * page.h, 3 * page.v);
        Push("usePrinterPages");
        Enter("drawingWidth", "1");
        ExpectSize(216, 3 * page.v);

        DragCornerTo({1.3 * page.h, 0.4 * page.v});
        ExpectSize(2 * page.h, page.v);
        // Without Alt the drag has just snapped 1.3 by 0.4 pages up to 2 by 1. With Alt it is
        // free, so the height stays 300, but a width of 100 is raised to 216.
        DragCornerTo({100, 300}, Qt::AltModifier);
        ExpectSize(216, 300);
        EXPECT_FALSE(db->WholePrintPages());
    });
    constexpr double kPage = 559.2755905511812;
    // Multiplying and dividing such a length can end a hair above a whole number, and rounding up
    // would then count one page too many.
    for (int count = 1; count <= 100; ++count)
        EXPECT_EQ(MeasurePages({kPage, kPage}, 1, 0).PagesAlong(&TGPoint::h, count * kPage), count);
}

TEST_F(DrawingSetup, WhoseSheetBecomesTooSmallForTheDrawingIsToldSo)
{
    Given({BoxShape(TGObjectType::rect, {0, 0, 420 * kMillimetre, 297 * kMillimetre})});
    In(cmdDrawingSetupSize, [&] {
        Push("paperOrientation1");
        // The box fills a landscape A3 exactly, which is still inside, so only A4 brings the
        // remark. A2 comes last to show that the remark goes away again.
        for (const QString& paper : {u"A3"_qs, u"A4"_qs, u"A2"_qs}) {
            Pick("standardPaperSizes", paper);
            EXPECT_EQ(ToolRemark() == "Objects outside the new size are not printed", paper == "A4");
        }
    });
}

TEST_F(DrawingSetup, PagesThatOverlapAreCountedAsTheyArePrinted)
{
    const TGPoint page = db->PrintableSize(), step = page - TGPoint(72, 72);
    QVariantMap& options = db->PrintInfo().dictionary;
    // Puts the print options back when the test ends, so the overlap does not outlast it.
    const QScopedValueRollback before(options);
    TGPrinting::SetPageOverlap(options, 72);
    db->SetMarginsOn__(false);
    db->SetDrawingSize(page * TGPoint(4, 1));
    In(cmdDrawingSetupSize, [&] {
        Push("usePrinterPages");
        // The first page covers its full width and each further one adds a step, 72 points less.
        // Four widths leave three to cover after the first page, which three steps cannot do, so
        // it takes 1 + 4 = 5 pages.
        ExpectSize(page.h + 4 * step.h, page.v);
        EXPECT_EQ(Control<QLineEdit>("drawingWidthStepper").text(), "5");
        EXPECT_EQ(TGCanvasPrintView(db, db->PrintInfo()).pageCount(), 5);
        Enter("drawingHeightStepper", "3");
        ExpectSize(page.h + 4 * step.h, page.v + 2 * step.v);
        EXPECT_EQ(TGCanvasPrintView(db, db->PrintInfo()).pageCount(), 15);
        DragCornerTo({2 * page.h, 0.4 * page.v});
        // Two widths leave one to cover after the first page. One step falls short of it by the
        // overlap, so there are 1 + 2 = 3 pages.
        ExpectSize(page.h + 2 * step.h, page.v);

        Pick("standardPaperSizes", "A3");
        EXPECT_EQ(TGCanvasPrintView(db, db->PrintInfo()).pageCount(), 1);
        EXPECT_EQ(Control<QLineEdit>("drawingWidthStepper").text(), "1");
    });
}

TEST_F(DrawingSetup, MarginsMayLeaveNoPage)
{
    db->SetUsePrinterPages(false);
    db->SetUsePrinterMargins(false);
    db->SetPrintMargins({10, 500, 30, 5});
    In(cmdDrawingSetupSize, [&] {
        Push("equalMargins");
        // Opposite margins both take the larger of the two: 10 and 30 become 30, 500 and 5 become
        // 500. One pair now takes up 1000 points.
        EXPECT_EQ(db->PrintMargins(), (TGEdgeInsets{30, 500, 30, 500}));
        Push("usePrinterPages");
        Enter("drawingWidthStepper", "3");
        // Renders the dialog, so that its drawing code also runs with these margins.
        dialog->grab();
    });
    EXPECT_EQ(db->DrawingSize().h, 2000);
}

TEST_F(DrawingSetup, ADrawingOfWholePagesFollowsItsMargins)
{
    const auto widen = [this] {
        QString pages;
        In(cmdDrawingSetupSize, [&] {
            Push("usePrinterMargins1");
            for (const char* const margin : {"marginLeft", "marginRight", "marginTop", "marginBottom"})
                Enter(margin, "1");
            pages = Control<QLabel>("pageMode").text().section(u',', 0, 0);
        });
        return pages;
    };
    db->SetUsePrinterPages(false);
    db->SetMarginsOn__(false);
    const TGPoint page = db->PrintableSize(), paper = db->PaperSize();
    for (const auto& [count, pages] : {std::pair(TGPoint(1, 1), "One"), {TGPoint(2, 3), "6"}}) {
        db->SetUsePrinterMargins(true);
        db->SetDrawingSize(page * count);
        EXPECT_EQ(widen(), pages);
        // One inch on each side takes 144 points from both paper lengths. The count of pages is
        // kept and the size follows: 2 by 3 stays 6 pages, each of them smaller.
        EXPECT_EQ(db->DrawingSize(), (paper - TGPoint(144, 144)) * count);
    }
    db->SetUsePrinterMargins(true);
    db->SetDrawingSize(page);
    // The line reaches almost to the far corner of the old page. Shrinking would cut it off, so
    // the size stays and now needs 2 by 2 smaller pages.
    Given({LineShape({0, 0}, page - TGPoint(1, 1))});
    EXPECT_EQ(widen(), "4");
    EXPECT_EQ(db->DrawingSize(), page) << "nothing that is drawn is left outside";
}

TEST_F(DrawingSetup, SnappingDimensionsAndAidsReachTheDrawing)
{
    db->SetUseCustomConstrainAngles(false);
    db->SetGridSnap(false);
    db->SetShowGlobalCoordinates(false);
    In(cmdDrawingSetupSnap, [&] {
        Push("gridSnap");
        TypeInto("xGridField", "2\"");
        // The vertical grid follows while the horizontal one is being typed, before any Return.
        EXPECT_EQ(Control<QLineEdit>("yGridField").text(), "2\"");
        Enter("xGridField", "3\"");
        // A grid of zero is not accepted, so both directions stay at 3 * 72 = 216 points.
        Enter("yGridField", "0");
        EXPECT_EQ(db->DefaultUnits().GridSize(), TGPoint(216, 216));
        EXPECT_TRUE(db->GridSnap());
        Push("customAngles");
        Enter("userAngle2", "15");
        Enter("nudgeString", "1/2\"");

        TurnTo(3);
        Enter("tolerancePercent", "75");
        Enter("stackHeight", "1\"");
        Push("readingDirection1");

        TurnTo(4);
        Enter("originX", "2\"");
        Enter("originX", "1000000000000000000"); // too far away for the rulers
        Push("globalCoordinates");
        TypeInto("globalOriginY", "1\""); // stored when the dialog closes
    });
    EXPECT_TRUE(db->UseCustomConstrainAngles());
    EXPECT_NEAR(db->ConstrainAngles()[5], std::numbers::pi / 12, 1e-12);
    EXPECT_EQ(db->NudgeAmount(), 36);
    EXPECT_EQ(db->DimensionSetup().TextPercentage(), 0.75);
    EXPECT_EQ(db->DimensionSetup().StackHt(), 72);
    EXPECT_EQ(db->DimensionSetup().VertTxtJust(), 2);
    EXPECT_EQ(db->GetRuler()->ZeroPt().h, 144);
    EXPECT_EQ(db->GetGlobalCordPt().v, 72);

    TGUnitRecord withAzimuths = db->DefaultUnits();
    withAzimuths.SetAngleUnits(kAzimuth);
    db->SetDefaultUnits(withAzimuths);
    In(cmdDrawingSetupSnap, [&] {
        // As an azimuth, 15 degrees counts clockwise from north, which is 90 - 15 = 75 degrees
        // from the horizontal axis, or 5 pi / 12. The step is the size of an angle, not a
        // direction, and stays pi / 12.
        Enter("userAngle2", "15");
        Enter("stepAngle", "15");
    });
    EXPECT_NEAR(db->ConstrainAngles()[5], 5 * std::numbers::pi / 12, 1e-12) << "a direction";
    EXPECT_NEAR(db->ConstrainAngles()[8], std::numbers::pi / 12, 1e-12);
}

TEST_F(DrawingSetup, LookingChangesNothingAndASwitchCountsAsAChange)
{
    db->SetBeenSaved(true);
    In(cmdDrawingSetupShow, [&] {
        // Turning to a tab fills its controls, and that must not write anything back to the
        // drawing or mark it as changed.
        for (int tab = 0; tab < 5; ++tab)
            TurnTo(tab);
    });
    EXPECT_FALSE(db->ChangedSinceSave());
    In(cmdDrawingSetupShow, [&] { Push("pageBreaks"); });
    EXPECT_TRUE(db->ChangedSinceSave());
}
