/*
 * Tests for reflecting drawing objects at a line: by the mirror calls, by flip commands, and by
 * scaling with a negative factor. The helpers make a caption, a placed PDF page and a reflected
 * copy of an object, so the samples themselves stay as they are. Results are checked in two ways:
 * as geometry, where expected outlines or angles are known, and as pixels, where the drawn object
 * is compared with a flipped picture or with another object that has to look the same. The tests
 * on selections work on a whole scene and also check undo, locks and what is selected afterwards.
 */
#include "Tessagramdb/Operations/Mirror.h"

#include "Harness/AlertAnswers.h"
#include "Harness/Pictures.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Edit/EditRecordsToObject.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Operations/RotateSelection.h"
#include "Tessagramdb/SampleObjects.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/Text/TextObjects.h"
#include "Tessagramdb/ToolsInHand.h"

#include <QBuffer>

using T = TGObjectType;

namespace {

// A vertical axis at x = 10, a horizontal one at y = 20 and two slanted ones. Some tests rely on
// this order and take just the first two.
const TGLine kAxes[] = {{{10, 50}, {10, 0}}, {{80, 20}, {0, 20}}, {{3, 4}, {50, 31}}, {{200, -7}, {-3, 900}}};

// Reflects a copy in place through a list of one, and hands back that list's entry. The caller's
// object keeps its position, so it can serve again for the next axis.
TGObject Mirrored(TGDB& db, const TGObject& object, const TGLine& axis)
{
    const TGObjectList list(&db, object.Copy());
    MirrorObject(&db, 0, list, axis.p1, axis.p2, false);
    return list[0];
}

// The angle is in radians and is set after the text has been made at 0. With trueFlip the letters
// themselves appear reversed in a mirror; without it the tests expect a caption that can still be
// read.
TGObject Caption(double angle, bool trueFlip)
{
    TGObject text;
    CreateTextObject("Floor", 30, true, false, 0, {20.1, 60.3}, text);
    text.SetRotationAngle(angle);
    text.TextData()->SetTrueFlip(trueFlip);
    return text;
}

/// A placed PDF page with a black L shape.
TGObject Page(TGPoint corner)
{
    // The page is made from a drawing of its own, so nothing of it gets into the database under
    // test. The L has no symmetry, so a reflection can't be mistaken for a turn.
    TGDB source;
    TGObject angle = PolyShape({{0, 0}, {70, 0}, {60, 12}, {15, 12}, {15, 40}, {0, 40}, {0, 0}});
    angle.SetFillPattern(kBlackPat());
    source.CurrentList().Append(&source, angle);
    TGObject page;
    EXPECT_TRUE(CreatePDF(ObjectsToPDFData(&source, &TGObject::AllObjectTest, AllLayers), page));
    page.Offset(nullptr, corner);
    return page;
}

} // namespace

// The expected outline is computed independently of MirrorObject, by sending each outline point of
// the sample through a reflection matrix. A second reflection at the same axis has to cancel the
// first.
TEST(Mirror, EveryOutlineIsReflectedAndTwiceGivesTheObjectBack)
{
    TGDB db;
    for (const TGLine& axis : kAxes)
        for (const TGObject& sample : SampleObjects()) {
            SCOPED_TRACE(sample.ObjectName().toStdString());
            const TGObject once = Mirrored(db, sample, axis);
            // Dimension lines and points are named here because they are compared by outline even
            // if they have no polygon procedure.
            if (sample.BuildPolyProc() || sample.WhatObjInSet(T::dimLine, T::point)) {
                std::vector<TGPoint> image = Outline(sample);
                for (TGPoint& point : image)
                    point.Transform(TGMatrix3x3().Reflect(axis.p1, axis.p2));
                EXPECT_TRUE(SameShapes({once}, {PolyShape(image)}, 0.05));
            }
            // A reference is checked through its first member, which has to end up as if it had
            // been reflected alone.
            if (sample.ObjectType() == T::kRef)
                EXPECT_TRUE(SameShape(once.ReferenceData().ObjList()[0],
                                      Mirrored(db, sample.ReferenceData().ObjList()[0], axis)));
            if (sample.ObjectType() != T::kAdvText) // it is empty, so its box would shrink
                EXPECT_TRUE(SameShapes({Mirrored(db, once, axis)}, {sample}));
        }
}

