/*
 * Checks which number a dimension or a label shows once it lies in a symbol that is stretched,
 * turned, mirrored or nested. Each test wraps a part in a symbol, puts it on a layer at 1 : 50 and
 * reads the text as it would be drawn, which has to fit the size that is seen and leave the
 * definition untouched. The text depends on scoped objects that hold the scale of the layer and
 * the symbols being drawn, so they must be alive while it is read. The last test compares whole
 * pictures instead of texts.
 */
#include "Tessagramdb/Dimensions/NumbersInSymbols.h"

#include "Harness/Pictures.h"
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Drawing/ObjectLabels.h"
#include "Tessagramdb/Drawing/TextsInSymbols.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Operations/SymbolToObjects.h"
#include "Tessagramdb/Scenes.h"

#include <gtest/gtest.h>

namespace {

using T = TGObjectType;

/// Lets these kinds have labels, whatever the program allows.
const TGMethods labelled({T::rect, T::rOval}, [](TGMethodTable& table) {
    table.CanChangeAttr = [](const TGObject*, long) { return true; };
});

constexpr double kMillimetre = 72 / 25.4;
constexpr double kScale = 50;

// Wraps a copy of the part in a symbol. The growth holds the factors along the symbol's own axes,
// the angle is in degrees, and madeAt is the scale kept with the definition, where 0 means that it
// is unknown.
TGObject SymbolOf(const TGObject& part, TGPoint growth, double angle = 0, double madeAt = kScale)
{
    TGSymbolDataRef definition;
    definition.SetScale(madeAt);
    definition.List().Append(nullptr, part.Copy());
    TGObject symbol(T::user);
    symbol.UserData().SetSymbolData(definition);
    symbol.SetSymHScale(growth.h);
    symbol.SetSymVScale(growth.v);
    symbol.SetSymbolAngle(DegToRad(angle));
    return symbol;
}

/// A drawing at 1 : 1 whose current layer is at 1 : 50.
class NumbersInSymbols : public testing::Test
{
protected:
    NumbersInSymbols()
    {
        db.NewLayer()->SetEffectiveScale(kScale);
        db.SetCurrentLayerIndex(db.LayerCount() - 1);
    }

    /// The end is in millimeters on paper.
    TGObject Dimension(const TGPoint& end, double scale = kScale)
    {
        TGObject dimension = MakeDimensionAlong(&db, {{}, end * kMillimetre}, {{}, end * kMillimetre});
        TGObject& line = dimension.GroupList()[0];
        line.SetUnits(-kMillimetres);
        line.SetAccuracy(0);
        // Writes the number for the given scale, which need not be that of the layer: 48 mm say
        // 2400 at 1 : 50 and 4800 at 1 : 100.
        DimLine(&db, line, scale);
        return dimension;
    }

    /// The text of a symbol on the layer at 1 : 50, while the other layer is current.
    QString Says(const TGObject& symbol)
    {
        const TGObject& stored = *db.CurrentList().Append(&db, symbol);
        // With the layer at 1 : 1 current, the right number can come only from the layer of the
        // symbol itself. The current layer is set back afterwards, as later calls append to it.
        db.SetCurrentLayerIndex(0);
        const StLabelScale layer(stored);
        const QString text = TextIn(stored).remove(u'^');
        db.SetCurrentLayerIndex(db.LayerCount() - 1);
        return text;
    }

    TGDB db;

private:
    static QString TextIn(const TGObject& symbol)
    {
        // Has to live until the text has been read. In a nested symbol the outer object is still
        // alive during the inner call, so the growths of both levels count.
        const StDrawnSymbol drawn(symbol);
        const TGObjectList parts = PartsAsMeasured(symbol);
        return parts[0].ObjectType() == T::user ? TextIn(parts[0]) : TextOf(parts[0]);
    }
};

} // namespace

