/*
 * Places dimension points and datums with simulated clicks, then moves, flips, rescales, saves or
 * colours them and reads the texts they show. Each is a group whose settings are in a record
 * attached to it; the tests reach its parts by index, with a value at 2. Values follow the
 * distance from the zero point, where 72 points count as 1 at scale 1. The stored text has the
 * computed number between carets, which Values leaves out.
 */
#include "BMUtilities/FourCharCode.h"
#include "Harness/SavedDrawing.h"
#include "Platform/Defaults.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Documents/References/ReferenceCommands.h"
#include "TessagramPro/DimensionScenario.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/FernMirror.h"
#include "TessagramPro/Operations/MatrixSet.h"
#include "TessagramPro/Tools/DimensionPoints/DimPointData.h"
#include "TessagramPro/Tools/DimensionPoints/DimensionPointParts.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/Changes/ShownAttributes.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Edit/MovePoints.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Operations/Mirror.h"

#include <QTemporaryDir>

namespace {

// Tag and ID together are the key of the record, so they must match those that
// SetDimensionPtObjData stores under.
constexpr quint32 kTag = FourCharCode("*JuX");
constexpr int kID = int(FourCharCode("Topo"));

class DimensionPoints : public DimensionScenario
{
protected:
    DimensionPoints() { db->SetVerticalAxisFlipped(false); }
};

// Reads the raw record, and gives an empty array when the read does not return 0.
QByteArray RecordOf(const TGObject& object)
{
    QByteArray bytes(264, 0);
    return object.GetCollectionData(kTag, kID, unsigned(bytes.size()), bytes.data()) == 0 ? bytes
                                                                                          : QByteArray();
}

} // namespace

TEST(DimPointData, IsStoredInItsFixedFormAndReadBack)
{
    DimPointData data;
    data.Number = "12";
    data.YPrefix = u"Höhe"_qs;
    TGObject object(TGObjectType::xtnlGrp);
    SetDimensionPtObjData(data, object);
    EXPECT_EQ(RecordOf(object).left(8).toHex(), "000105a505090000");
    EXPECT_EQ(GetDimensionPtObjData(object)->Number, "12");
    EXPECT_EQ(GetDimensionPtObjData(object)->YPrefix, u"Höhe"_qs);

    // 400 characters cannot fit in the fixed form. The record is stored all the same: Number is
    // kept, while YPrefix gives way and reads back empty.
    data.Description = QString(400, u'x');
    SetDimensionPtObjData(data, object);
    EXPECT_EQ(GetDimensionPtObjData(object)->Number, "12");
    EXPECT_EQ(GetDimensionPtObjData(object)->YPrefix, "");
}

TEST_F(DimensionPoints, AValueFollowsItsPoint)
{
    ChooseNamed("Dimension Point");
    ClickThrough({{144, 216}});
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_TRUE(Values().contains("2"));
    EXPECT_EQ(db->EditTitleField()->text(), u"Edit - Dimension Point"_qs);
    Choose(selectionToolID);
    // The horizontal value goes from 144 / 72 = 2 to 216 / 72 = 3.
    Drag({144, 216}, {216, 288});
    EXPECT_TRUE(Values().contains("3")) << Values().join(u'/').toStdString();
    Undo();
    EXPECT_TRUE(Values().contains("2"));
}

TEST_F(DimensionPoints, OneAtACornerGoesAlongWithARectangleThatMovesWhole)
{
    Given({BoxShape(TGObjectType::rect, {144, 216, 288, 360})});
    ChooseNamed("Dimension Point");
    ClickThrough({{144, 216}});
    ASSERT_TRUE(Values().contains("2"));
    // The polygon takes in only the corner at (288, 360), opposite the dimension point. The point
    // still moves by 72, because the rectangle moves whole and takes it along.
    PerformMovePoints(db, {72, 0}, TGPolygonRef(TGRect(TGPoint(288, 360), 3, 3)));
    EXPECT_EQ(GetDimensionPointPt(Objects().back()), TGPoint(216, 216));
    EXPECT_TRUE(Values().contains("3")) << Values().join(u'/').toStdString();
}

TEST_F(DimensionPoints, ItsPenIsShownAsThatOfItsLines)
{
    ChooseNamed("Dimension Point");
    DoSetLineWeight(db, TGSharedResource<TGPenRecord>(TGPenRecord(2)));
    ClickThrough({{144, 216}});
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_EQ(ShownAttributes(Objects()[0])->PenSize(), 2);
}

