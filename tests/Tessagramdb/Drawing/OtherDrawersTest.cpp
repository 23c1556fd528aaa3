/*
 * Compares other ways of drawing an object with the usual one. A drawing function gets an
 * environment on a small white image, and the result is held against what DrawItem shows. Some
 * checks read single pixels whose place and colour are known, and the text page is compared with
 * the text drawn directly.
 */
#include "Tessagramdb/Drawing/OtherDrawers.h"

#include "Harness/Pictures.h"

#include "Platform/Pdf/PdfPage.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGKindRecords.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/TGText.h"

using T = TGObjectType;
using Env = TGStrokeworks*;

namespace {

// The environment lives only for the one call of draw, so draw must not keep the pointer.
template <typename Drawing>
QImage Picture(Drawing draw)
{
    QImage image(80, 60, QImage::Format_RGB32);
    image.fill(Qt::white);
    Platform::GraphicsContext context(&image, Platform::GraphicsContext::Axis::Down);
    draw(TGStrokeworks::Create(&context, 1, true, 0.1).get());
    return image;
}

QImage Usual(const TGObject& object)
{
    return Picture([&](Env env) { DrawItem(env, &object, nullptr); });
}

TGObject RedBox(const TGRect& rect)
{
    TGObject box(T::rect);
    box.SetDataRect(rect);
    box.SetFillPattern(kBlackPat());
    box.SetFillColor(kRedColor());
    return box;
}

} // namespace

TEST(OtherDrawers, PolygonsLookLikeTheirObjects)
{
    const TGObject box = RedBox({10, 10, 50, 40});
    EXPECT_TRUE(
        SamePicture(Picture([&](Env env) { DrawObjAsPoly(env, &box, nullptr); }), Usual(box), "polygon"));
    for (const bool withFill : {false, true})
        EXPECT_TRUE(SamePicture(Picture([&](Env env) { DrawAsSmashedPoly(env, &box, withFill); }), Usual(box),
                                "smashed"));
}

TEST(OtherDrawers, AFloodShowsTheSelectedMembers)
{
    TGObject group(T::grp);
    group.GroupList().Append(nullptr, RedBox({10, 10, 30, 40}));
    group.GroupList().Append(nullptr, RedBox({40, 10, 60, 40}));
    // Only the second member gets the flag, so the flood must equal a picture of that member
    // alone.
    group.GroupList()[1].SetFlags(group.GroupList()[1].Flags() | TGObject::kSelected);
    EXPECT_TRUE(SamePicture(Picture([&](Env env) { DrawGroupWallFlood(env, &group, nullptr); }),
                            Usual(group.GroupList()[1]), "flood"));
}

TEST(OtherDrawers, CopiesOfASymbolLieWhereTheInstanceShowsThem)
{
    TGSymbolDataRef definition;
    definition.List().Append(nullptr, RedBox({0, 0, 30, 20}));
    TGUserDataRef place;
    place.SetSymbolData(definition);
    place.SetLocation({50, 10});
    // Mirrored about its location, the box from 0 to 30 lies from 50 back to 20 across and from 10
    // to 30 down; (35, 20) is its middle.
    place.SetHScale(-1);
    TGObject instance(T::user);
    instance.SetUserData(place);
    const QImage copies = Picture([&](Env env) { DrawUserObj_(env, &instance, nullptr); });
    EXPECT_EQ(copies.pixelColor(35, 20), QColor(Qt::red));
    EXPECT_TRUE(SamePicture(copies, Usual(instance), "symbol"));
}

TEST(OtherDrawers, AGreekBlockIsPaleAndTurned)
{
    const QImage block = Picture([](Env env) {
        GreekTextBlock(env, Platform::Colors::Black, {20, 25, 60, 35}, M_PI / 2);
    });
    // The block is 40 by 10 around (40, 30). After the quarter turn it covers 35 to 45 across and
    // 10 to 50 down, so (40, 15) is inside and (25, 30) is not. The value 217 is 85 percent of
    // white.
    EXPECT_NEAR(block.pixelColor(40, 15).red(), 217, 1);
    EXPECT_EQ(block.pixelColor(25, 30), QColor(Qt::white));
}

TEST(TextPage, ShowsTheTextUprightAndCharactersTellTheirOwnLook)
{
    TGText text({30, 40, 30, 40}, true);
    text.SetText("L.");
    text.SetTextSize(40);
    text.GetWorkingView().SetAttribute(Platform::TextAttribute::kColor,
                                       QVariant::fromValue(Platform::Colors::Red), {1, 1});
    // Carries the edit of the working view over to the data before the characters are asked for
    // their look.
    text.FlushWorkToData();
    EXPECT_EQ(text.Size(1), 40);
    EXPECT_EQ(text.Color(0)->Color(), Platform::Colors::Black);
    EXPECT_EQ(text.Color(1)->Color(), Platform::Colors::Red);
    EXPECT_EQ(TGText().FontName(0), "Helvetica");

    const Platform::PdfPage page = Platform::PdfPage::Read(text.CreatePDF()).at(0);
    EXPECT_NEAR(page.MediaBox().width(), text.Bounds().Width() - 1, 0.01);
    const TGRect place = page.MediaBox();
    const QImage shown = Picture([&](Env env) { env->DrawPDFPage(page, place, place, 0); });
    text.Offset({-30, -40});
    const QImage drawn = Picture([&](Env env) { text.Draw(env); });
    // The two renderers smooth the edges of letters differently.
    const auto blurred = [](const QImage& image) {
        // Averages blocks of 8 by 7.5 pixels, so that the place and weight of the ink count, not
        // its edges.
        return image.scaled(10, 8, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    };
    EXPECT_TRUE(SamePicture(blurred(shown), blurred(drawn), "text page"));
}