TEST_F(NumbersInSymbols, ADimensionTellsTheLengthThatIsSeen)
{
    const struct
    {
        // The growth works before the turn, so the angle never matters, and a mirrored symbol
        // counts like an unmirrored one. A slanting line grows by its components: (30, 40) becomes
        // (60, 40), about 72.11 mm long, and that times 50 is 3606.
        TGPoint end, growth;
        double angle;
        const char* says;
    } rows[] = {
        {{48, 0}, {1, 1}, 0, "2400"},     {{48, 0}, {2, 1}, 0, "4800"},    {{48, 0}, {1, 2}, 0, "2400"},
        {{48, 0}, {-2, 0.5}, 30, "4800"}, {{0, 48}, {2, 0.5}, 90, "1200"}, {{30, 40}, {2, 1}, 0, "3606"},
        {{48, 0}, {0.5, 0.5}, 0, "1200"},
    };
    for (const auto& [end, growth, angle, says] : rows) {
        EXPECT_EQ(Says(SymbolOf(Dimension(end), growth, angle)), says) << growth.h << ' ' << growth.v;
        const TGObjectList list = db.CurrentList();
        // The parts that remain when the symbol is dissolved must keep the number that was seen in
        // it.
        const std::vector<TGObject> apart = ObjectsOfSymbol(TGObjectSpec(list.size() - 1, list));
        EXPECT_EQ(TextOf(apart.at(0)).remove(u'^'), says) << "taken apart, " << growth.h << ' ' << growth.v;
    }

    TGObject group(T::grp);
    group.GroupList().Append(nullptr, Dimension({48, 0}));
    // The inner symbol doubles 48 to 96 mm and turns the line upright. The outer one then
    // stretches it vertically by 1.5 to 144 mm, and 144 * 50 = 7200.
    const TGObject inner = SymbolOf(group, {2, 1}, 90);
    EXPECT_EQ(Says(SymbolOf(inner, {1, 1.5})), "7200") << "upright in the outer one";
    EXPECT_EQ(TextOf(inner.SymList()[0]).remove(u'^'), "2400") << "the definition stays";
}

TEST_F(NumbersInSymbols, ADimensionSaysTheSameInItsTrueSizeAndWhereItWasTyped)
{
    const TGObject atHundred = Dimension({48, 0}, 100);
    // A growth of 2 makes up for the step from 1 : 100 to 1 : 50: 96 mm * 50 is again the 4800
    // that was written at first.
    EXPECT_EQ(Says(SymbolOf(atHundred, {2, 2}, 0, 100)), "4800") << "true size";
    EXPECT_EQ(Says(SymbolOf(atHundred, {1, 1}, 0, 100)), "2400") << "as large on paper, and so half as long";
    EXPECT_EQ(Says(SymbolOf(Dimension({48, 0}), {2, 2}, 0, 0)), "4800")
        << "made at a scale that nobody knows";

    TGObject typed = Dimension({48, 0});
    typed.GroupList()[0].SetDimText("as built");
    EXPECT_EQ(Says(SymbolOf(typed, {2, 1})), "as built");

    // While this object lives, numbers stay as they were written: 2400, although the doubled line
    // would measure 4800. It lasts until the end of the test, so checks that expect a new number
    // belong above it.
    const StKeptNumbers ofItsFile;
    EXPECT_EQ(Says(SymbolOf(Dimension({48, 0}), {2, 2})), "2400");
}

TEST_F(NumbersInSymbols, ABaseLineDimensionCountsFromTheZeroPointWhileThatIsKnown)
{
    TGObject upright(T::dimLine);
    upright.SetLinePts(TGPoint(30, 0) * kMillimetre, TGPoint(30, 20) * kMillimetre);
    upright.SetUnits(-kMillimetres);
    upright.SetAccuracy(0);
    upright.SetDimFlag(TGDimensionDataRef::baseline, true);
    DimLine(&db, upright, kScale);
    // The level is at 30 mm, so it says 30 * 50 = 1500 however tall the line gets. Only horizontal
    // growth moves it, to 60 mm and 3000, and the turn of the symbol does not count.
    EXPECT_EQ(Says(SymbolOf(upright, {1, 2})), "1500");
    EXPECT_EQ(Says(SymbolOf(upright, {2, 1}, 90)), "3000");
    upright.SetAccuracy(1);
    upright.SetLinePts(TGPoint(30.25, 0) * kMillimetre, TGPoint(30.25, 20) * kMillimetre);
    // Equals 30.25 * 50 = 1512.5 in spite of the comma. So the level evidently counts from the
    // origin and may be doubled to 3025.
    upright.SetDimText("^1512,5^"); // from a country with another decimal separator
    EXPECT_EQ(Says(SymbolOf(upright, {2, 1})), "3025");
    // Does not fit 1512.5, so the level was counted from some other point. Its new height cannot
    // be derived, and the old text has to stay.
    upright.SetDimText("^1400^");
    EXPECT_EQ(Says(SymbolOf(upright, {2, 1})), "1400") << "from a point that nobody knows any more";
}

