/*
 * Checks three separate services of the plug-in: keeping the external object it is initialized
 * with, drawing a list of samples on a page, and offering a help dialog. The tests share no
 * fixture, but the first one leaves its second external in place as the plug-in's global one.
 */
#include "../Tessagramdb/DrawingPage.h"
#include "TessagramDoorsWindows/HelpWindows.h"
#include "TessagramDoorsWindows/PlugIn.h"
#include "TessagramDoorsWindows/SampleList.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/External/TGExternal.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QLabel>

#include <gtest/gtest.h>

namespace {

TEST(DoorsWindowsPlugIn, KeepsTheLastExternalThatItWasGiven)
{
    // The shared pointer is a temporary that ends with the statement, so the name can be read
    // afterwards only if the plug-in keeps its own hold on the external.
    for (const QString& name : {u"first"_qs, u"second"_qs})
        InitializePluginBundle(
            std::make_shared<TGExternal>(OurBundle(), TGUUID(), TGUUID(), u"BM"_qs, name).get());
    EXPECT_EQ(OurExternal()->userFacingName(), u"second"_qs);
}

TEST(DoorsWindowsPlugIn, SamplesAreDrawnInBlackAndKeepTheirColour)
{
    TGObject box(TGObjectType::rect);
    box.SetDataRect({8, 8, 40, 40});
    box.SetLineWidth(2);
    box.SetPenColor(kGreenColor());
    TGObjectList list;
    list.Append({}, box);
    const QImage sample = DrawnOnPage({0, 0, 48, 48}, 1, [&](auto* env) { DrawSampleList(env, list); });
    // A line of width 2 on the edge at x = 8 covers 7 to 9, so pixel 7 lies within the stroke.
    EXPECT_EQ(sample.pixelColor(7, 20), QColor(Qt::black));
    EXPECT_TRUE(list.begin()->PenColor() == kGreenColor());
}

TEST(DoorsWindowsPlugIn, TheHelpExplainsBothLineStyles)
{
    const DoorToolHelp help;
    const QList<QLabel*> explanations = help.findChildren<QLabel*>("explanation");
    ASSERT_EQ(explanations.size(), 2);
    EXPECT_TRUE(explanations[0]->text().startsWith("Normal:"));
    EXPECT_TRUE(explanations[1]->text().startsWith("Hidden:"));
}

} // namespace
