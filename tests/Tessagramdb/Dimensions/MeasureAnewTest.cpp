// A dimension must show what it measures, whatever has changed it. A text that is still correct must stay
// exactly as it is.

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Edit/MovePoints.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Scenes.h"

namespace {

// Points per millimeter, as coordinates count 72 to an inch of 25.4 mm. Ten millimeters on paper
// are about 28.35 units.
constexpr double kMillimetre = 72 / 25.4;

/// The current layer is drawn at 1 : 50, the layer behind it at 1 : 10.
class MeasureAnew : public testing::Test
{
protected:
    // The layer that holds the dimensions is deliberately not the current one. A command that
    // measured at the scale of the current layer would write 1000 for a line of 20 mm, where 200
    // is right, so the mistake shows in the text.
    MeasureAnew()
    {
        details = db.CurrentLayerIndex();
        db.GetLayer(details)->SetEffectiveScale(10);
        db.NewLayer()->SetEffectiveScale(50);
        db.SetCurrentLayerIndex(db.LayerCount() - 1);
    }

    TGObjectList Details() { return db.GetLayer(details)->LayerList(); }

    /// The line is in millimeters on paper.
    TGObject& AddDimension(const TGLine& line, bool isBaseLine = false)
    {
        TGObject dimension(TGObjectType::dimLine);
        dimension.SetLinePts(line.p1 * kMillimetre, line.p2 * kMillimetre);
        // With this unit and an accuracy of 0 the expected texts are bare whole millimeters, such
        // as 200 for a line of 20 mm at 1 : 10.
        dimension.SetUnits(-kMillimetres);
        dimension.SetAccuracy(0);
        dimension.SetDimFlag(TGDimensionDataRef::baseline, isBaseLine);
        SetObject(&db, Details(), dimension);
        TGObject& stored = Details().LastObject();
        // This writes the text, so unit, accuracy and flag have to be set before. With the
        // baseline flag the number is the distance from the zero point instead of the length of
        // the line: an upright line at 30 mm says 300, although it is 20 mm long.
        DimLine(&db, Details(), stored);
        return stored;
    }

    // Skips deleted objects, which can still be in the list after a command that can be undone.
    // The carets that enclose the measured part of a text are taken out, so the expected strings
    // hold just what a reader sees.
    QStringList Texts(const TGObjectList& list)
    {
        QStringList texts;
        for (const TGObject& object : list)
            if (!object.Deleted())
                texts << object.DimText().remove(u'^');
        return texts;
    }

    TGDB db;
    unsigned long details;
};

} // namespace

TEST_F(MeasureAnew, ABaseLineDimensionSaysWhereItHasBeenMovedTo)
{
    AddDimension({{30, 0}, {30, 20}}, true);
    AddDimension({{30, 0}, {50, 0}});
    EXPECT_EQ(Texts(Details()), (QStringList{"300", "200"}));

    db.SetSelectUndo();
    // The shift to the right takes the level from 30 to 50 mm, hence 500. The shift downwards must
    // not count, and the plain length stays 200 wherever it lies.
    db.OffsetSelection({20 * kMillimetre, 50 * kMillimetre});
    EXPECT_EQ(Texts(Details()), (QStringList{"500", "200"}));
    db.Undo();
    EXPECT_EQ(Texts(Details()), (QStringList{"300", "200"}));
}

TEST_F(MeasureAnew, ALevelCountsFromTheZeroPointThatItWasPlacedWith)
{
    const auto moveZeroTo = [this](double place) { db.GetRuler()->SetZeroPt({place * kMillimetre, 0}); };
    const TGLine upright({30, 0}, {30, 20});
    AddDimension(upright, true);
    // The carets mark "20 cm" as the measured value. It is written differently from what the
    // program would write, but it equals 200 mm, so it has to survive each step below.
    AddDimension({{30, 0}, {50, 0}}).SetDimText("^20 cm^");
    // The first level was placed before a zero point had been set, so it takes this one: (30 - 10)
    // * 10 = 200. Later moves of the zero point no longer touch it.
    moveZeroTo(10);
    EXPECT_EQ(Texts(Details()), (QStringList{"200", "20 cm"})) << "in the corner none had been set";
    moveZeroTo(25);
    // Placed while the zero point is at 25 mm, so this one says (30 - 25) * 10 = 50 beside the
    // older 200.
    AddDimension(upright, true);
    EXPECT_EQ(Texts(Details()), (QStringList{"200", "20 cm", "50"}));

    db.SelectAll();
    db.SetSelectUndo();
    db.OffsetSelection({20 * kMillimetre, 0});
    // Both levels were shifted to 50 mm and still count from their own zero points: (50 - 10) * 10
    // = 400 and (50 - 25) * 10 = 250. Counted from the new zero point both would say 500.
    moveZeroTo(0);
    EXPECT_EQ(Texts(Details()), (QStringList{"400", "20 cm", "250"}));
    db.Undo();
    EXPECT_EQ(Texts(Details()), (QStringList{"200", "20 cm", "50"}));
    // The zero point is back in the corner, so this level takes the next one that is set: (30 - 5)
    // * 10 = 250, while the older two keep theirs.
    AddDimension(upright, true);
    moveZeroTo(5);
    EXPECT_EQ(Texts(Details()), (QStringList{"200", "20 cm", "50", "250"})) << "the new one has waited again";
}