TEST_F(NumbersInSymbols, AnAngleIsThatOfTheStretchedLegs)
{
    TGObject angle = MakeDimensionObject(&db, {50, 0}, {40, 20}, {0, 0}, {50, 0}, {0, 0}, {30, 40});
    angle.GroupList()[0].SetAccuracy(2);
    DimArc(&db, angle.GroupList()[0]);
    EXPECT_EQ(Says(SymbolOf(angle, {3, 3})), "53.1°");
    // The leg to (30, 40) ends at (60, 40) after the stretch, and atan(40 / 60) is 33.7°. Equal
    // factors keep the 53.1° of atan(40 / 30).
    EXPECT_EQ(Says(SymbolOf(angle, {2, 1}, 20)), "33.7°");
    EXPECT_EQ(Says(SymbolOf(angle, {-2, 1})), "33.7°");
}

/// Compares the symbol with the same part outside a symbol, on a layer whose scale leads to the same numbers.
/// The drawing environment stretches the letters there.
TEST_F(NumbersInSymbols, WhatIsDrawnTellsTheSizeThatIsSeenAndLiesInItsBox)
{
    constexpr TGPoint kGrowth(2, 1);
    const auto room = [](T type, bool showsArea) {
        TGObject room = type == T::rect ? BoxShape(type, {-20, -20, 20, 20}) : TGObject(type);
        if (type == T::rOval) {
            // A circle with a radius of 20, so its own rotation does not alter the outline.
            // Stretched, it becomes an ellipse with its long axis along the x axis.
            room.SetUnRtRect({-20, -20, 20, 20});
            room.SetRotationAngle(0.5);
        }
        room.SetPenPattern(nullptr);
        TGLiveArea label(kSquareMetres, 2);
        label.SetShowArea(showsArea);
        label.SetShowPerim(!showsArea);
        room.SetLiveArea(TGSharedResource<TGLiveArea>(label));
        return room;
    };
    // The circumference of an ellipse with the semi-axes 40 and 20.
    constexpr double kEllipse = 193.768964411;
    const struct
    {
        TGObject part;
        // The factor for the scale of the plain layer that leads to the same number. An area
        // doubles, and as it goes with the square of the scale, the factor is the root of 2. The
        // perimeter of the square grows from 160 to 240, hence 1.5.
        double growth;
    } rows[] = {
        {room(T::rect, true), std::sqrt(2)},
        {room(T::rect, false), 1.5},
        {room(T::rOval, true), std::sqrt(2)},
        {room(T::rOval, false), kEllipse / (40 * std::numbers::pi)},
        {Dimension({30, 0}), 2},
    };
    const QRectF page(-150, -100, 300, 200);
    for (const auto& [part, growth] : rows) {
        TGDB plain, stretched;
        plain.CurrentLayer()->SetEffectiveScale(kScale * growth);
        stretched.CurrentLayer()->SetEffectiveScale(kScale);
        TGObject& same = *plain.CurrentList().Append(&plain, part);
        // The text of a dimension is stored and still says 1500 for 1 : 50, so it is written anew
        // for 1 : 100 as 3000. The labels need no such step.
        if (part.ObjectType() == T::grp)
            DimLine(&plain, same.GroupList()[0], kScale * growth);
        const TGObject& symbol = *stretched.CurrentList().Append(&stretched, SymbolOf(part, kGrowth));
        const QImage expected = DrawnOnPage(page, 2, [&](TGStrokeworks* env) {
            env->ConcatGeometryTransform(QTransform::fromScale(kGrowth.h, kGrowth.v));
            plain.DrawDB(env);
        });
        const QImage seen = DrawnOnPage(page, 2, [&](TGStrokeworks* env) { stretched.DrawDB(env); });
        EXPECT_TRUE(SamePicture(seen, expected, "NumbersInSymbols", {64, 0.0002})) << growth;
        const TGRect box = symbol.Extents(&stretched);
        int outside = 0;
        for (int y = 0; y < seen.height(); ++y)
            for (int x = 0; x < seen.width(); ++x)
                outside += qGray(seen.pixel(x, y)) < 128 &&
                           !box.Contains(TGPoint(x / 2.0 + page.left(), y / 2.0 + page.top()));
        EXPECT_EQ(outside, 0) << growth;
    }
}
