// Pictures of all generated symbols and of their dialogs, for visual checks.

#include "Harness/Pictures.h"
#include "Strokeworks/ScopeGuards.h"
#include "TessagramDoorsWindows/HelpWindows.h"
#include "TessagramDoorsWindows/Symbols/AnnotationSettings.h"
#include "TessagramDoorsWindows/Symbols/ArmorCable.h"
#include "TessagramDoorsWindows/Symbols/ElectricalSettings.h"
#include "TessagramDoorsWindows/Symbols/HighwaySymbolView.h"
#include "TessagramDoorsWindows/Symbols/SymbolDialogs.h"
#include "TessagramDoorsWindows/Symbols/SymbolParts.h"
#include "TessagramPro/Geometry/Figures.h"
#include "TessagramPro/Sheet.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/DrawingPage.h"
#include "scenarios/Scenario.h"

#include <QLabel>

namespace {

using Builder = std::function<void(TGPoint where, bool onWall, bool flipped, TGObjectList list)>;

// Lets the records append their parts to lists and draws the results side by side, to be compared
// with stored pictures. The settings that the symbols share are global, so the constructor sets
// them back to their defaults.
class SymbolSheet : public Scenario
{
protected:
    SymbolSheet()
    {
        gReceptSetting = {};
        gHighwaySymbol = {};
        Choose(kDoorToolID);
    }

