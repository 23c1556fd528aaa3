/*
 * Checks how a Font turns a name, a size and traits into an installed face, and how it measures
 * text. Names may be those of a face, such as "LiberationSans-Bold", or of a family, and traits
 * may come from the name or be added. What was asked for is kept even where another font has to be
 * drawn instead. The expected names and measures presuppose that the Liberation and DejaVu fonts
 * and Z003 are installed.
 */
#include "Platform/Text/Font.h"

#include <QFontInfo>

#include <gtest/gtest.h>

using Platform::Font;

namespace {

// Constructed before main() runs, hence before any application object exists. Its traits are
// checked in the first test.
const Font kBeforeMain(u"Times-Bold"_qs, 12);

TEST(Font, KeepsWhatWasAskedForWhereItIsNotInstalled)
{
    const Font font(u"NoSuchFont-Bold"_qs, 10.25, Font::Italic);
    EXPECT_FALSE(font.IsInstalled());
    EXPECT_EQ(font.Name(), u"NoSuchFont-Bold"_qs);
    EXPECT_EQ(font.Size(), 10.25);
    // Bold comes from the name and Italic from the argument. Taking Bold away again therefore also
    // shortens the name.
    EXPECT_EQ(font.Traits(), Font::Bold | Font::Italic);
    EXPECT_GT(font.Width(u"Plan"_qs), 0);
    EXPECT_EQ(font.WithoutTraits(Font::Bold), Font(u"NoSuchFont"_qs, 10.25, Font::Italic));
    EXPECT_EQ(kBeforeMain.Traits(), Font::Bold);
    EXPECT_TRUE(Font().IsNull());
}

TEST(Font, HasAFamilyWhateverItsName)
{
    for (const char* name : {"", "MT", ",", "-Bold"})
        EXPECT_FALSE(Font(name, 10).ToQFont().family().isEmpty()) << name;
}

TEST(Font, MeasuresExactlyInProportionToTheSize)
{
    const QString text = u"Grundriss 1:50, ½ Maß"_qs;
    const Font small(u"DejaVuSans"_qs, 10.5);
    const Font large = small.WithSize(21);
    // Exact equality is possible because 21 is twice 10.5 and doubling loses nothing in a double.
    // Hinting or rounding to whole pixels would break it.
    EXPECT_EQ(small.Width(text) * 2, large.Width(text));
    EXPECT_EQ(small.Ascent() * 2, large.Ascent());
    EXPECT_EQ(small.InkBounds(text).height() * 2, large.InkBounds(text).height());
    // Much larger than Qt's font metrics can handle.
    EXPECT_NEAR(small.WithSize(105'000).Width(text), small.Width(text) * 10'000, 1e-3);
}

TEST(Font, MetricsGrowUpwards)
{
    const Font font(u"LiberationSans"_qs, 100);
    EXPECT_NEAR(font.Ascent(), 90.5, 0.2); // 1854 / 2048 in the font file
    EXPECT_NEAR(font.Descent(), -21.2, 0.2);
    EXPECT_NEAR(font.CapHeight(), 68.8, 0.2);
    // As y grows upwards, top(), the smaller y of a QRectF, is the lower edge of the ink and
    // bottom() the upper one.
    const QRectF comma = font.InkBounds(u","_qs);
    EXPECT_LT(comma.top(), -5); // the lower edge of the comma
    EXPECT_GT(comma.bottom(), 5);
    EXPECT_LT(comma.bottom(), 20);
}

struct TraitCase
{
    const char* name;
    quint32 added;
    const char* result;
};

TEST(Font, FindsTheFaceWithMoreOrFewerTraits)
{
    const TraitCase table[] = {
        {"LiberationSans", Font::Bold, "LiberationSans-Bold"},
        {"Liberation Sans", Font::Bold | Font::Italic, "LiberationSans-BoldItalic"},
        {"DejaVuSans", Font::Italic, "DejaVuSans-Oblique"},
        {"DejaVuSans-Bold", Font::Italic, "DejaVuSans-BoldOblique"},
    };
    for (const auto& [name, added, result] : table) {
        const Font plain(QString::fromLatin1(name), 12);
        const Font changed = plain.WithTraits(added);
        EXPECT_EQ(changed.Name(), QLatin1String(result));
        EXPECT_EQ(changed.Traits(), plain.Traits() | added);
        // Adding traits that are already there changes nothing.
        EXPECT_EQ(changed.WithTraits(added), changed);
        // Compares what is drawn, not the Fonts themselves: "Liberation Sans" may come back under
        // the name of its face.
        EXPECT_EQ(changed.WithoutTraits(added).ToQFont(), plain.ToQFont());
    }
    const Font narrowless(u"LiberationSerif"_qs, 12);
    // The family has no condensed face, so the request leaves the font as it was.
    EXPECT_EQ(narrowless.WithTraits(Font::Condensed), narrowless);
}

TEST(Font, DrawsWithTheFaceThatWasNamed)
{
    EXPECT_EQ(QFontInfo(Font(u"LiberationSans-Bold"_qs, 12).ToQFont()).styleName(), u"Bold"_qs);
    // A trait that is added must lead to the same face as one in the name, which equal widths
    // show.
    EXPECT_EQ(Font(u"LiberationSans"_qs, 12, Font::Bold).Width(u"Wall"_qs),
              Font(u"LiberationSans-Bold"_qs, 12).Width(u"Wall"_qs));
    EXPECT_EQ(Font(u"TimesNewRomanPS-BoldMT"_qs, 12).Traits(), Font::Bold);
    // Widgets get whole pixels, so 11.6 is rounded to 12.
    EXPECT_EQ(Font(u"LiberationSans"_qs, 11.6).ToWidgetFont().pixelSize(), 12);
    EXPECT_NE(Font(u"Times"_qs, 12, Font::Bold).Width(u"Wall"_qs), Font(u"Times"_qs, 12).Width(u"Wall"_qs));
}

TEST(Font, ListsFamiliesAndFaces)
{
    EXPECT_TRUE(Font::Families().contains(u"Liberation Sans"_qs));
    QStringList names;
    for (const Font& font : Font::Faces(u"Liberation Sans"_qs, 12))
        names += font.Name();
    // The order counts as well: regular before bold, and each upright face before its italic one.
    EXPECT_EQ(names, QStringList({u"LiberationSans"_qs, u"LiberationSans-Italic"_qs,
                                  u"LiberationSans-Bold"_qs, u"LiberationSans-BoldItalic"_qs}));
    EXPECT_FALSE(Font::Families().contains(u"DejaVu Sans Condensed"_qs)); // faces of "DejaVu Sans"
    EXPECT_FALSE(Font::Message().IsNull());
}

// A face is found again by its name, so two faces of one family must not share one.
TEST(Font, EachFaceHasItsOwnNameInItsFamily)
{
    for (const QString& family : Font::Families()) {
        QStringList names;
        for (const Font& face : Font::Faces(family, 12)) {
            EXPECT_FALSE(names.contains(face.Name())) << qUtf8Printable(face.Name());
            EXPECT_NE(face.Name(), family); // it would keep the traits of the text, as a family does
            names += face.Name();
        }
    }
    // The system takes these faces from a family whose name they contain.
    for (const Font& face : Font::Faces(u"Sans Serif"_qs, 12))
        EXPECT_EQ(face.FamilyName(), u"Sans Serif"_qs);
}

TEST(Font, OnlyTheSystemsChoiceIsMadeBold)
{
    const auto weight = [](const char* name) { return Font(name, 12, Font::Bold).ToQFont().weight(); };
    EXPECT_EQ(weight("Sans Serif"), QFont::Bold);
    EXPECT_EQ(weight("LiberationSans"), QFont::Bold);
    // Below Bold, so that no bold is imitated for a family that lacks it.
    EXPECT_LT(weight("Z003"), QFont::Bold); // has no bold letters, and would be printed twice
    // Bold is found although Condensed is not; the missing trait does not spoil the other.
    EXPECT_EQ(Font(u"LiberationSans"_qs, 12, Font::Bold | Font::Condensed).FaceName(), u"Bold"_qs);
}

} // namespace

// The names lead to the Liberation fonts, whatever else is installed. Boldness is compared both
// ways: it must appear when the name has it and be absent when it does not.
TEST(Font, TheThreeClassicFamiliesAreTheSameOnEveryMachine)
{
    for (const auto& [name, family] : {std::pair("Helvetica", "Liberation Sans"),
                                       {"Helvetica-BoldOblique", "Liberation Sans"},
                                       {"Times-Roman", "Liberation Serif"},
                                       {"Courier", "Liberation Mono"}}) {
        const Font font(name, 12);
        const QFontInfo shown(font.ToQFont());
        EXPECT_EQ(shown.family(), family);
        EXPECT_EQ(shown.bold(), bool(font.Traits() & Font::Bold)) << name;
        EXPECT_NEAR(font.LineHeight(), 14, 1) << name;
    }
}

// The faces come from the font that stands in, but each has to report the family that was asked
// for.
TEST(Font, AFamilyThatOthersStandInForHasTheirFaces)
{
    QStringList faces;
    for (const Platform::Font& font : Platform::Font::Faces(u"Helvetica"_qs, 12)) {
        EXPECT_EQ(font.FamilyName(), u"Helvetica"_qs);
        faces << font.FaceName();
    }
    EXPECT_TRUE(faces.contains(u"Regular"_qs) && faces.contains(u"Bold"_qs));
}

TEST(Font, AFaceMadeBoldIsCalledWhatIsDrawn)
{
    const Font plain(u"DejaVuSans"_qs, 12);
    EXPECT_EQ(Font(u"DejaVuSans"_qs, 12, Font::Bold).FaceName(), plain.WithTraits(Font::Bold).FaceName());
    // Guards the comparison above, which would also hold if both names were simply that of the
    // plain face.
    EXPECT_NE(plain.FaceName(), plain.WithTraits(Font::Bold).FaceName());
}