TEST_F(DimensionPoints, ItsMarkerIsPrintedWherePointsAreNot)
{
    ChooseNamed("Dimension Point");
    ClickThrough({{144, 216}});
    TGObject point(TGObjectType::point);
    // A plain point for comparison, which must not show on the same page.
    point.SetDataPoint({300, 216});
    Given({point});
    const StPrinting onPaper(false);
    // Draws a small square around the place and looks at its middle pixel, where a lightness below
    // 200 of 255 counts as ink.
    const auto isMarked = [this](const TGPoint& place) {
        const QImage page =
            DrawnOnPage(QRectF(place.h - 2, place.v - 2, 4, 4), 4, [this](TGStrokeworks* env) {
                for (const TGObject& object : Objects())
                    DrawItem(env, &object);
            });
        return page.pixelColor(page.rect().center()).lightness() < 200;
    };
    EXPECT_TRUE(isMarked({144, 216}));
    EXPECT_FALSE(isMarked({300, 216}));
}

TEST_F(DimensionPoints, FlippedOrTurnedTwiceItIsWhereItWas)
{
    for (const char* tool : {"Dimension Point", "Datum"}) {
        ChooseNamed(tool);
        ClickThrough({{300, 216}});
        Choose(selectionToolID);
        ClickThrough({{600, 450}, {300, 216}});
        ASSERT_EQ(db->CountSelected(), 1) << tool;
        // Takes the middle of each part, for a value that of its text. The parts are compared by
        // index, so the commands must keep their order too.
        const auto places = [this] {
            std::vector<TGPoint> middles;
            for (const TGObject& member : Objects()[0].GroupList()) {
                const bool isValue = member.ObjectType() == TGObjectType::dimLine;
                middles.push_back(isValue ? member.TextRect().MidPt() : member.Bounds().MidPt());
            }
            return middles;
        };
        const std::vector<TGPoint> before = places();
        // The two commands of a pair cancel each other out. The places before are taken only once,
        // so a pair that left something shifted would also spoil those after it.
        for (const auto& [first, second] : {std::pair(cmdFlipHorizontal, cmdFlipHorizontal),
                                            {cmdFlipVertical, cmdFlipVertical},
                                            {cmdRotate180, cmdRotate180},
                                            {cmdRotateLeft, cmdRotateRight}}) {
            PerformCommand(first);
            PerformCommand(second);
            const std::vector<TGPoint> after = places();
            ASSERT_EQ(after.size(), before.size());
            for (size_t part = 0; part < before.size(); ++part)
                EXPECT_LT(LineLength(before[part], after[part]), 1e-6) << tool << ' ' << first << ' ' << part;
        }
        db->Clear();
    }
}

TEST_F(DimensionPoints, ALevelBelowZeroKeepsItsSignAtAnotherScale)
{
    db->SetVerticalAxisFlipped(true);
    TGUnitRecord units = db->EffectiveUnits();
    units.SetZeroPt({0, 144});
    db->SetEffectiveUnits__(units);
    ChooseNamed("Datum");
    ClickThrough({{300, 216}});
    // The datum is 72 points below the zero point at 144, which is 1 at scale 1 and 2 at scale 2.
    // The move by 36 makes it 108 points, or 1.5 × 2 = 3.
    EXPECT_TRUE(Values().contains("El.-1")) << Values().join(u'/').toStdString();
    db->SetEffectiveScale(2);
    EXPECT_TRUE(Values().contains("El.-2")) << Values().join(u'/').toStdString();
    db->SetUndo();
    PerformMovePoints(db, {0, 36}, TGPolygonRef(TGRect(250, 150, 400, 300)));
    EXPECT_TRUE(Values().contains("El.-3")) << Values().join(u'/').toStdString();
    TGObject ungrouped = Objects()[0].GroupList()[2].Copy();
    // From 252 up to 0 is 144 points above the zero point, which is 4 at scale 2, so the minus has
    // to go.
    ungrouped.Offset(db, {0, -252});
    EXPECT_TRUE(ungrouped.DimText().startsWith("El.^4")) << "above zero now";
    aMatrixSet shear;
    shear.SetUp(false, 1, true, false, 0, 0, 30, 0);
    const StLayerOfList layer(db, db->CurrentList());
    TGObject datum = Objects()[0];
    const QStringList before = Values();
    shear.SetAboutPt(datum.Bounds().MidPt());
    shear.ShearObj(db, datum);
    Given({datum});
    // Given adds the sheared datum to the first one, so equal texts appear twice if the shear has
    // left the level alone.
    EXPECT_EQ(Values(), before + before);
}

