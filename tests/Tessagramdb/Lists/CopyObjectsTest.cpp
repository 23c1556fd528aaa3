/*
 * Tests how objects are copied from one drawing to another, on which layers they land and what
 * becomes of their lengths, dimensions and levels. By default the copies go to the current layer
 * at the size they had. One preference sends them to the layers of the same name, and another
 * scales them by the ratio of the two drawing scales. The fixtures switch these preferences on for
 * a test, and most tests build both drawings, copy with CopySrcToDst and read the destination. The
 * last two look at the rectangle that pasting shows and at clip rectangles.
 */
#include "Tessagramdb/Lists/CopyObjects.h"

#include "Harness/AlertAnswers.h"
#include "Platform/Defaults.h"

#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Clipboard/PasteSpecial.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <gtest/gtest.h>

using T = TGObjectType;

namespace {

void AddBox(TGDB& db, unsigned long layer, const TGRect& rect)
{
    TGObject box(TGObjectType::rect);
    box.SetDataRect(rect);
    db.GetLayer(layer)->LayerList().Append(&db, box);
}

/// Two layers, Walls and Doors, with a box each.
std::unique_ptr<TGDB> Plan()
{
    auto db = std::make_unique<TGDB>();
    db->GetLayer(0)->SetName(QStringLiteral("Walls"));
    db->AddLayer(QStringLiteral("Doors"));
    AddBox(*db, 0, {0, 0, 10, 10});
    AddBox(*db, 1, {30, 0, 40, 10});
    return db;
}

void CopyAll(TGDB& from, TGDB& to)
{
    CopySrcToDst(&from, &to, &TGObject::AllObjectTest, AllLayers);
}

class ThroughLayers : public testing::Test
{
protected:
    ThroughLayers() { TGUserDefaults::SetPasteSpecialPasteThroughLayers(true); }
    // The preference is shared by all tests, so it has to be reset or later copies would go
    // through layers too.
    ~ThroughLayers() override { TGUserDefaults::ResetPasteSpecialPasteThroughLayers(); }
};

/// Adds level marks with texts in whole inches.
void AddLevels(TGDB& db, const std::vector<double>& places)
{
    for (const double place : places) {
        TGObject mark(TGObjectType::dimLine);
        mark.SetLinePts({300, place}, {320, place});
        mark.SetUnits(-kInches);
        mark.SetAccuracy(0);
        // With this flag the mark shows its height over the zero point of the ruler instead of a
        // length. Heights grow as the coordinate falls, 72 units to the inch at a scale of 1.
        mark.SetDimFlag(TGDimensionDataRef::baseline, true);
        db.CurrentList().Append(&db, mark);
        // Computes the text of the mark in the list, so it has to follow the append.
        DimLine(&db, db.CurrentList(), db.CurrentList().LastObject());
    }
}

// Joins the numbers in list order, without deleted marks.
std::string Levels(const TGObjectList& list)
{
    QStringList levels;
    for (const TGObject& mark : list)
        if (!mark.Deleted())
            levels << StringWithDimensionSymbolsRemoved(mark.DimText());
    return levels.join(u' ').toStdString();
}

class AtScale : public testing::Test
{
protected:
    AtScale() { TGUserDefaults::SetPasteSpecialPasteAtScale(true); }
    ~AtScale() override { TGUserDefaults::ResetPasteSpecialPasteAtScale(); }
};

} // namespace

TEST_F(ThroughLayers, ObjectsKeepTheirLayersAndMissingOnesAreAddedOnce)
{
    const std::unique_ptr<TGDB> source = Plan();
    for (const std::shared_ptr<TGLayer>& layer : *source->Layers()) {
        layer->SetColor(kRedColor());
        layer->SetPrintable(false);
    }
    source->AddLayer(QStringLiteral("Empty"));
    TGDB destination;
    destination.GetLayer(0)->SetName(QStringLiteral("Walls"));
    {
        // One answer is enough for two copies: the first adds Doors, and the second finds it
        // there.
        const AlertAnswers alerts({"OK"});
        CopyAll(*source, destination);
        CopyAll(*source, destination); // doesn't ask again
    }
    // Walls and Doors alone: the empty source layer has nothing to copy and is not added.
    ASSERT_EQ(destination.LayerCount(), 2u);
    EXPECT_EQ(destination.GetLayer(1)->Name(), QStringLiteral("Doors"));
    EXPECT_EQ(destination.GetLayer(1)->Color(), kRedColor());
    EXPECT_FALSE(destination.GetLayer(1)->Printable());
    EXPECT_TRUE(destination.GetLayer(0)->Printable()) << "the destination's own layer";
    EXPECT_EQ(destination.GetLayer(0)->LayerList().size(), 2u);
    EXPECT_EQ(destination.GetLayer(1)->LayerList().size(), 2u);
    EXPECT_EQ(destination.CurrentLayerIndex(), 0u);
}