TEST(Mirror, TextsSymbolsBitmapsAndPagesLookAsInAMirrorAlsoInGroups)
{
    TGDB db;
    std::vector<TGObject> objects = {Caption(0.3, true), TGObject(T::grp), Page({20, 30})};
    objects[1].GroupList().Append(&db, Caption(0, true));
    for (const TGObject& sample : SampleObjects())
        if (sample.WhatObjInSet(T::user, T::bits, T::xtnlGrp))
            objects.push_back(sample);
    // One black pixel off the middle makes the direction visible: (1, 1) of 4 by 4 goes to (2, 1)
    // when reflected left to right. The samples must include a bitmap, as the result of the search
    // is used directly.
    QImage pixels(4, 4, QImage::Format_ARGB32);
    pixels.fill(Qt::white);
    pixels.setPixelColor(1, 1, Qt::black);
    std::ranges::find(objects, T::bits, &TGObject::ObjectType)->SetImage(pixels);

    for (const TGObject& object : objects) {
        const auto picture = [](const TGObject& shown) {
            // The page reaches from x = -200 to 200, so x = 0 is its middle. Flipping the finished
            // picture left to right is therefore the same as reflecting the object at the axis
            // from (0, 0) to (0, 10) used below.
            return DrawnOnPage({-200, -100, 400, 300}, 1, [&](TGStrokeworks* env) { shown.Draw(env); });
        };
        const QImage expected = picture(object).mirrored(true, false);
        const QImage found = picture(Mirrored(db, object, {{0, 0}, {0, 10}}));
        // Ink counts the dark pixels that are expected, wrong those whose grey differs by more
        // than half the range. Smaller differences come from smoothed edges and don't count.
        int ink = 0, wrong = 0;
        for (int y = 0; y < found.height(); ++y)
            for (int x = 0; x < found.width(); ++x) {
                ink += qGray(expected.pixel(x, y)) < 200;
                wrong += std::abs(qGray(expected.pixel(x, y)) - qGray(found.pixel(x, y))) > 128;
            }
        // Fewer than a tenth as many wrong pixels as ink are allowed. The comparison is strict, so
        // an object that draws nothing fails too: 0 < 0 is false.
        EXPECT_LT(wrong * 10, ink) << object.ObjectName().toStdString();
    }
}

// JPEG data begins with the bytes FF D8. Finding them after the reflection, also at slanted axes,
// shows that the picture is still stored as a JPEG and was not turned into another format.
TEST(Mirror, APhotoStaysOne)
{
    TGDB db;
    QBuffer file;
    QImage(40, 30, QImage::Format_RGB32).save(&file, "jpeg");
    TGObject photo(T::bits);
    photo.ImageData().SetEncoded(file.data());
    for (const TGLine& axis : kAxes)
        EXPECT_TRUE(Mirrored(db, photo, axis).ImageData().Encoded().startsWith("\xff\xd8"));
}

TEST(Mirror, AGroupThatIsScaledToTheOtherSideTakesItsPicturesAlong)
{
    QImage pixels(4, 4, QImage::Format_ARGB32);
    pixels.fill(Qt::white);
    pixels.setPixelColor(1, 1, Qt::black);
    TGObject photo(T::bits), group(T::grp);
    photo.SetImage(pixels);
    // The crop cuts 20 units off the right side only and the photo is turned by 0.3, so a flip
    // that forgets the crop or the angle shows up in the picture.
    photo.SetDestRect({20, 90, 120, 190});
    photo.SetCropRect({20, 90, 100, 190});
    photo.SetRotationAngle(0.3);
    for (const TGObject& member : {photo, Page({20, 30})})
        group.GroupList().Append(nullptr, member);
    const auto picture = [](const TGObject& shown) {
        return DrawnOnPage({-200, -100, 400, 300}, 1, [&](TGStrokeworks* env) { shown.Draw(env); });
    };
    // The same area as the picture above, given by its edges instead of its size. Its middle is
    // (0, 50), and scaling about that point by -1 matches flipping the picture.
    const TGRect page(-200, -100, 200, 200);
    // Three routes to the same result: mapping one rectangle onto another, scaling about a point,
    // and typing values into the group's edit record.
    const std::function<void(TGDB&, const TGPoint&)> ways[] = {
        [&](TGDB& db, const TGPoint& scale) {
            // With a scale of (-1, 1) the target runs from 200 to -200, so its left edge lies
            // right of its right edge. That reversal is what asks for a reflection.
            db.MapSelection(page, (page - page.MidPt()) * scale + page.MidPt());
        },
        [&](TGDB& db, const TGPoint& scale) { db.ScaleSelection(false, scale.h, scale.v, page.MidPt()); },
        [&](TGDB& db, const TGPoint& scale) {
            TGObject& typed = db.CurrentList()[0];
            const TGPoint middle = typed.Bounds().MidPt();
            // The record holds the new centre, so it has to be scaled about the page's middle by
            // hand. A centre at (30, 120) goes to (-30, 120) for (-1, 1) and to (30, -20) for (1,
            // -1).
            const GroupEditRec record{.centre = (middle - page.MidPt()) * scale + page.MidPt(),
                                      .scaleX = scale.h,
                                      .scaleY = scale.v};
            GroupEditRecToObj(&db, record, record, typed);
        },
    };
    for (const auto& way : ways)
        for (const TGPoint& scale : {TGPoint(-1, 1), {1, -1}, {-1, -1}}) {
            TGDB db;
            // A copy goes into the drawing, because the group is needed unchanged for the expected
            // picture and for the next round.
            db.CurrentList().Append(&db, group.Copy());
            db.SelectAll();
            way(db, scale);
            // A negative factor in one direction flips the picture in that direction; two of them
            // together make a half turn.
            EXPECT_TRUE(SamePicture(picture(LiveObjects(db.CurrentList())[0]),
                                    picture(group).mirrored(scale.h < 0, scale.v < 0), u"Scaled"_qs))
                << &way - ways << ": " << scale.h << ", " << scale.v;
        }
}