TEST_F(DimensionPoints, ADatumCountsUpwardsWhicheverWayTheDrawingDoes)
{
    TGUnitRecord units = db->EffectiveUnits();
    units.SetZeroPt({0, 288});
    db->SetEffectiveUnits__(units);
    ChooseNamed("Datum");
    ClickThrough({{300, 216}});
    // The datum at 216 is 72 points above the zero point at 288 and reads 1, although the drawing
    // itself counts downwards.
    EXPECT_EQ(Values(), QStringList({"", "El.1"})); // no description, since none was typed
    for (const TGObject& part : Objects()[0].GroupList()[0].GroupList())
        EXPECT_FALSE(part.ArrowAtStart() || part.ArrowAtEnd());
    TGObject image = Objects()[0].Copy();
    // This axis is the line v = h + 60, which takes (300, 216) to (156, 360), 72 points below the
    // zero point.
    MirrorTheObj(image, {0, 60}, {100, 160});
    EXPECT_EQ(image.GroupList()[2].DimText(), "El.^-1^");

    // An axis that is hardly off a vertical line puts the label on the same side as that line.
    TGObject upright = Objects()[0].Copy(), hardlyOff = upright.Copy();
    MirrorTheObj(upright, {400, 0}, {400, 500});
    MirrorTheObj(hardlyOff, {400, 0}, {401, 500});
    EXPECT_LT(LineLength(upright.Bounds().MidPt(), hardlyOff.Bounds().MidPt()), 3);
    const std::unique_ptr<TGDB> opened = SavedAndOpened(*db);
    TGObject datum = opened->CurrentList()[0].Copy();
    // Again at 360. The minus shows that the direction was saved with the drawing, as counting
    // downwards would give 1.
    datum.Offset(&*opened, {0, 144});
    EXPECT_EQ(datum.GroupList()[2].DimText(), "El.^-1^");

    // A datum from an older drawing lacks this setting, and still counts in the direction of the drawing.
    TGObject old = datum.Copy();
    DimPointData data = *GetDimensionPtObjData(datum);
    data.CountsUpwards = false;
    old.SetObjectData(nullptr);
    SetDimensionPtObjData(data, old);
    // Now at 432, 144 points below the zero point: 2 when counted downwards, where a datum that
    // counts upwards would read -2.
    old.Offset(&*opened, {0, 72});
    EXPECT_EQ(old.GroupList()[2].DimText(), "El.^2^");
}

TEST_F(DimensionPoints, ADatumKeepsItsLevelWhenTheZeroPointMovesOn)
{
    db->GetRuler()->SetZeroPt({0, 288});
    ChooseNamed("Datum");
    ClickThrough({{300, 216}});
    db->GetRuler()->SetZeroPt({500, 144});
    ClickThrough({{600, 72}});
    EXPECT_EQ(Values().count("El.1"), 2) << Values().join(u'/').toStdString();
    const std::unique_ptr<TGDB> opened = SavedAndOpened(*db);
    TGObject& first = opened->CurrentList()[0];
    // The first datum moves to 144, which is 2 above its own zero point at 288. Measured from the
    // later one at 144 it would read 0, so each datum must keep its zero point, also through
    // saving.
    first.Offset(&*opened, {0, -72});
    EXPECT_EQ(first.GroupList()[2].DimText(), "El.^2^");
}

TEST_F(DimensionPoints, ALevelOfAPlacedDrawingStaysWhenThatIsFlippedAndUpdated)
{
    const QTemporaryDir folder;
    QFile file(folder.filePath("section.tx10"));
    ChooseNamed("Datum");
    ClickThrough({{300, 216}});
    const QString level = Objects()[0].GroupList()[2].DimText();
    ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write(WriteTX10File(db)) > 0);
    // Closing writes out what is still buffered, before the file is read by its name.
    file.close();
    // Unlike the scale in the file, so a level that followed the drawing it is placed in would
    // change.
    db->SetEffectiveScale(5);
    ASSERT_TRUE(PlaceReference(db, file.fileName()));
    // Goes from the reference to its layer, the datum and the value. It looks the reference up on
    // each call, so that it reads the state after the flip or the update.
    const auto placedLevel = [this] {
        const TGObject layer = AllReferences(db).at(0)->ReferenceData().ObjList()[0];
        return layer.GroupList()[0].GroupList()[2].DimText();
    };
    const TGObjectSpec reference = AllReferences(db).at(0);
    MirrorObject(db, reference.Index(), reference.List(), {0, 300}, {100, 300}, false);
    EXPECT_EQ(placedLevel(), level);
    UpdateReferences(db, AllReferences(db));
    EXPECT_EQ(placedLevel(), level);
}

