/*
 * Follows text objects through drawing, picking, conversion to outlines, hatching and editing.
 * TextObject builds the common sample, a caption without fill, and most tests put it into a
 * drawing and run a command on the selection. Results are judged by pixels, by the contents of the
 * lists or by the selection. Conversion needs a selected text, and hatching works on the outlines
 * that the conversion leaves selected.
 */
#include "Harness/Pictures.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Text/RtfWriter.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/HatchMultiple.h"
#include "Tessagramdb/Text/EditAdvancedText.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/Text/TextInsert.h"

#include <gtest/gtest.h>

#include <QImage>

#include <numbers>

namespace {

TGObject TextObject(const QString& text, const TGPoint& at)
{
    TGObject object(TGObjectType::kAdvText);
    TGText& content = *object.TextData();
    content.SetIsCaption(true);
    content.SetBounds(TGRect(at, at), false);
    const Platform::Font font("LiberationSans", 24);
    content.SetRTFData(Platform::WriteRtf(Platform::RichText(
                           text, {{Platform::TextAttribute::kFont, QVariant::fromValue(font)}})),
                       true);
    // Without a fill only the letters are drawn, so a test that needs a background has to set one.
    object.SetFillPattern(kNonePat());
    return object;
}

TEST(TextObjects, FillTheirTurnedRectangle)
{
    TGObject text = TextObject("A", {20, 20});
    text.SetRotationAngle(std::numbers::pi / 2);
    // Draws the text and returns the colors at two places, one to the left of its middle and one
    // above it. The letter is higher than wide, so after a quarter turn the first lies only in the
    // turned rectangle and the second only in the unturned one. A fill that ignored the rotation
    // would color the wrong one.
    const auto shades = [&text] {
        QImage image(64, 64, QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::white);
        Platform::GraphicsContext context(&image, Platform::GraphicsContext::Axis::Down);
        const auto env = TGStrokeworks::Create(&context, 1, true, 0.01);
        text.DrawProc()(env.get(), &text, nullptr);
        const TGPoint middle = text.TextRect().MidPt();
        const double side = text.TextRect().Height() / 2 - 2; // the text is on its side
        return std::pair(image.pixelColor(int(middle.h - side), int(middle.v)).name(),
                         image.pixelColor(int(middle.h), int(middle.v - side)).name());
    };
    // Neither place is touched by the letter itself, so the color found later comes from the fill.
    EXPECT_EQ(shades(), std::pair(QString("#ffffff"), QString("#ffffff")));
    text.SetFillPattern(kBlackPat());
    text.SetFillColor(kGreenColor());
    EXPECT_EQ(shades(),
              std::pair(QColor(Platform::Color(*kGreenColor()).ToQColor()).name(), QString("#ffffff")));
}

TEST(TextObjects, ArePickedAlsoInGroups)
{
    TGDB db;
    const TGObject alone = TextObject("M", {10, 10}), member = TextObject("M", {80, 10});
    TGObject rect(TGObjectType::rect), pair(TGObjectType::grp);
    rect.SetDataRect({130, 10, 160, 40});
    rect.SetFillPattern(kBlackPat());
    pair.GroupList().Append(nullptr, member);
    pair.GroupList().Append(nullptr, rect);
    // The rectangle is added on its own as well, after the group that contains it, so that neither
    // may pass for a text.
    for (const TGObject& object : {alone, pair, rect})
        db.CurrentList().Append(&db, object);

    TGObjectSpec text, group;
    ASSERT_TRUE(TextPicked(&db, alone.TextRect().MidPt(), text, group));
    EXPECT_EQ(text->TextRect(), alone.TextRect());
    // The group comes back empty for a text that stands alone, even though the caller always
    // passes one.
    EXPECT_EQ(group->ObjectType(), TGObjectType::empty);
    ASSERT_TRUE(TextPicked(&db, member.TextRect().MidPt(), text, group));
    EXPECT_EQ(text->TextRect(), member.TextRect());
    // For a text in a group both are returned, the text itself and the group around it.
    EXPECT_EQ(group->ObjectType(), TGObjectType::grp);
    EXPECT_FALSE(TextPicked(&db, {145, 25}, text, group));
}

TEST(TextObjects, BecomeOutlinesAndComeBack)
{
    TGDB db;
    // Taken before another layer becomes current, so it still leads to the first layer's objects
    // after AddLayer.
    TGObjectList list = db.CurrentList();
    TGObject turned = TextObject("O", {10, 10});
    turned.SetRotationAngle(std::numbers::pi / 2);
    turned.TextData()->SetTextColor(kRedColor());
    const TGRect textRect = turned.TextRect();
    db.SetUndo();
    list.Append(&db, turned)->Select();
    list.Append(&db, TextObject("not selected", {10, 10}));

    db.AddLayer();
    ConvertSelectedTextToOutlines(&db);
    // An O has an outer and an inner contour, which become two selected objects.
    EXPECT_EQ(db.CountSelected(), 2u);
    // The new layer is current during the conversion, but the outlines go to the layer of the
    // text.
    EXPECT_TRUE(db.CurrentList().empty()) << "they lie where the text lay";
    TGRect outlines;
    for (const TGObject& object : list) {
        // The text that was not selected is still in this list and has no part in the checks.
        if (!object.Selected())
            continue;
        EXPECT_EQ(object.ObjectType(), TGObjectType::bez);
        EXPECT_TRUE(object.Closed());
        EXPECT_EQ(object.PenColor(), kRedColor());
        outlines |= object.Bounds();
    }
    EXPECT_GT(outlines.Width(), outlines.Height()); // an O is taller than wide, and the text is rotated
    EXPECT_NEAR(outlines.MidPt().v, textRect.MidPt().v, 1);
    // Two outlines and the text that was not selected; the converted text no longer counts as
    // visible.
    EXPECT_EQ(list.Count(&TGObject::VisibleObjectTest), 3u);

    db.Undo();
    // One undo takes back the whole conversion and leaves both texts.
    EXPECT_EQ(list.Count(&TGObject::VisibleObjectTest), 2u);
}

TEST(TextObjects, OutlinesHatchedAsOneRegionFillAsTheTextDid)
{
    const auto drawn = [](const TGObject& object) {
        return DrawnOnPage({0, 0, 80, 50}, 4, [&](TGStrokeworks* env) { DrawItem(env, &object); });
    };
    TGDB db;
    // Each of these letters has at least one hole, which would be filled if the contours were not
    // treated as one region.
    const TGObject text = TextObject("BOA", {10, 10});
    db.CurrentList().Append(&db, text)->Select();
    ConvertSelectedTextToOutlines(&db);
    EXPECT_TRUE(RemarkOfLastPress().contains("Hatch as One Region"));

    HatchMultiple(&db, GHatchTable()->at(1));
    // The hatched region is the last object of the list. Its hatch is replaced by a black fill, so
    // that its area can be compared with the letters.
    TGObject region = db.CurrentList()[db.CurrentList().size() - 1];
    region.SetHatch(nullptr);
    region.SetFillPattern(kBlackPat());
    region.SetFillColor(kBlackColor());
    const PictureTolerance curvesAsPolygons{.share = 0.003};
    EXPECT_TRUE(SamePicture(drawn(region), drawn(text), "filled outlines", curvesAsPolygons));
}

TEST(TextObjects, AreSelectedAfterEditing)
{
    TGDB db;
    TGObject* text = db.CurrentList().Append(&db, TextObject("text", {10, 10}));
    // Nothing is selected yet.
    EXPECT_FALSE(ParagraphTextSelected(&db));
    EXPECT_TRUE(EditAdvancedText(&db, text, 0, 0));
    EXPECT_TRUE(text->Selected());
    // The text is now selected, but as a caption it is no paragraph text; clearing that flag alone
    // changes the answer below.
    EXPECT_FALSE(ParagraphTextSelected(&db));
    text->TextData()->SetIsCaption(false);
    EXPECT_TRUE(ParagraphTextSelected(&db));

    TGObject line(TGObjectType::line);
    // An object without text cannot be edited and is refused.
    EXPECT_FALSE(EditAdvancedText(&db, &line, 0, 0));
}

} // namespace