TEST_F(MeasureAnew, ANumberThatGrowsStaysWhereItWasPlaced)
{
    const struct
    {
        TGPoint place; ///< in millimeters
        // The edge of the text that must stay where it is, or null if the middle must stay. A
        // number beyond an end of the line may grow only away from the line: at 35 mm, right of
        // the end at 20 mm, its left edge is held, and at -15 mm its right edge.
        double TGRect::*side;
    } cases[] = {
        {{10, -5}, nullptr}, {{10, 0}, nullptr}, {{35, 0}, &TGRect::left}, {{-15, 0}, &TGRect::right}};
    for (const auto& [place, side] : cases) {
        TGObject& dimension = AddDimension({{0, 0}, {20, 0}});
        dimension.SetTextJustification(kTextByUser);
        dimension.SetTextCenterPt(place * kMillimetre);
        const TGRect before = dimension.TextRect();
        // Two tolerances make the text wider without changing the length, so a shift of the text
        // can come only from its growth.
        dimension.SetNumTolerances(kTwoTolerances);
        RebuildDimension(&db, dimension, 10);
        const TGRect now = dimension.TextRect();
        // Without a clear growth the two checks below would hold even if nothing had been laid out
        // anew.
        EXPECT_GT(now.Width(), before.Width() + 5);
        EXPECT_NEAR(now.MidPt().v, before.MidPt().v, 1e-6);
        EXPECT_NEAR(side ? now.*side : now.MidPt().h, side ? before.*side : before.MidPt().h, 1e-6)
            << place.h;
    }
}

TEST_F(MeasureAnew, ADecimalValueIsWrittenAsANewOneWhateverFractionsLookLike)
{
    constexpr int kThousandths = 3;
    DimDefaults& defaults = db.ToolSettings().dimDefaults[kLinearDimension];
    // The flag for the fraction bar is handed on to the new settings below, so the text is written
    // with the flag still set. It must not turn a decimal value into a fraction.
    defaults.SetFlag(TGDimensionDataRef::horizontalFractionBar, true);
    for (const EUnits unit : {kInches, kFractionalInches}) {
        defaults.SetUnits(unit);
        defaults.SetAccuracy(kThousandths);
        TGObject dimension(TGObjectType::dimLine);
        InitDimHandle(&db, dimension, dimensionLineToolID);
        const DimDefaults inInches(0, kThousandths, kTextAbove, kInches, defaults.Flags());
        // Takes over just accuracy and units from the settings. Whichever unit the dimension began
        // with, it must then write the same decimal inches.
        SetSelDimSettings(dimension.DimData(), inInches, {}, {.accuracy = true, .units = true}, false);
        QStringList texts;
        for (const double inches : {1.125, 2.5}) {
            dimension.SetLinePts({}, {72 * inches, 0});
            DimLine(&db, dimension, 1.0);
            texts << dimension.DimText().remove(u'^');
        }
        EXPECT_EQ(texts, (QStringList{"1.125\"", "2.5\""})) << unit;
    }
}

TEST_F(MeasureAnew, OnlyWhatMeasuresSomethingElseGetsANewText)
{
    // The words before the first caret are the user's own. They stay even when the number behind
    // them is replaced.
    AddDimension({{0, 0}, {20, 0}}).SetDimText("ca. ^20 cm^");
    db.SetSelectUndo();
    Details().LastObject()->Rotate(&db, 1, {70, 3});
    EXPECT_EQ(Texts(Details()), QStringList{"ca. 20 cm"}) << "it is as long as before";

    // The target layer gets the scale of the source, so the move changes no length and must leave
    // both the text and the remark line alone.
    db.GetLayer(db.CurrentLayerIndex())->SetEffectiveScale(10);
    db.MoveSelectionToLayer(db.CurrentLayerIndex());
    EXPECT_EQ(RemarkOfLastPress(), "");
    EXPECT_EQ(Texts(db.CurrentList()), QStringList{"ca. 20 cm"}) << "at the same scale";
    // The dimension has left this layer, so the new scale reaches it only with the move back. Then
    // 20 mm * 5 = 100, written in the unit of the dimension and no longer in the typed
    // centimeters.
    db.GetLayer(details)->SetEffectiveScale(5);
    db.MoveSelectionToLayer(details);
    EXPECT_EQ(Texts(Details()), QStringList{"ca. 100"});
    EXPECT_EQ(RemarkOfLastPress(), kLengthsHaveChanged);
}

