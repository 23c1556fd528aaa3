/*
 * Renders the drawing made by EveryObject and checks it in four ways: against stored pictures,
 * against itself drawn in four parts, for changes to the objects after drawing, and by way of a
 * PDF. The fixture fills a new drawing for each test, and DrawPart is the path to the screen
 * picture that three of the tests share. The PDF test calls DrawDB directly with printing switched
 * on.
 */
#include "EveryObject.h"

#include "../Tessagramdb/DrawingPage.h"
#include "Harness/Pictures.h"
#include "Platform/Pdf/PdfPage.h"
#include "Strokeworks/ScopeGuards.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/Lists/TGIterators.h"

#include <gmock/gmock.h>

#include <QLocale>
#include <QScopeGuard>

namespace {

/// Strict, so that a single missing object is noticed on this large page.
constexpr PictureTolerance kTolerance{24, 0.0001};
const TGRect kPage(0, 0, EveryObject::kWidth, EveryObject::kHeight);

class EveryObjectDrawn : public testing::Test
{
protected:
    void SetUp() override
    {
        // The locale is set before the drawing is filled, because dimension texts are made at that
        // time and numbers in them could otherwise depend on the machine.
        QLocale::setDefault(QLocale(QLocale::English));
        db.SetDefaultUnits(TGUnitRecord(kCentimetres, 2)); // used for the grid
        const EveryObject fill(db);
    }

    // The part limits the drawing twice: as a clip for the pixels, and as an argument by which
    // DrawDB can choose objects. The guard restores the clip at the end, so parts can be drawn one
    // after another.
    void DrawPart(TGStrokeworks* env, const TGRect& part)
    {
        const StClipState clip(env);
        env->ClipToIntersection(part);
        db.PreObjectDraw(env, part);
        db.DrawDB(env, &part);
        db.PostObjectDraw(env, part);
    }

    QImage Picture(double zoom)
    {
        return DrawnOnPage(kPage, zoom, [this](TGStrokeworks* env) { DrawPart(env, kPage); });
    }

    /// The contents of each object as saved in a file, and its shared attributes.
    std::vector<std::pair<QByteArray, const TGAttributeRec*>> Contents()
    {
        // Attributes are compared by address, so a record replaced by an equal one counts as a
        // change. The pointers do not own anything and are of use only while the drawing exists.
        std::vector<std::pair<QByteArray, const TGAttributeRec*>> contents;
        for (TGObjectIterator all(&db, false, &TGObject::AllObjectTest, AllLayers); all.Next();)
            contents.emplace_back(all.Object()->Flatten(), all.Object()->AttributeRef().get());
        return contents;
    }

    TGDB db;
};

} // namespace

TEST_F(EveryObjectDrawn, LooksRight)
{
    for (const int zoom : {1, 2})
        EXPECT_TRUE(MatchesPicture(Picture(zoom), QStringLiteral("EveryObject-%1").arg(zoom), kTolerance));
}

TEST_F(EveryObjectDrawn, IsTheSameInParts)
{
    const TGPoint cut(197, 217);
    for (const int zoom : {1, 2}) {
        const QImage parts = DrawnOnPage(kPage, zoom, [&](TGStrokeworks* env) {
            // The four rectangles meet at the cut and cover the page together. The first corner of
            // the page gives 197 × 217 units, the opposite one 243 × 343.
            for (int corner = 0; corner < 4; ++corner)
                DrawPart(env, TGRect(cut, kPage.GetPt(corner)));
        });
        // The painter rounds a clip up to whole pixels, which causes small differences at the cuts.
        EXPECT_TRUE(
            SamePicture(parts, Picture(zoom), QStringLiteral("EveryObject-parts-%1").arg(zoom), {4, 1e-5}));
    }
}

TEST_F(EveryObjectDrawn, IsNotChanged)
{
    const auto before = Contents();
    const QImage first = Picture(1);
    // The second picture shows whether the first drawing left anything behind that affects the
    // next.
    EXPECT_EQ(Picture(1), first);
    EXPECT_EQ(Contents(), before);
}

TEST_F(EveryObjectDrawn, LooksTheSameOnPaper)
{
    QByteArray bytes;
    QBuffer buffer(&bytes);
    buffer.open(QIODevice::WriteOnly);
    {
        // Printing is a global setting, so the guard puts it back for later tests. The block also
        // ends the context and the writer, which completes the PDF before it is read.
        const bool before = SetPrinting(true);
        const auto restore = qScopeGuard([before] { SetPrinting(before); });
        QPdfWriter writer(&buffer);
        writer.setPageSize(QPageSize(QSizeF(kPage.Width(), kPage.Height()), QPageSize::Point));
        writer.setPageMargins({});
        Platform::GraphicsContext context(&writer, Platform::GraphicsContext::Axis::Down);
        db.DrawDB(TGStrokeworks::Create(&context, 1, true, 0.1).get());
    }
    const std::vector<Platform::PdfPage> pages = Platform::PdfPage::Read(bytes);
    // Stops the test here if the count is wrong, because the first page is used below.
    ASSERT_EQ(pages.size(), 1u);
    // PDF readers round the edges of pictures differently, which hardly shows on small pixels.
    constexpr int kFiner = 12;
    const QSize size(int(kPage.Width()), int(kPage.Height()));
    // The page is drawn at 5280 × 6720 pixels and averaged down to 440 × 560. The context ends in
    // its own block before the image is scaled.
    QImage paper(kFiner * size, QImage::Format_ARGB32_Premultiplied);
    paper.fill(Qt::white);
    {
        Platform::GraphicsContext context(&paper);
        context.Concat(QTransform::fromScale(kFiner, kFiner));
        pages[0].Draw(context);
    }
    EXPECT_TRUE(MatchesPicture(paper.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation),
                               QStringLiteral("EveryObject-paper"), kTolerance));
}