    /// A column for each symbol: free, on a wall and, if there are three rows, on the other side of the wall.
    static QImage Table(const std::vector<Builder>& symbols, int rows, double width = 44)
    {
        constexpr double kHeight = 52;
        return DrawnOnPage({0, 0, width * symbols.size(), kHeight * rows}, 3, [&](TGStrokeworks* env) {
            for (int row = 0; row < rows; ++row) {
                for (size_t column = 0; column < symbols.size(); ++column) {
                    // The symbol stands 14 from the left of its column and halfway down its row.
                    // Column 1 of row 1 at the default width gives (58, 78).
                    const TGPoint where(width * column + 14, kHeight * (row + 0.5));
                    TGObjectList list;
                    if (row > 0)
                        list.Append({}, LineShape(where - TGPoint(12, 0), where + TGPoint(12, 0)));
                    // The symbol gets a list of its own, so that a builder's ScaleTheObjects
                    // cannot reach the wall line. Builders take the list by value, but it shares
                    // its contents, so the parts they append arrive here.
                    TGObjectList symbol;
                    // Row 0 is free, row 1 on the wall, and row 2 on the wall and flipped.
                    symbols[column](where, row > 0, row == 2, symbol);
                    list.Append({}, symbol);
                    for (TGObject& part : list)
                        DrawItem(env, &part);
                }
            }
        });
    }
};

TEST_F(SymbolSheet, Receptacles)
{
    using enum ReceptacleKind;
    // Each facing gets a picture of its own, numbered 0 to 3.
    for (const ReceptacleFacing facing :
         {ReceptacleFacing(0), ReceptacleFacing(1), ReceptacleFacing(2), ReceptacleFacing(3)}) {
        std::vector<Builder> symbols;
        for (const ReceptacleKind kind : {duplex, halfFilled, filledBand, fourfold, threeSlots})
            symbols.push_back([=](TGPoint where, bool onWall, bool flipped, TGObjectList list) {
                aReceptacleRec set;
                set.TheType = kind;
                set.FaceDir = facing;
                // A recessed receptacle sits in its box and not on the wall line, so the flag is
                // cleared before the parts are appended.
                onWall &= !set.Recessed();
                if (set.Recessed())
                    set.AppendRecessBox(where, list);
                set.AppendOurCircle(where, onWall, list);
                set.AppendReceptacleLines(where, onWall, list);
                if (kind == halfFilled)
                    set.AppendBlackBez(where, onWall, list);
                if (kind == filledBand) {
                    set.AppendBlackGFIBez(where, onWall, list);
                    // Flipped is false throughout this test, because the table has two rows and
                    // the flag is set in the third.
                    set.AppendReceptacleText(where, onWall, flipped, list);
                }
                // Scaling comes last, since parts appended after it would keep their unscaled
                // size.
                set.ScaleTheObjects(where, list);
            });
        EXPECT_TRUE(MatchesPicture(Table(symbols, 2), u"Receptacles%1"_qs.arg(int(facing)), kEveryStroke));
    }
}

TEST_F(SymbolSheet, LightFixtures)
{
    std::vector<Builder> symbols;
    // The loop includes the last kind. The builder captures the number by value, as it runs only
    // later, when the table is drawn.
    for (int kind = 0; kind <= int(LightKind::emergency); ++kind)
        symbols.push_back([=](TGPoint where, bool onWall, bool flipped, TGObjectList list) {
            aLightFixRec set;
            set.TheType = LightKind(kind);
            // Leaves the list empty, so the two lower rows show the bare wall line for such a
            // fixture.
            if (onWall && !set.CanPlaceOnWall())
                return;
            // The five calls up to the emergency light are made for each kind without a condition,
            // so the record itself decides what a kind consists of. Just the text is limited here,
            // to the first two kinds.
            set.AppendLightFixtureLines(where, onWall, flipped, list);
            set.AppendLightFixCircle(where, onWall, list);
            set.AppendHornLines(where, onWall, list);
            set.AppendExitSign(where, onWall, list);
            set.AppendEmergencyLgt(where, onWall, list);
            if (kind < 2)
                set.AppendLightFixtureText(where, onWall, flipped, list);
            set.ScaleTheObjects(where, list);
        });
    EXPECT_TRUE(MatchesPicture(Table(symbols, 3), "LightFixtures", kEveryStroke));
}

TEST_F(SymbolSheet, SwitchesSensorsBoxesAndJacks)
{
    std::vector<Builder> symbols;
    for (const bool second : {false, true}) {
        // The loop adds a sensor and a junction box in turn, which gives four columns. The three
        // jacks follow them.
        symbols.push_back([=](TGPoint where, bool onWall, bool flipped, TGObjectList list) {
            const aOccupSensorRec set{.TheType = SensorKind(second)};
            set.AppendRectOrEllipse(where, onWall, flipped, list);
            set.AppendOurText(where, onWall, flipped, list);
        });
        symbols.push_back([=](TGPoint where, bool onWall, bool flipped, TGObjectList list) {
            aJunctionBoxRec{.Reversed = second}.AppendJunctionBox(where, onWall, flipped, list);
        });
    }
    for (const JackKind kind : {JackKind::black, JackKind::white, JackKind::halfBlack})
        symbols.push_back([=](TGPoint where, bool onWall, bool recessed, TGObjectList list) {
            // For the jacks the third row means recessed instead of flipped. The box then takes
            // the place of the wall, so AppendTeleJack is told that the jack is not on one.
            const aTelephoneJackRec set{.TheType = kind};
            if (recessed)
                set.AppendTeleJackBox(where, list);
            set.AppendTeleJack(where, onWall && !recessed, list);
            set.ScaleTheObjects(where, list);
        });
    EXPECT_TRUE(MatchesPicture(Table(symbols, 3, 32), "SmallSymbols", kEveryStroke));

    // The list is used again for the switches, which need wider columns of 70.
    symbols.clear();
    for (const SwitchKind kind : {SwitchKind::single, SwitchKind::threeWay, SwitchKind::fourWay})
        symbols.push_back([=](TGPoint where, bool onWall, bool flipped, TGObjectList list) {
            // The four-way switch is also the dimmed one, so three columns cover both properties.
            const aSwitchRec set{.TheType = kind, .Dimmed = kind == SwitchKind::fourWay};
            set.AppendSwitchLine(where, onWall, flipped, list);
            set.AppendSwitchBez(where, onWall, flipped, list);
            set.AppendSwitchText(where, onWall, flipped, list);
            set.ScaleTheObjects(where, list);
        });
    EXPECT_TRUE(MatchesPicture(Table(symbols, 3, 70), "Switches", kEveryStroke));
}

TEST_F(SymbolSheet, TheReceptaclesSizeHoldsForTheOthers)
{
    // The size is set in the receptacle's settings alone. The switch and the junction box below
    // are default records and still have to come out large.
    gReceptSetting.TheSize = SymbolSize::large;
    // The lists are const and yet get filled, because appending changes the contents they share
    // and not the list object.
    const TGObjectList line, box;
    aSwitchRec().AppendSwitchLine({}, true, true, line);
    aSwitchRec().ScaleTheObjects({}, line);
    EXPECT_TRUE(Near(line[0].Line().p1, {0, -20}));

    // No ScaleTheObjects follows here, as the box takes the size into account while it is
    // appended. It reaches from the wall at 0 to 24, with its second part centred close to the
    // middle.
    aJunctionBoxRec().AppendJunctionBox({}, true, false, box);
    EXPECT_NEAR(box[0].Bounds().top, 0, 1e-9);
    EXPECT_NEAR(box[0].Bounds().bottom, 24, 1e-9);
    EXPECT_TRUE(Near(box[1].Bounds().MidPt(), {0.5, 11.5}));
}

// The cable

const std::vector<TGPoint> kWave{{20, 130}, {120, 20}, {220, 230}, {330, 110}};

TEST_F(SymbolSheet, Cables)
{
    // A straight line, a curve with bends both ways, and a line just 6 long, which leaves hardly
    // any room for the cable's pattern.
    const TGObject paths[] = {LineShape({20, 25}, {330, 55}), CurveThrough(kWave),
                              LineShape({30, 180}, {36, 180})};
    const QImage sheet = DrawnOnPage({0, 0, 700, 200}, 2, [&](TGStrokeworks* env) {
        for (const bool opaque : {false, true}) {
            const ArmorCable builder(4, {.Outline = opaque, .Opaque = opaque});
            // This line crosses the cables and is drawn first, so the picture shows where an
            // opaque cable hides what lies beneath.
            TGObject beneath = LineShape({100, 0}, {100, 200});
            // The flag counts as 0 or 1, so the opaque set is shifted by 350 into the right half
            // of the sheet.
            beneath.Offset(nullptr, {opaque * 350.0, 0});
            DrawItem(env, &beneath);
            for (const TGObject& path : paths) {
                TGObject cable;
                builder.PathToCable(db, path, cable);
                // The number of parts depends on the options: three with outline and opaque set,
                // four without.
                EXPECT_EQ(cable.GroupList().size(), opaque ? 3u : 4u);
                cable.Offset(nullptr, {opaque * 350.0, 0});
                DrawItem(env, &cable);
            }
        }
    });
    EXPECT_TRUE(MatchesPicture(sheet, "Cables", kEveryStroke));
}

TEST_F(SymbolSheet, ACableRunsFromEndToEndOfItsPath)
{
    const ArmorCable builder(1, {});
    TGObject cable;
    builder.LineToCable(db, LineShape({0, 0}, {100, 0}), cable);
    EXPECT_TRUE(Near(cable.GroupList()[0].PolygonRef().front(), {0, -26.784}));
    EXPECT_TRUE(Near(cable.GroupList()[1].PolygonRef().back(), {100, 36}));
    EXPECT_EQ(cable.GroupList()[2].HatchPointsSize(), 6u);

    // A line without length and a circle give no cable. The object still holds the group made
    // before, so an empty list shows that the old result is cleared.
    for (const TGObject& noPath : {LineShape({5, 5}, {5, 5}), CircleShape({}, 50)}) {
        builder.PathToCable(db, noPath, cable);
        EXPECT_TRUE(cable.GroupList().empty());
    }
}

TEST_F(SymbolSheet, ACentreLineGoesOnAlongItsCurve)
{
    const std::vector<TGPoint> bow{{0, 0}, {100, 0}, {200, 40}, {260, 120}};
    TGObject curve = CurveThrough(bow);
    ExtendBezierCenterline(6, curve);
    // The curve is changed in place and must gain about 6 at either end.
    EXPECT_NEAR(LineLength(curve.PolygonRef().front(), bow.front()), 6, 0.2);
    EXPECT_NEAR(LineLength(curve.PolygonRef().back(), bow.back()), 6, 0.2);
    // The original is built afresh, since curve has been extended. Its outline must stay within
    // 0.05 of the new one, so lengthening may not bend the part that was there.
    for (const TGPoint& point : Outline(CurveThrough(bow)))
        EXPECT_LT(DistanceTo(Outline(curve), point), 0.05);
}

// Dialogs

TEST_F(SymbolSheet, HighwaySigns)
{
    Sheet sheet({720, 300});
    // DrawHighwaySign is not handed a context, so the sheet's is made the current one for as long
    // as this object lives.
    const StCurrentContext current(&sheet.context);
    // Signs stand six to a row, 120 apart, in rows of 100. Kind 7 falls in the second column of
    // the second row, at (180, 150), and gets the fourth text, which has two lines.
    for (short kind = 0; kind < HighwaySymbRec::NumberStyles(); ++kind)
        DrawHighwaySign({.RoadSign = kind, .TheStr = QStringList{"66", "7", "101", "A\r12"}[kind % 4]},
                        TGPoint(60 + kind % 6 * 120, 50 + kind / 6 * 100), 40);
    EXPECT_TRUE(MatchesPicture(sheet.image, "HighwaySigns", kEveryStroke));
}

TEST_F(SymbolSheet, TheHighwayDialogKeepsSignAndTextAfterCancel)
{
    HighwaySymbolDialog dialog(db);
    auto* const signs = dialog.findChild<FernCoverFlow*>();
    // Running the dialog blocks until it closes, so the input is scheduled beforehand and plays
    // once the dialog's event loop runs.
    QTimer::singleShot(0, [&] {
        signs->setXUp();
        EventPlayer(*dialog.focusWidget()).Type("0").Run();
        dialog.CancelPressed();
    });
    dialog.DoRunHighwaySymbolDialog();
    // The sign moved from 0 to 1, and the typed "0" was added behind the "1" already in the field.
    // Both stay in the global settings in spite of Cancel.
    EXPECT_EQ(gHighwaySymbol.RoadSign, 1);
    EXPECT_EQ(gHighwaySymbol.TheStr, "10");
    EXPECT_FALSE(signs->doDraw());
}

TEST_F(SymbolSheet, EachHelpShowsItsParagraphs)
{
    // An rvalue reference lets the temporary dialogs below be passed directly. They live until
    // check returns, so the timer can refer to the dialog while it runs.
    const auto check = [](FWDialog&& help) {
        QTimer::singleShot(0, [&] {
            const QList<QLabel*> paragraphs = help.findChildren<QLabel*>("explanation");
            EXPECT_EQ(paragraphs.size(), 2);
            // A label lower than its wrapped text needs at this width would cut off the last
            // lines.
            for (const QLabel* paragraph : paragraphs)
                EXPECT_GE(paragraph->height(), paragraph->heightForWidth(paragraph->width()));
            // Ends the dialog's loop. Without it RunDialog below would go on waiting for the user.
            help.OKPressed();
        });
        EXPECT_TRUE(help.RunDialog());
    };
    check(InsulationFillToolHelp());
    check(ProjectionLineToolHelp());
    check(StairToolHelp());
}

} // namespace