TEST_F(ThroughLayers, CancellingChangesNothing)
{
    const std::unique_ptr<TGDB> source = Plan();
    TGDB destination;
    AddBox(destination, 0, {0, 0, 1, 1});
    destination.CurrentList()[0].Select();
    // The first answer is for the copy, the second for the direct call of ConfirmAddNewLayers
    // further down.
    const AlertAnswers alerts({"Cancel", "Cancel"});
    CopyAll(*source, destination);
    EXPECT_EQ(destination.LayerCount(), 1u);
    EXPECT_EQ(destination.CountWindow(), 1u);
    EXPECT_TRUE(destination.CurrentList()[0].Selected());
    // Cancelling must come before anything is altered: no undo step is left, and the old selection
    // stands.
    EXPECT_FALSE(destination.UndoAvailable());
    EXPECT_FALSE(ConfirmAddNewLayers(&destination, source.get()));
    EXPECT_THAT(alerts.Texts(), testing::Each(u"“Paste through layers” will add layers to the drawing."_qs));
}

TEST_F(ThroughLayers, WhatComesFromAnotherProgramLandsOnTheCurrentLayer)
{
    const std::unique_ptr<TGDB> source = Plan();
    // Layers with this name are not matched or added by name, so nobody is asked and both boxes go
    // to the current layer, where they are selected.
    for (const std::shared_ptr<TGLayer>& layer : *source->Layers())
        layer->SetName(nonNativeLayerName());
    TGDB destination;
    const AlertAnswers alerts;
    CopyAll(*source, destination);
    EXPECT_EQ(alerts.Texts(), QStringList());
    EXPECT_EQ(destination.LayerCount(), 1u);
    EXPECT_EQ(destination.CountSelected(), 2u);
}

TEST(CopyObjects, GoToTheCurrentLayerInOneStep)
{
    const std::unique_ptr<TGDB> source = Plan();
    // A deleted object stays in the list of the source, and the copy has to leave it out.
    source->GetLayer(0)->LayerList().Append(source.get(), TGObject(TGObjectType::rect))->VirtualDelete(0);
    TGDB destination;
    AddBox(destination, 0, {0, 0, 1, 1});
    destination.CurrentList()[0].Select();
    CopyAll(*source, destination);
    EXPECT_EQ(destination.CountWindow(), 3u) << "without the deleted one";
    EXPECT_EQ(destination.CountSelected(), 2u);
    // A single undo takes back both copies, and the box that was there before remains.
    destination.Undo();
    EXPECT_EQ(destination.CountWindow(), 1u);
}

TEST(CopyObjects, WhoGetsOtherLengthsIsToldHowToKeepThem)
{
    // Copies one object from a drawing at 100 to one at the given scale and tells whether the
    // remark about changed lengths appears. It does for a rectangle at 50, but not if the scales
    // are equal, if the object is text, or if the copy is scaled to fit.
    const auto isTold = [](double scale, T kind, bool atScale = false) {
        const Platform::TemporaryDefault preference("TX10_PasteSpecialPasteAtScale", atScale);
        TGDB source, destination;
        source.SetDefaultDrawingScale(100);
        destination.SetDefaultDrawingScale(scale);
        TGObject object(kind);
        object.SetUnRtRect({0, 0, 10, 10});
        source.CurrentList().Append(&source, object);
        CopyAll(source, destination);
        EXPECT_EQ(destination.CountSelected(), 1u);
        return RemarkOfLastPress().startsWith(kLengthsHaveChanged);
    };
    EXPECT_TRUE(isTold(50, T::rect));
    EXPECT_FALSE(isTold(100, T::rect));
    EXPECT_FALSE(isTold(50, T::kAdvText));
    EXPECT_FALSE(isTold(50, T::rect, true));
}

