#include "BMUtilities/FourCharCode.h"
#include "Harness/SavedDrawing.h"
#include "TessagramPro/DimensionScenario.h"
#include "TessagramPro/Tools/DimensionPoints/DimPointData.h"
#include "TessagramPro/Tools/DimensionPoints/DimensionPointParts.h"

namespace {

constexpr quint32 kTag = FourCharCode("*JuX");
constexpr int kID = int(FourCharCode("Topo"));

class DimensionPoints : public DimensionScenario
{
protected:
    DimensionPoints() { db->SetVerticalAxisFlipped(false); }
};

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
    Choose(selectionToolID);
    Drag({144, 216}, {216, 288});
    EXPECT_TRUE(Values().contains("3")) << Values().join(u'/').toStdString();
    Undo();
    EXPECT_TRUE(Values().contains("2"));
}

TEST_F(DimensionPoints, ANewerRecordIsLeftAsItIs)
{
    ChooseNamed("Dimension Point");
    ClickThrough({{144, 216}});
    QByteArray newer = RecordOf(Objects()[0]);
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
    Tapping(Qt::Key_Tab).Type("FFL ");
    Tapping(Qt::Key_Tab);
    Tapping(Qt::Key_Backspace);
    Tapping(Qt::Key_Return).Release(At({310, 144})).Run();
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_TRUE(Values().contains("FFL 2")) << Values().join(u'/').toStdString();
    EXPECT_FALSE(Values().contains("Description"));
    db->CurrentList()[0].Offset(db, {0, 72});
    EXPECT_TRUE(Values().contains("FFL 3"));
}