// A line is laid through the middle of the text along its writing direction, and both are grouped.
// After the drag the line shows where the text should be and which way it should run.
TEST(Mirror, ATextInAGroupThatIsDraggedToTheOtherSideStaysOnItsLineAndReadable)
{
    for (const int degrees : {0, 30, 90, 120, 200, 270})
        for (const TGPoint& scale : {TGPoint(-1, 1), {-1.2, 1}, {1, -1}}) {
            const TGObject text = Caption(DegToRad(degrees), false);
            const TGPoint middle = text.TextRect().MidPt(), along = Polar(40, degrees);
            TGObject group(T::grp);
            for (const TGObject& member : {text, LineShape(middle - along, middle + along)})
                group.GroupList().Append(nullptr, member);
            TGDB db;
            db.CurrentList().Append(&db, group);
            db.SelectAll();
            // Mapping the unit square onto one with corners at the origin and at the scale is a
            // scaling about the origin. The factor -1.2 also stretches the group, which changes
            // the slope of slanted lines.
            db.MapSelection({0, 0, 1, 1}, {0, 0, scale.h, scale.v});
            const TGObjectList members = LiveObjects(db.CurrentList())[0].GroupList();
            const double angle = members[0].RotationAngle();
            const TGLine line = members[1].Line();
            // The cross product of two unit vectors is 0 when they are parallel, whether they
            // point the same way or opposite ways. The text may thus be turned round on its line;
            // the check of the reading direction below decides which of the two is right.
            EXPECT_NEAR(line.Delta().Normalized().Cross({std::cos(angle), std::sin(angle)}), 0, 1e-9)
                << degrees;
            EXPECT_LT(line.Distance(members[0].TextRect().MidPt()), 1e-6) << degrees;
            EXPECT_EQ(ReadsLeftToRight(angle), ReadsLeftToRight(text.RotationAngle())) << degrees;
        }
}

// The same filled shape is reflected once directly and once inside a symbol, and both have to look
// alike.
TEST(Mirror, GradientsLookAsInAMirror)
{
    TGDB db;
    for (const TGObject& sample : SampleObjects())
        for (const KGradientType type : {kLinearGradient, kRadialGradient}) {
            // Lines and groups are left out, as are samples without a polygon procedure.
            if (!sample.BuildPolyProc() || sample.WhatObjInSet(T::line, T::guideLine, T::grp, T::xtnlGrp))
                continue;
            TGGradientData data;
            data.SetType(type);
            data.SetAngle(0.4);
            // Away from the middle in both directions, so a centre that is not reflected is seen.
            data.SetStart({0.2, 0.3});
            data.SetEnd({0.2, 0.3});
            data.Colors() = {{0, 0, 0, 1, 0}, {1, 1, 1, 1, 1}};
            TGObject shape = sample.Copy(), symbol(T::user);
            shape.SetFillPattern(kBlackPat());
            shape.SetGradient(TGSharedResource<TGGradient>(TGGradient(data)));
            symbol.UserData().SymbolData().List().Append(&db, shape);
            for (const TGLine& axis : kAxes) {
                if (type == kRadialGradient && axis.p1.h != axis.p2.h && axis.p1.v != axis.p2.v)
                    continue; // its center is relative to the bounds, whose proportions change
                const auto picture = [&](const TGObject& object) {
                    const TGObject image = Mirrored(db, object, axis);
                    return DrawnOnPage({-250, -100, 450, 400}, 1,
                                       [&](TGStrokeworks* env) { DrawItem(env, &image); });
                };
                EXPECT_TRUE(SamePicture(picture(shape), picture(symbol), "Gradients", {24, 0.0005}))
                    << sample.ObjectName().toStdString() << ' ' << type << ' ' << axis.p1.h;
            }
        }
}

