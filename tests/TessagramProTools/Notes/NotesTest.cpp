// Leader lines, scale bars and date stamps.

#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramProTools/CoreSettings.h"
#include "TessagramProTools/LeaderLine/LeaderShape.h"
#include "Tessagramdb/Text/TGText.h"

using T = TGObjectType;

namespace {

const TGToolID kScaleBar = TGUUID::Literal("3b7a0a5f-1f56-4f0d-8f0a-7f7d2d1a5e21");
const TGToolID kDateStamp = TGUUID::Literal("c2e2b6a4-53b1-4a9b-9c0e-0f5c1e9d7a41");

class NoteTools : public ProceduralScenario
{
protected:
    // The stamp's settings are global and would outlast the test, so a mode that one test sets is
    // cleared before the next.
    ~NoteTools() override
    {
        Choose(selectionToolID);
        gDateStampSet = {};
    }

    // The mode has to be set before the click that places the stamp. Each call adds a stamp, and
    // the text is read from the first part of the newest object.
    QString Stamp(short mode)
    {
        gDateStampSet.ToolMode = mode;
        Click({300, 300});
        return Objects().back().GroupList()[0].TextData()->GetText();
    }
};

} // namespace

TEST(LeaderShape, BendsAsItsProportionsSay)
{
    const TGObject path = LeaderShape({}).Path({0, 0}, {100, 100});
    const std::vector<TGPoint> points = path.PolygonRef().Points();
    ASSERT_EQ(points.size(), 6);
    // This bend is 50 from the start at 75 degrees: 50 × cos 75° = 12.94 and 50 × sin 75° = 48.30.
    // The next one is level with the end and 45 before it.
    EXPECT_LT(LineLength(points[2], {12.94, 48.30}), 0.01);
    EXPECT_LT(LineLength(points[3], {55, 100}), 0.01);
    for (const aLdrCurve curve : {aLdrCurve::curve, aLdrCurve::sCurve, aLdrCurve::newCurve}) {
        aLdrLineRec set;
        set.CurveType = curve;
        const TGObject same[] = {LeaderShape(set).Path({0, 0}, {90, 40}),
                                 LeaderShape(set).Path({0, 0}, {90, 40})};
        EXPECT_TRUE(SameShape(same[0], same[1]));
        // Without this the same ends give the same path. With it the path differs, but the second
        // point and the last but one still have to be the exact ends.
        set.Randomize = 3;
        const TGObject other = LeaderShape(set).Path({0, 0}, {90, 40});
        EXPECT_FALSE(SameShape(other, same[0]));
        EXPECT_EQ(other.PolygonRef().Points()[1], TGPoint(0, 0));
        EXPECT_EQ(other.PolygonRef().Points().rbegin()[1], TGPoint(90, 40));
    }
}

TEST_F(NoteTools, LeaderKeepsItsShapeWithAlt)
{
    Choose(fwLeaderLineToolID);
    const quint64 before = UndoPlace();
    Drag({100, 100}, {200, 150});
    const TGObject plain = Objects().back();
    EXPECT_TRUE(plain.ArrowAtStart());
    // Alt goes down when the leader already has a shape. From the start, the pointer then goes
    // from (100, 50) to (-50, 100), the same length turned by 90 degrees, so the plain leader must
    // come out turned and not reshaped.
    Pressing({100, 100}).Move(At({200, 150})).KeyDown(Qt::Key_Alt).Move(At({50, 200})).Release(At({50, 200}));
    player->KeyUp(Qt::Key_Alt).Run();
    const TGObject turned = Objects().back();
    // The shift brings the start back after the turn: (100, 100) turns to (-100, 100), and 200
    // more gives (100, 100).
    EXPECT_TRUE(SameShape(turned, Pose{DegToRad(90), {200, 0}}(plain), 0.01));
    Pressing({100, 100}).KeyDown(Qt::Key_Alt).Move(At({200, 150})).Release(At({200, 150}));
    player->KeyUp(Qt::Key_Alt).Run();
    EXPECT_TRUE(SameShape(Objects().back(), plain)) << "there was no shape to keep";
    // Three leaders were drawn, and each must be a single step to undo.
    for (int step = 0; step < 3; ++step)
        Undo();
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(NoteTools, ScaleBarHasTicksAtWholeUnits)
{
    const struct
    {
        EUnits units;
        // The interval is one unit on paper, in points: a metre at 1 : 100 is 28.35, a foot at 1 :
        // 48 is a quarter inch or 18, and an inch is 72.
        double scale, interval;
    } kCases[] = {{kMetres, 100, 7200 / 2.54 / 100}, {kFeetAndInches, 48, 18}, {kFractionalInches, 1, 72}};
    for (const auto& each : kCases) {
        db->Clear();
        TGUnitRecord units(each.units, 2);
        units.SetScale(each.scale);
        db->SetDefaultUnits(units);
        Choose(kScaleBar);
        // A length of 4.1 units has whole units at 0 to 4, which makes five long ticks, with four
        // shorter ones halfway between them.
        Drag({100, 300}, {100 + 4.1 * each.interval, 300});
        std::vector<double> longest, shorter;
        const TGObjectList parts = Objects().back().GroupList();
        const double start = parts[0].Line().p1.h;
        double full = 0;
        for (const TGObject& part : parts)
            full = std::max(full, part.Bounds().Height());
        // Ticks are told apart by height alone. The level parts have no height and are left out.
        for (const TGObject& part : parts)
            if (const double height = part.Bounds().Height(); height > 0)
                (height > full - 0.01 ? longest : shorter).push_back(part.Line().p1.h - start);
        ASSERT_EQ(longest.size(), 5) << each.units;
        for (size_t tick = 0; tick < longest.size(); ++tick)
            EXPECT_NEAR(longest[tick], double(tick) * each.interval, 1e-3);
        EXPECT_EQ(shorter.size(), 4) << each.units;
        EXPECT_NEAR(shorter[0], each.interval / 2, 1e-3);
    }
}

TEST_F(NoteTools, AScaleBarOfAnAbsurdLengthHasFewerTicks)
{
    db->SetDefaultUnits(TGUnitRecord(kMillimetres, 2));
    Choose(kScaleBar);
    Pressing({100, 300}).Move(At({200, 300}));
    Typing({"1000000000"}).Release(At({200, 300})).Run();
    const TGObjectList parts = Objects().back().GroupList();
    // A thousand million millimetres are about 2.8e9 points. With a tick for each millimetre, the
    // group would have as many parts.
    EXPECT_GT(parts[0].Line().Length(), 1e9);
    EXPECT_LT(parts.size(), 21'000);
}

TEST_F(NoteTools, DateStampWritesWhatIsChosen)
{
    Choose(kDateStamp);
    const QLocale locale;
    EXPECT_EQ(Stamp(0), locale.toString(QDate::currentDate(), QLocale::ShortFormat));
    EXPECT_EQ(Stamp(3), "Untitled");
    // The chosen mode, 3, is kept at the end of the group's data as two bytes, the low one first.
    // The length is given because a plain string would end at the zero byte.
    EXPECT_TRUE(Objects().back().GroupData().Data().endsWith(QByteArray("\3\0", 2)));
    document->setFile(u"/tmp/Κάτοψη.tx10"_qs, nullptr);
    window->synchronizeWindowTitleWithDocumentName();
    EXPECT_EQ(Stamp(3), u"Κάτοψη"_qs);
    EXPECT_EQ(Stamp(4), u"/tmp/Κάτοψη.tx10"_qs);
    document->setFile({}, nullptr);
}