TEST_F(DimensionPoints, AValueCountsAtTheScaleOfItsOwnLayer)
{
    const Platform::TemporaryDefault allLayers("TX10_AllLayers", true);
    ChooseNamed("Dimension Point");
    ClickThrough({{144, 216}});
    db->AddLayer(u"Detail"_qs);
    db->ChangeCurrentLayer(1ul);
    db->SetEffectiveScale(5);
    Choose(selectionToolID);
    const auto value = [this] {
        return LiveObjects(db->GetLayer(0)->LayerList())[0].GroupList()[2].DimText();
    };
    // The point is on layer 0, while the scale of 5 was set with layer 1 current. 216 points must
    // therefore read 3 and not 15.
    Drag({144, 216}, {216, 288});
    EXPECT_EQ(value(), "^3^");
    db->SelectAll();
    db->OffsetSelection({72, 0});
    EXPECT_EQ(value(), "^4^");
}

TEST_F(DimensionPoints, ANewerRecordIsLeftAsItIs)
{
    ChooseNamed("Dimension Point");
    ClickThrough({{144, 216}});
    QByteArray newer = RecordOf(Objects()[0]);
    // Records written here have 1 in this byte, as the stored form above shows; a 2 makes this one
    // newer. Moving the object then shifts its parts, but neither the record nor the text is
    // rewritten, so the value stays at 2 even at 216.
    newer[1] = 2;
    TGObject object = Objects()[0].Copy();
    object.SetCollectionData(kTag, kID, unsigned(newer.size()), newer.constData());
    const QString before = object.GroupList()[2].DimText();
    object.Offset(db, {72, 0});
    EXPECT_EQ(RecordOf(object), newer);
    EXPECT_EQ(object.GroupList()[2].DimText(), before);
    EXPECT_EQ(GetDimensionPointPt(object), TGPoint(216, 216));
}

TEST_F(DimensionPoints, ALineIsPulledAwayByItsEnd)
{
    ChooseNamed("Dimension Point");
    ClickThrough({{144, 216}});
    const TGLine before = Objects()[0].GroupList()[2].Line();
    Choose(selectionToolID);
    // The drag goes 30 sideways and 50 up, but the line keeps its direction: only the 50 counts,
    // and the end at the point stays put.
    Drag(before.p2, before.p2 - TGPoint(30, 50));
    const TGLine after = Objects()[0].GroupList()[2].Line();
    EXPECT_EQ(after.p1, before.p1);
    EXPECT_NEAR(after.p2.h, before.p2.h, 1e-6);
    EXPECT_NEAR(after.p2.v, before.p2.v - 50, 1.5);
}

TEST_F(DimensionPoints, ADatumTakesTypedTextsAndAnEmptyOneLeavesItOut)
{
    ChooseNamed("Datum");
    Pressing({300, 144}).Move(At({310, 144}));
    // The first Tab opens the text before the number, where FFL and a space replace the usual one.
    // The second goes on to the description, which Backspace empties. The level is -2, since 144
    // is below the zero point at 0.
    Tapping(Qt::Key_Tab).Type("FFL ");
    Tapping(Qt::Key_Tab);
    Tapping(Qt::Key_Backspace);
    Tapping(Qt::Key_Return).Release(At({310, 144})).Run();
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_TRUE(Values().contains("FFL -2")) << Values().join(u'/').toStdString();
    EXPECT_FALSE(Values().contains("Description"));
    db->CurrentList()[0].Offset(db, {0, 72});
    EXPECT_TRUE(Values().contains("FFL -3"));
}