TEST_F(AtScale, ObjectsAreScaledAboutTheirMiddle)
{
    const std::unique_ptr<TGDB> source = Plan();
    source->SetDefaultDrawingScale(50);
    TGDB destination;
    destination.SetDefaultDrawingScale(100);
    CopyAll(*source, destination);
    // The boxes together span 0 to 40 by 0 to 10, so their middle is (20, 5). Going from 50 to 100
    // halves distances from there: the left edge at 0 moves to 20 - 20 / 2 = 10, and the top at 0
    // to 2.5.
    EXPECT_EQ(destination.CurrentList()[0].Bounds(), TGRect(10, 2.5, 15, 7.5));
    EXPECT_EQ(destination.CurrentList()[1].Bounds(), TGRect(25, 2.5, 30, 7.5));
    EXPECT_TRUE(ConfirmAddNewLayers(&destination, source.get())) << "no layers would be added";
}

TEST_F(AtScale, CentreLinesAndPointsStayOnTheirHole)
{
    TGDB source, destination;
    source.SetDefaultDrawingScale(50);
    destination.SetDefaultDrawingScale(100);
    AddBox(source, 0, {0, 0, 200, 100});
    for (const TGLine& line : {TGLine({20, 30}, {60, 30}), TGLine({40, 10}, {40, 50})}) {
        TGObject axis(TGObjectType::line);
        axis.SetLine(line);
        source.CurrentList().Append(&source, axis);
    }
    TGObject centre(TGObjectType::point);
    centre.SetDataPoint({40, 30});
    source.CurrentList().Append(&source, centre);

    CopyAll(source, destination);
    const TGObjectList copies = destination.CurrentList();
    // All objects share one middle, (100, 50), rather than each having its own. The axes and the
    // point met at (40, 30), which becomes (70, 40), and there they meet again.
    EXPECT_EQ(copies[0].Bounds(), TGRect(50, 25, 150, 75));
    EXPECT_EQ(copies[1].Line(), TGLine({60, 40}, {80, 40}));
    EXPECT_EQ(copies[2].Line(), TGLine({70, 30}, {70, 50}));
    EXPECT_EQ(copies[3].Bounds().TopLeft(), TGPoint(70, 40));
}

TEST_F(AtScale, DimensionsKeepTheirNumbersAndMeasureOn)
{
    TGDB source, destination;
    source.SetDefaultDrawingScale(50);
    destination.SetDefaultDrawingScale(100);
    // The same name lets the copy through layers find this layer without a question. The layer
    // added next becomes current, so the two ways of pasting end on different layers.
    destination.GetLayer(0)->SetName(source.GetLayer(0)->Name());
    destination.AddLayer();
    source.CurrentList().Append(&source, MakeDimensionObject(&source, TGLine({0, 0}, {72, 0}), {36, 20}));
    const auto number = [](const TGObject& dimension) {
        return StringWithDimensionSymbolsRemoved(MeasuringPartOf(dimension)->DimText()).toStdString();
    };
    const std::string before = number(source.CurrentList()[0]);
    for (const bool throughLayers : {false, true}) {
        // The copy has to go by the scale of the layer it lands on. This scale counts in the first
        // pass, while in the second the current layer must have no influence.
        destination.CurrentLayer()->SetEffectiveScale(throughLayers ? 20 : 25);
        CopySrcToDst(&source, &destination, &TGObject::AllObjectTest, AllLayers,
                     throughLayers ? PasteLayers::through : PasteLayers::current);
        const std::shared_ptr<TGLayer> layer =
            throughLayers ? destination.GetLayer(0) : destination.CurrentLayer();
        TGObject& copy = layer->LayerList().LastObject();
        EXPECT_EQ(number(copy), before);
        // Makes lengths count at the scale of the layer that holds the copy while Map measures
        // again.
        const StLayerOfList scale(&destination, layer->LayerList());
        // Doubles the size. A changed number shows that the copy still measures and does not just
        // carry the old text.
        copy.Map(&destination, {0, 0, 1, 1}, {0, 0, 2, 2});
        EXPECT_NE(number(copy), before);
    }
}

