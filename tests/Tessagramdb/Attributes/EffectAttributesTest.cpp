/*
 * Sends gradients, shadows, live areas and texts on a path through streams, and some through
 * variant maps, and compares the hash before and after. Trips at an older stream version show
 * which values that version loses and what comes back in their place. Wrapping two values as
 * shared resources tests a stricter comparison, in which names and colours count.
 */
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Attributes/TGTextOnPath.h"

#include "Tessagramdb/RecordStreams.h"

namespace {

TGGradient Example()
{
    TGGradientData data;
    data.SetType(kRadialGradient);
    data.SetAngle(1);
    data.SetStart({1, 2});
    data.SetEnd({3, 4});
    data.SetStartRadius(5);
    data.SetEndRadius(6);
    data.SetExtendEnd(false);
    // The fourth number is the alpha and the fifth the percent, so the first colour is half
    // transparent and the second sits at 0.25.
    data.Colors() = {{1, 0, 0, 0.5, 0}, {0, 1, 0, 1, 0.25}, {0, 0, 1, 1, 1}};
    TGGradient gradient(data);
    gradient.SetName(u"Sky"_qs);
    return gradient;
}

} // namespace

TEST(Gradient, KeepsItsContentInStreamsAndDictionaries)
{
    const TGGradient gradient = Example();
    EXPECT_EQ(Streamed(gradient).Hash(), gradient.Hash());
    const TGGradient stored{QVariant(QVariantMap(gradient))};
    EXPECT_EQ(stored.Hash(), gradient.Hash());
    EXPECT_EQ(stored.Name(), u"Sky"_qs);
    EXPECT_TRUE(TGGradient(QVariant(QVariantMap())).GetGradientData().Colors().empty());

    // Version 69 holds neither alpha nor name: the first colour's 0.5 comes back as 1, while the
    // second's percent survives.
    const TGGradient old = Streamed(gradient, 69);
    EXPECT_EQ(old.GetGradientData().Colors()[0].Alpha(), 1);
    EXPECT_EQ(old.GetGradientData().Colors()[1].Percent(), 0.25);
    EXPECT_EQ(old.Name(), u""_qs);
}

TEST(Gradient, TheNameCounts)
{
    TGGradient other = Example();
    other.SetName(u"Sea"_qs);
    EXPECT_NE(TGSharedResource<TGGradient>(other), TGSharedResource<TGGradient>(Example()));
    other.SetName(u"Sky"_qs);
    EXPECT_EQ(TGSharedResource<TGGradient>(other), TGSharedResource<TGGradient>(Example()));
}

TEST(Gradient, ADamagedStreamGivesAnotherKindAndFewerColours)
{
    QByteArray bytes = Written(Example(), 69);
    bytes[0] = 100; // the kind
    // The bytes carry no header, so the version has to be set by hand before reading. With the
    // last byte cut off the read runs short, and the three colours must then give an empty list,
    // not a partly filled one.
    TGSimpleStream stream(bytes.chopped(1), TGStreamBase::kNoHeader);
    stream.SetStreamVersion(69);
    TGGradient gradient;
    gradient.Get(stream);
    EXPECT_FALSE(stream.Good());
    EXPECT_EQ(gradient.GetGradientData().Type(), kLinearGradient);
    EXPECT_TRUE(gradient.GetGradientData().Colors().empty());
}

TEST(Shadow, KeepsWhatTheVersionHolds)
{
    const TGShadow shadow(0.25, {5, 3}, 2, kRedColor());
    EXPECT_EQ(Streamed(shadow).Hash(), shadow.Hash());
    // The 2 and the red survive version 26, but 0.25 comes back as 1 and {5, 3} as {5, 5}.
    EXPECT_EQ(Streamed(shadow, 26).Hash(), TGShadow(1, {5, 5}, 2, kRedColor()).Hash());

    TGShadow other = shadow;
    other.SetColor(kBlackColor());
    EXPECT_NE(other.Hash(), shadow.Hash());
}

TEST(LiveArea, KeepsWhatTheVersionHolds)
{
    TGLiveArea area(kSquareMetres, 2);
    area.SetTextSize(10);
    area.SetShowPerim(true);
    area.SetColor(kRedColor());
    EXPECT_EQ(Streamed(area).Hash(), area.Hash());

    const TGLiveArea old = Streamed(area, 69);
    EXPECT_EQ(old.AreaUnits(), kSquareMetres);
    EXPECT_EQ(old.TextSize(), 10);
    EXPECT_EQ(old.TextFont(), Platform::Font(u"Times"_qs, 12));
    EXPECT_EQ(old.Color(), kBlackColor());
}

TEST(LiveArea, ColoursTellSharedValuesApartButNotLooks)
{
    TGLiveArea red;
    red.SetColor(kRedColor());
    // Plain equality passes over the colour; the shared comparison must not, or a red area could
    // be taken for a black one.
    EXPECT_EQ(red, TGLiveArea());
    EXPECT_NE(TGSharedResource<TGLiveArea>(red), TGSharedResource<TGLiveArea>(TGLiveArea()));
}

TEST(TextOnPath, KeepsItsTextInStreamsAndDictionaries)
{
    TGText text(TGRect(0, 0, 20, 100), true);
    text.SetText(u"along the wall"_qs);
    const TGTextOnPath onPath(text);
    EXPECT_EQ(Streamed(onPath).Hash(), onPath.Hash());
    EXPECT_EQ(Streamed(onPath, 69).GetText().GetText(), u"along the wall"_qs);
    TGTextOnPath stored{QVariant(QVariantMap(onPath))};
    EXPECT_EQ(stored.Hash(), onPath.Hash());

    // Shows that the text counts in the hash, without which the comparisons above would prove
    // little.
    stored.SetText(TGText());
    EXPECT_NE(stored.Hash(), onPath.Hash());
}