TEST_F(DimensionPoints, ADatumStandsWithTheTextThatIsBeingTyped)
{
    ChooseNamed("Datum");
    Pressing({300, 144}).Move(At({310, 144}));
    // Do queues the change of tool behind the typing. Called directly, Choose would act before any
    // of these steps had run. There is no Return here, so the text is still open when the tool
    // changes.
    Tapping(Qt::Key_Tab).Release(At({310, 144})).Type("FFL ").Do([] { Choose(selectionToolID); }).Run();
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_TRUE(Values().contains("FFL -2")) << Values().join(u'/').toStdString();
}

TEST_F(DimensionPoints, AMinusTakesThePlaceOfThePlusOfADatum)
{
    TGUnitRecord units = db->EffectiveUnits();
    units.SetZeroPt({0, 216});
    db->SetEffectiveUnits__(units);
    for (const QString& mark : {u"FFL "_qs, u"Отм. "_qs}) {
        db->Clear();
        ChooseNamed("Datum");
        Pressing({300, 288}).Move(At({310, 288}));
        Tapping(Qt::Key_Tab).Type(mark + u'+');
        Tapping(Qt::Key_Return).Release(At({310, 288})).Run();
        // The steps add up: from 288 the datum goes to 144, 216, 288 and 216 again, around the
        // zero point at 216. A level below zero shows a minus in place of the typed plus, and the
        // plus returns at zero and above.
        for (const auto& [up, text] :
             {std::pair(0, "-1"), {144, "+1"}, {-72, "+0"}, {-72, "-1"}, {72, "+0"}}) {
            db->CurrentList()[0].Offset(db, {0, double(-up)});
            EXPECT_TRUE(Values().contains(mark + text)) << Values().join(u'/').toStdString();
        }
        // Replaces the text by one without a plus. The next move up to 144 must respect that and
        // give 1, not +1.
        db->CurrentList()[0].GroupList()[2].SetDimText(mark + "^0^");
        db->CurrentList()[0].Offset(db, {0, -72});
        EXPECT_TRUE(Values().contains(mark + u'1')) << "somebody has taken the plus off";
    }
}

TEST_F(DimensionPoints, TheDescriptionOfADatumStandsClearOfBothValues)
{
    // Dual dimensions give the datum its second value, part 3 below.
    gDimLineSet.DualDims = true;
    ChooseNamed("Datum");
    for (const int type : {1, 2, 0}) {
        ChangeOptions(-14, [type](QDialog& dialog) { Pick(dialog, "mDatumTypeBtn", type); });
        ClickThrough({{300, 300}});
        ASSERT_EQ(Objects().size(), 1);
        const TGObjectList parts = Objects()[0].GroupList();
        TGRect description = parts[1].Bounds();
        description.Inset(3); // the boxes have a small margin
        for (const int value : {2, 3})
            EXPECT_FALSE(NaiveSectCDRect(description, parts[value].TextRect())) << type;
        // Takes the datum back, so that the next type is again the only object.
        Undo();
    }
}

TEST_F(DimensionPoints, AColorLeavesTheLeaderOfADatumOpenAndItsPointHidden)
{
    ChooseNamed("Datum");
    ChangeOptions(-14, [](QDialog& dialog) { Pick(dialog, "mDatumTypeBtn", 2); });
    Drag({300, 300}, {400, 250});
    ASSERT_EQ(Objects().size(), 1);
    DoSetFillColor(db, kRedColor());
    DoSetPenColor(db, kRedColor());
    const TGObjectList marker = Objects()[0].GroupList()[0].GroupList();
    // In this marker, part 0 is the hidden point and part 1 the leader. Setting a colour must not
    // switch on a pen or fill that is off: the leader takes the red in its pen but stays unfilled.
    EXPECT_FALSE(marker[0].PenPattern());
    EXPECT_FALSE(marker[1].FillPattern());
    EXPECT_EQ(marker[1].PenColor(), kRedColor());
    const TGObject value = Objects()[0].GroupList()[2];
    EXPECT_FALSE(value.PenPattern()) << "its line stays hidden";
    EXPECT_EQ(value.PenColor(), kRedColor());
    ChangeOptions(-14, [](QDialog& dialog) { Pick(dialog, "mDatumTypeBtn", 0); });
    ClickThrough({{600, 300}});
    DoSetPenColor(db, kRedColor());
    // With type 0 this part is a filled area, so the pen colour has to reach its fill as well.
    EXPECT_EQ(Objects()[1].GroupList()[0].GroupList()[1].FillColor(), kRedColor()) << "a black quarter";
}