// Each content is put into a group and into a symbol, and both go through the same reflections.
// The group's picture is the measure for the symbol's.
TEST(Mirror, TextsInSymbolsReadAsInGroups)
{
    TGDB db;
    TGObject dimension(T::dimLine);
    dimension.SetLine({{-80, 20}, {80, 20}});
    dimension.SetTextRect({-20, 10, 20, 30});
    dimension.SetDimText("125");
    dimension.SetDimFlags(1 << TGDimensionDataRef::rotatedText | 1 << TGDimensionDataRef::arrowsInside);
    std::vector<TGObject> contents{dimension, Caption(0.3, true)};
    for (const int degrees : {0, 30, 90, 200, 270})
        contents.push_back(Caption(DegToRad(degrees), false));
    const TGLine upright{{0, 0}, {0, 10}}, level{{0, 30}, {10, 30}}, slanted{{0, 0}, {10, 3}};
    // Two axes in a row make a turn: upright and then level is a half turn about their crossing
    // (0, 30). Texts in a symbol have to come out readable after that as well.
    for (const TGObject& content : contents)
        for (const std::vector<TGLine>& axes :
             {std::vector{upright}, {level}, {slanted}, {upright, level}, {upright, slanted}}) {
            TGObject group(T::grp), symbol(T::user);
            group.GroupList().Append(&db, content);
            symbol.UserData().SymbolData().List().Append(&db, content);
            const double angle = content.RotationAngle();
            // Looking at the last axis covers both slanted alone and upright followed by slanted.
            // A cosine below 0.1 picks the captions at 90 and 270 degrees.
            if (axes.back() == slanted &&
                (content.ObjectType() == T::dimLine || std::abs(std::cos(angle)) < 0.1))
                continue; // in groups, these are laid out again
            // Each reflection starts from the result of the one before, so the order of the axes
            // matters.
            for (const TGLine& axis : axes) {
                group = Mirrored(db, group, axis);
                symbol = Mirrored(db, symbol, axis);
            }
            const auto picture = [](const TGObject& shown) {
                return DrawnOnPage({-300, -300, 600, 600}, 1, [&](TGStrokeworks* env) { shown.Draw(env); });
            };
            EXPECT_TRUE(SamePicture(picture(symbol), picture(group), "TextsInSymbols", {128, 0.0002}))
                << content.RotationAngle() << ' ' << axes.size();
        }
}

TEST(Mirror, OtherTextsStayReadableAndAFrameWithoutAPageUpright)
{
    TGDB db;
    // The expected angles hold for a vertical and a horizontal axis alike, so the slanted ones are
    // left out.
    for (const TGLine& axis : {kAxes[0], kAxes[1]}) {
        // At the vertical axis a text at 30 degrees would run at 150, and turned round to be
        // readable it has 330. At the horizontal axis it gets to -30, which is 330 too. A text at
        // 90 or 270 keeps its angle in both cases.
        for (const auto& [before, after] : {std::pair{0, 0}, {30, 330}, {270, 270}, {90, 90}}) {
            const TGObject text = Mirrored(db, Caption(DegToRad(before), false), axis);
            // The cosine of the difference is 1 for equal angles and for those a full turn apart,
            // so 330 and -30 degrees count as the same. A tolerance of 1e-12 still allows just
            // about 1.4e-6 radians.
            EXPECT_NEAR(std::cos(text.RotationAngle() - DegToRad(after)), 1, 1e-12) << before;
            EXPECT_TRUE(text.TextData()->IsCaption());
        }
        // This object gets a crop but no page data, so there is nothing in it that could be seen
        // reversed, and its angle has to stay 0.
        TGObject page(T::pdf);
        page.SetCropRect({20, 30, 50, 40});
        EXPECT_NEAR(std::cos(Mirrored(db, page, axis).RotationAngle()), 1, 1e-12);
    }
}