TEST_F(MeasureAnew, ABaseLineDimensionMovesAtTheScaleOfItsLayer)
{
    const std::function<void()> moves[] = {
        [&] { db.AlignObjectSidesCommand(cmdAlignRight); },
        [&] { db.AlignToGridCommand(); },
        [&] {
            db.SetUndo();
            // The polygon covers the dimension, whose line is at about 85 points, but not the line
            // at 400.
            PerformMovePoints(&db, {20 * kMillimetre, 0}, TGPolygonRef(TGRect(0, -100, 200, 200)));
        },
    };
    for (const auto& move : moves) {
        AddDimension({{30, 0}, {30, 20}}, true);
        SetObject(&db, LineShape({400, 0}, {400, 90}));
        move();
        // A copy is measured anew at the scale of its layer and compared with what the move has
        // written. Measuring the stored object itself would overwrite the text under test.
        TGObject moved = LiveObjects(Details()).back().Copy();
        const QString text = moved.DimText();
        DimLine(&db, Details(), moved);
        EXPECT_EQ(text, moved.DimText());
        // Keeps the objects of this round out of the next command.
        db.UnselectAll();
    }
}

TEST_F(MeasureAnew, AToleranceStaysWhateverTheScale)
{
    TGObject& dimension = AddDimension({{0, 0}, {20, 0}});
    dimension.SetNumTolerances(kOneTolerance);
    // Given on paper at 1 : 10, so 0.5 mm stands for 5 mm. That real size has to stay when the
    // scale changes: at 1 : 5 the length becomes 100, but the tolerance must not become 2.5.
    dimension.SetTolerance1(0.5 * kMillimetre);
    DimLine(&db, Details(), dimension);
    const auto text = [this](const TGObjectList& list) {
        return Texts(list).join(u' ').remove(dimensionToleranceMarker).toStdString();
    };
    EXPECT_EQ(text(Details()), "200±5");
    // No call of DimLine follows, so the change of scale has to renew the text by itself.
    db.GetLayer(details)->SetEffectiveScale(5);
    EXPECT_EQ(text(Details()), "100±5");
    db.MoveSelectionToLayer(db.CurrentLayerIndex());
    EXPECT_EQ(text(db.CurrentList()), "1000±5");
    db.Undo();
    db.GetLayer(details)->SetEffectiveScale(10);
    EXPECT_EQ(text(Details()), "200±5");
}

TEST_F(MeasureAnew, AllDimensionsFollowTheSwitchesForZeros)
{
    db.GetLayer(details)->SetEffectiveScale(1);
    db.SetStripLeadingZeros(false);
    for (const double length : {20.0, 0.5}) {
        TGObject& dimension = AddDimension({{0, 0}, {length, 0}});
        dimension.SetAccuracy(2);
        DimLine(&db, Details(), dimension);
    }
    // Typed without carets, so no part of it is a measured value and the switches must leave it as
    // it is.
    AddDimension({{0, 0}, {40, 0}}).SetDimText("40");
    TGObject group(TGObjectType::grp);
    // A dimension inside a group has to follow as well. The helper below reads the first three
    // texts of the layer and then those inside the group.
    group.GroupList().Append(&db, Details()[0].Copy());
    SetObject(&db, Details(), group);
    const auto texts = [this] {
        return (Texts(Details()).mid(0, 3) << Texts(Details().LastObject()->GroupList()))
            .join(' ')
            .toStdString();
    };
    EXPECT_EQ(texts(), "20 0.5 40 20");
    RemoveTrailingZerosOfDimensions(db, false);
    EXPECT_EQ(texts(), "20.00 0.50 40 20.00");
    RemoveLeadingZerosOfDimensions(db, true);
    EXPECT_EQ(texts(), "20.00 .50 40 20.00");
    RemoveTrailingZerosOfDimensions(db, true);
    RemoveLeadingZerosOfDimensions(db, false);
    EXPECT_EQ(texts(), "20 0.5 40 20");
}