TEST_F(AtScale, LevelsStayAsTheyAreWhenTheScaleOfTheDrawingIsChanged)
{
    TGDB drawing, cut;
    for (TGDB* const each : {&drawing, &cut}) {
        each->SetDefaultDrawingScale(50);
        each->SetStripLeadingZeros(false);
        each->GetRuler()->SetZeroPt({100, 432});
    }
    AddLevels(cut, {432, 360, 144});
    // At a scale of 50 an inch on paper is 50, so the mark at 360, one inch above the zero point
    // at 432, reads 50, and the one at 144, four inches above, reads 200.
    EXPECT_EQ(Levels(cut.CurrentList()), "0 50 200");
    drawing.SetDefaultDrawingScale(100);
    CopyAll(cut, drawing);
    // The copies now lie half as far apart, yet read the same at 100.
    EXPECT_EQ(Levels(drawing.CurrentList()), "0 50 200");
    // Half an inch up at the scale of 100 adds 50 to each level.
    drawing.OffsetSelection({0, -36});
    EXPECT_EQ(Levels(drawing.CurrentList()), "50 100 250");
}

TEST(CopyObjects, LevelsCountFromTheZeroPointOfTheDrawingThatTheyComeTo)
{
    TGDB source;
    source.SetStripLeadingZeros(false);
    source.GetRuler()->SetZeroPt({100, 432});
    AddLevels(source, {432, 360});
    // Moving the zero point leaves the first two levels as they are, 0 and 1. The third counts
    // from 720, so at 576 it reads 2.
    source.GetRuler()->SetZeroPt({100, 720});
    AddLevels(source, {576});
    ASSERT_EQ(Levels(source.CurrentList()), "0 1 2");
    const struct
    {
        TGPoint zeroPoint;
        std::string levels, levelsMovedUp;
    } cases[] = {{{}, "0 1 2", "1 2 3"}, {{100, 504}, "1 2 1", "2 3 0"}, {{100, 720}, "0 1 2", "1 2 3"}};
    // A destination whose zero point is unset, or the same as that of the source, keeps the
    // levels. Another one counts them anew: from 504 the marks at 432, 360 and 576 stand at 1, 2
    // and -1, whose sign does not show in the text. One inch up then makes them 2, 3 and 0.
    for (const auto& [zeroPoint, levels, levelsMovedUp] : cases) {
        TGDB destination;
        destination.SetStripLeadingZeros(false);
        destination.GetRuler()->SetZeroPt(zeroPoint);
        CopyAll(source, destination);
        EXPECT_EQ(Levels(destination.CurrentList()), levels) << zeroPoint.v;
        destination.OffsetSelection({0, -72});
        EXPECT_EQ(Levels(destination.CurrentList()), levelsMovedUp) << zeroPoint.v;
    }
}

TEST(PasteSpecial, TheGhostHasTheScaleOfTheDestination)
{
    // The clipboard is shared with other tests, so it is emptied before use and again at the end.
    TGClipboard()->Clear();
    AddBox(*TGClipboard(), 0, {20, 40, 60, 80});
    TGClipboard()->SetDefaultDrawingScale(50);
    TGDB destination;
    destination.SetDefaultDrawingScale(100);
    TGRect bounds;
    GhostRect(&destination, bounds);
    // Half of each coordinate, since the clipboard is at 50 and the destination at 100.
    // GetClipRect gives the rectangle unscaled.
    EXPECT_EQ(bounds, TGRect(10, 20, 30, 40));
    GetClipRect(bounds, TGClipboard());
    EXPECT_EQ(bounds, TGRect(20, 40, 60, 80));
    TGClipboard()->Clear();
}

TEST(PasteSpecial, ALineWillDoAsAClipRectangleAndAPointWillNot)
{
    EXPECT_TRUE(GoodClipRect({0, 0, 5, 0}));
    EXPECT_FALSE(GoodClipRect({}));
    // A rectangle whose right edge lies left of its left edge is refused too.
    EXPECT_FALSE(GoodClipRect({5, 0, 0, 10}));
}