TEST(Mirror, TheSelectionInOneStepWithOrWithoutItsSources)
{
    // At x = 10 the point (0, 0) goes to (20, 0) and (4, 30) to (16, 30). The circle is not
    // selected and has to stay where it is.
    const TGObject line = LineShape({0, 0}, {4, 30}), image = LineShape({20, 0}, {16, 30});
    const TGObject other = CircleShape({70, 0}, 5);
    for (const Pose& pose : kPoses)
        for (const bool keep : {false, true}) {
            Scene scene(pose, {line, other});
            scene[0]->Select();
            const TGLine axis = pose(TGLine({10, 0}, {10, 50}));
            // The two points are only about 0.7 units apart, as after a click without a real drag.
            // Such an axis must change nothing.
            MirrorSelection(&scene.db, axis.p1, axis.p1 + TGPoint(0.5, 0.5), keep);
            EXPECT_TRUE(scene.Unchanged());
            MirrorSelection(&scene.db, axis.p1, axis.p2, keep);
            // The reflected object comes first in the list, before its source if that is kept. It
            // alone is selected.
            EXPECT_TRUE(keep ? scene.Shows({image, line, other}) : scene.Shows({image, other}));
            EXPECT_EQ(scene.db.CountSelected(), 1u);
            // Shows is given the shapes as they were before the pose, while an object read from
            // the scene has to be compared with the posed one.
            EXPECT_TRUE(scene.Objects()[0].Selected() && SameShape(scene.Objects()[0], pose(image)));
            EXPECT_TRUE(scene.UndoRestores());
        }
}

TEST(Mirror, ACopyBesideALockedSourceIsFree)
{
    for (const bool keep : {false, true}) {
        Scene scene({}, {LineShape({0, 0}, {4, 30})});
        scene[0]->Select();
        scene[0]->SetLocked(true);
        MirrorSelection(&scene.db, {10, 0}, {10, 50}, keep);
        // With keep, the first object is the new copy, which is free, and the last is the locked
        // source. Without it there is just one object, which is first and last at once and stays
        // locked.
        EXPECT_EQ(scene.Objects()[0].Locked(), !keep);
        EXPECT_TRUE(scene.Objects().back().Locked());
    }
}

// Two flips, or four quarter turns, lead back to the start. The dimensions have their text above
// the line and turned with it, so a text that ends up on the wrong side would show in the
// comparison.
TEST(Mirror, DimensionsComeBackWhenTheyAreFlippedOrTurnedRound)
{
    Scene scene({}, {LineShape({0, 0}, {90, 0}), LineShape({0, -30}, {90, -30}, T::dimLine),
                     LineShape({-20, 0}, {-20, 30}, T::dimLine)});
    for (TGObject& object : scene.db.CurrentList())
        if (object.ObjectType() == T::dimLine) {
            object.SetTextJustification(kTextAbove);
            object.SetDimFlag(TGDimensionDataRef::rotatedText, true);
            // The layout has to be computed after the text settings, as it is what the later
            // comparison starts from.
            DimLine(&scene.db, object, 1);
        }
    scene.db.SelectAll();
    const std::vector<TGObject> before = scene.Objects();
    for (const int times : {2, 4}) {
        // The second round begins where the first ended, which is the starting position if the
        // flips cancelled out.
        for (int time = 0; time < times; ++time)
            times == 2 ? scene.db.FlipVerticalCommand() : RotateLeft(&scene.db);
        EXPECT_TRUE(SameShapes(scene.Objects(), before)) << times;
    }
}

TEST(Mirror, FlipsKeepEveryDigitAndAskAboutLocks)
{
    Scene scene({}, {LineShape({0, 0.1}, {30, 0.1}), LineShape({100, 40}, {90, 7.7})});
    scene.db.SelectAll();
    scene.db.FlipHorizontalCommand();
    // The selection reaches from x = 0 to 100, so each x becomes 100 - x: 0 goes to 100 and 30 to
    // 70.
    EXPECT_EQ(scene.Objects()[0].Line(), TGLine({100, 0.1}, {70, 0.1}));
    scene.db.FlipVerticalCommand();
    // From y = 0.1 to 40, each y becomes 40.1 - y: 7.7 goes to 32.4 and the two outer values
    // change places.
    const std::vector<TGObject> flipped = {LineShape({100, 40}, {70, 40}), LineShape({0, 0.1}, {10, 32.4})};
    EXPECT_TRUE(scene.Shows(flipped));

    scene.db.LockSelected();
    // The answer has to be waiting before the command asks. Cancel leaves the locked objects as
    // they were.
    const AlertAnswers answers({"Cancel"});
    scene.db.FlipHorizontalCommand();
    EXPECT_TRUE(scene.Shows(flipped));
}