TEST_F(MeasureAnew, AnglesFollowThemToo)
{
    // Half a degree shows both ways of writing: 30' in minutes and .5 as a decimal.
    const double slope = std::tan(DegToRad(30.5));
    const TGPoint level(200, 0), slant(100, 100 * slope);
    SetObject(&db, MakeDimensionObject(&db, level, {80, 20}, {}, level, {}, slant));
    const TGObject& arc = db.CurrentList()[0].GroupList()[kMeasuringPart];
    const auto text = [&] {
        return StringWithDimensionSymbolsRemoved(arc.DimText()).remove(dimensionToleranceMarker);
    };
    const auto write = [&](int accuracy) {
        arc.DimData().SetAccuracy(accuracy);
        // The arc is one part of a grouped dimension, so the whole group is built anew. The scale
        // is 1 because an angle does not depend on it.
        RebuildDimension(&db, db.CurrentList()[0], 1);
        return text();
    };
    EXPECT_EQ(write(7), "30° 30' ");
    arc.DimData().SetNumTolerances(kOneTolerance);
    arc.DimData().SetTolerance1(DegToRad(0.1));
    EXPECT_EQ(write(3), "30.5°±0.1°");
    // Accuracy 3 gives an angle two decimals, which show once the zeros are kept. The tolerance
    // has to follow the same switch as the value.
    RemoveTrailingZerosOfDimensions(db, false);
    EXPECT_EQ(text(), "30.50°±0.10°");
}

TEST_F(MeasureAnew, TheLimitsOfAValueOfOnesOwnLieAboutThat)
{
    TGObject& dimension = AddDimension({{0, 0}, {20, 0}});
    // The limits start from the typed number: 1200 + 5 and 1200 - 2, as 0.5 and -0.2 mm on paper
    // are 5 and -2 mm at 1 : 10. With "4 off" they start from the measured 200 instead.
    dimension.SetDimText("1200");
    dimension.SetNumTolerances(kLimits);
    dimension.SetTolerance1(0.5 * kMillimetre);
    dimension.SetTolerance2(-0.2 * kMillimetre);
    const auto text = [&] {
        DimLine(&db, Details(), dimension);
        return dimension.DimText().replace(dimensionToleranceMarker, u'|').toStdString();
    };
    EXPECT_EQ(text(), "1200|1205||1198|");
    dimension.SetDimText("4 off");
    EXPECT_EQ(text(), "4 off|205||198|") << "a count is no length";
}

TEST_F(MeasureAnew, AStretchedAngleIsMeasuredBetweenItsLegsAsTheyRunNow)
{
    const TGPoint a(200, 0), b(100, 100);
    // Between the legs, and outside them, with witness lines.
    for (const TGPoint& place : {TGPoint(80, 30), TGPoint(300, 100)})
        for (const TGPoint& factors : {TGPoint(2, 1), TGPoint(1, 0.5), TGPoint(-2, 1), TGPoint(3, 3)}) {
            const TGObject angle = MakeDimensionObject(&db, a, place, {}, a, {}, b);
            SetObject(&db, angle);
            db.ScaleSelection(false, factors.h, factors.v, {});
            const std::vector<TGObject> live = LiveObjects(db.CurrentList());
            ASSERT_EQ(live.size(), 1u);
            const TGObjectList parts = live[0].GroupList();
            const TGObject& arc = parts[kMeasuringPart];
            // One leg runs along the x axis and stays there, the other has slope 1 and gets slope
            // v / h. Factors of 2 and 1 give atan(0.5), about 26.6°, while 3 and 3 keep 45°. The
            // absolute value covers the mirrored case.
            const double now = std::atan(std::abs(factors.v / factors.h));
            EXPECT_NEAR(std::abs(arc.ArcAngle()), now, 1e-6) << factors.h << " " << factors.v;
            TGObject anew = arc.Copy();
            DimArc(&db, anew);
            EXPECT_EQ(arc.DimText(), anew.DimText());
            TGPoint first, last;
            arc.GetArcPoints(first, last);
            for (const DimensionPart part : {kFirstWitnessPart, kSecondWitnessPart})
                if (parts[part].NotEmptyObject()) {
                    const TGLine witness = parts[part].Line();
                    // A witness line has to lead to an end of the stretched arc, or it would point
                    // to where the arc used to end.
                    EXPECT_LT(std::min(witness.Distance(first), witness.Distance(last)), 1e-6);
                }
            db.SelectAll();
            // The next round expects exactly one live object.
            db.DeleteUndoSelected();
        }
}
