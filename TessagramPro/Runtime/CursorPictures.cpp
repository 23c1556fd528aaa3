/*
 * Composes cursor pictures as SVG text and has Qt rasterize them. ComposeCursorPicture splits the
 * recipe into words, looks up the first in kBases and the others in kBadges, and appends one group
 * of paths per word, all in the same coordinates. Render then wraps the groups in a document and
 * reads it as an image. The tables are constant and no state is kept between calls. A failed
 * lookup ends the work at once with a null image.
 */
#include "TessagramPro/Runtime/CursorPictures.h"

#include <QBuffer>
#include <QImageReader>

#include <algorithm>
#include <span>

namespace {

// The side of the picture, in SVG units and in device-independent pixels. Whatever lies outside 0
// to 34 is cut off, so the hot spot must leave room for the base and its badges.
constexpr int kSide = 34;
// A halo reaches 1.625 units beyond the path it surrounds. The halo of the next badge thus starts
// at 11 - 1.625 = 9.375, clear of the black stroke of a badge 8 units wide, which ends at 8.5.
// With a smaller pitch, later halos would cut into earlier badges.
constexpr int kBadgePitch = 11;
constexpr int kBadgesInARow = 2;
constexpr char16_t kUsualAccent[] = u"#e8590c";

/// SVG paths, in which whole numbers are the centers of pixels.
struct Shape
{
    const char* name;
    const char* line;      // stroked in black
    const char* body = ""; // stroked in black and filled with white
    const char* accentLine = "";
    const char* accentBody = "";
    // This is an offset from the hot spot and can be negative: knifeWest with its -26 needs a hot
    // spot near the right edge of the picture.
    QPoint badges = {5, 5}; // for a base: the position of its first badge
};

// clang-format off

// The hot spot is the origin.
constexpr Shape kBases[] = {
    {"tip", "", "", "M-3 0H3M0-3V3"},
    {"cross", "", "", "M-6 0H6M0-6V6"},
    {"target", "M-5 0A5 5 0 1 0 5 0A5 5 0 1 0-5 0M0-8V-3M0 3V8M-8 0H-3M3 0H8", "", "", "", {7, 7}},
    {"arrow", "M0 0V12L3 9.5 5 14 7 13 5 9H9Z", "", "", "M0 0V12L3 9.5 5 14 7 13 5 9H9Z", {11, 11}},
    {"pen", "M0 0V7M-2 14H2", "M0 0L3 8 2 12H-2L-3 8Z", "", "", {6, 8}},
    {"needle", "M0 0L9-9", "M9-9Q9-13 13-13Q13-9 9-9", "", "", {9, -2}},
    {"needleUp", "M0 0L9 9", "M9 9Q9 13 13 13Q13 9 9 9", "", "", {16, 12}},
    {"dropper", "M6-11L11-6", "M0 0L1-3.5 7-9.5 9.5-7 3.5-1Z", "", "M8.5-9.5L12-13.5 13.5-12 9.5-8.5Z", {9, -2}},
    {"fork", "M0 0L5-5M3 3L8-2Q9-5 7-6L14-13M7-6Q6-6 5-5"},
    {"knifeEast", "", "M0 0L11 7 8 10Q3 6 0 0", "", "M11 7L18 14 16 16 9 9Z", {17, 1}},
    {"knifeWest", "", "M0 0L-9 6-6 9Q-2 5 0 0", "", "M-9 6L-14 12-12 14-7 8Z", {-26, 1}},
    {"wand", "M3 3L14 14", "", "M-3 0H3M0-3V3M-2-2L2 2M2-2L-2 2", "", {16, 4}},
    {"smudge", "", "M0 0Q3-1 5 2L12 9 8 13 1 5Q-1 3 0 0", "M0 9L3 12M0 13L2 15"},
    {"smudgeLeft", "", "M0 0Q-3-1-5 2L-12 9-8 13-1 5Q1 3 0 0", "M0 9L-3 12M0 13L-2 15"},
    {"finger", "M9 2H12M9 5H12", "M1-1H9L8-3Q9-5 10-4L16-1V7L12 8H9Q7 7 8 2H1Q-1 .5 1-1"},
    {"gavel", "M6-2L16 8", "M-1-1L5-6 9-2 3 3Z"},
    {"stamp", "", "M-6-5H-2V-8A3.5 3.5 0 1 1 2-8V-5H6V-2H-6Z", "M-6 0H6"},
    {"bucket", "M-7-8V-14", "M-12-7L-7-12-1-6-6-1Z", "", "M-1-6Q1-5 1-1L0 0-1-1Z"},
    {"hourglass", "", "M-4-6H4V-4L1 0 4 4V6H-4V4L-1 0-4-4Z", "", "M-2 5L0 3 2 5Z"},
    {"beam", "M-2-3H2M0-3V10M-2 10H2"},
    {"adjustUpDown", "M-5 0H5", "", "M0-6V6M-2-4L0-6 2-4M-2 4L0 6 2 4"},
    {"adjustLeftRight", "M0-5V5", "", "M-6 0H6M-4-2L-6 0-4 2M4-2L6 0 4 2"},
    {"turnTopLeft", "M-3 5Q-3-3 5-3M-5 3L-3 5-1 3M3-5L5-3 3-1"},
    {"turnTopRight", "M3 5Q3-3-5-3M5 3L3 5 1 3M-3-5L-5-3-3-1"},
    {"turnBottomLeft", "M-3-5Q-3 3 5 3M-5-3L-3-5-1-3M3 5L5 3 3 1"},
    {"turnBottomRight", "M3-5Q3 3-5 3M5-3L3-5 1-3M-3 5L-5 3-3 1"},
    {"orbit", "M0-9A4 9 0 1 0 0 9A4 9 0 1 0 0-9", "", "M-2 4A9 4 0 1 1 5 3M-4 2L-2 4-4 6"},
    {"pan", "M-9 0H9M0-9V9M-6-3L-9 0-6 3M6-3L9 0 6 3M-3-6L0-9 3-6M-3 6L0 9 3 6"},
    {"magnifier", "M5 5L11 11", "M-7 0A7 7 0 1 0 7 0A7 7 0 1 0-7 0", "M0-4V4M-2-2L0-4 2-2M-2 2L0 4 2 2"},
    {"refusal", "", "", "M-9 0A9 9 0 1 0 9 0A9 9 0 1 0-9 0M-6-6L6 6"},
    {"sun", "M0-8V-6M0 6V8M-8 0H-6M6 0H8M-6-6L-4-4M6-6L4-4M-6 6L-4 4M6 6L4 4", "M-3 0A3 3 0 1 0 3 0A3 3 0 1 0-3 0", "", "", {7, 8}},
};

constexpr char kBox[] = "M0 0H8V8H0Z";
constexpr char kDisc[] = "M0 4A4 4 0 1 0 8 4A4 4 0 1 0 0 4";
// Three badges stroke this outline and fill different faces of it. Svg draws the line after the
// accent's fill, so the edges stay black.
constexpr char kCube[] = "M0 3L3 0H8V5L5 8H0ZM0 3H5V8M5 3L8 0";
// The accent rises from the bottom: level1 fills y 7 to 9, level2 fills 4 to 9, and level3 the
// whole outline.
constexpr char kGauge[] = "M1 0H6V9H1Z";

// Each fills the square from 0 to 8.
constexpr Shape kBadges[] = {
    {"plus", "M1 4H7M4 1V7"},
    {"minus", "M1 4H7"},
    {"divide", "M0 4H8", "", "", "M3.5 .5h1v1h-1ZM3.5 6.5h1v1h-1Z"},
    {"delete", "", "", "M1 1L7 7M7 1L1 7"},
    {"forbidden", "", "", "M0 4A4 4 0 1 0 8 4A4 4 0 1 0 0 4M1.5 1.5L6.5 6.5"},
    {"one", "M2 2L4 0V8M2 8H6"},
    {"two", "M1 2C1-1 7-1 6 3L1 8H7"},
    {"three", "M1 0H6L3 3C8 3 8 10 1 7.5"},
    {"up", "M4 8V0M1 3L4 0 7 3"},
    {"down", "M4 0V8M1 5L4 8 7 5"},
    {"left", "M8 4H0M3 1L0 4 3 7"},
    {"right", "M0 4H8M5 1L8 4 5 7"},
    {"leftRight", "M0 4H8M2 2L0 4 2 6M6 2L8 4 6 6"},
    {"upDown", "M4 0V8M2 2L4 0 6 2M2 6L4 8 6 6"},
    {"move", "M0 4H8M4 0V8M1 3L0 4 1 5M7 3L8 4 7 5M3 1L4 0 5 1M3 7L4 8 5 7"},
    {"resize", "M0 0L8 8M0 3V0H3M8 5V8H5"},
    {"rotate", "M8 4A4 4 0 1 1 6.5 1M7-1V2H4"},
    {"reverse", "M1 8H5A3 3 0 0 0 5 2H0M2 0L0 2 2 4"},
    {"swap", "M0 2H8L6 0", "", "M8 6H0L2 8"},
    {"lengthen", "M0 4H3", "", "M4 4H8M6 2L8 4 6 6"},
    {"axes", "M4 5V0M4 5L0 8M4 5L8 8"},
    {"top", kCube, "", "", "M0 3L3 0H8L5 3Z"},
    {"front", kCube, "", "", "M0 3H5V8H0Z"},
    {"side", kCube, "", "", "M5 3L8 0V5L5 8Z"},
    {"level1", kGauge, "", "", "M1 7H6V9H1Z"},
    {"level2", kGauge, "", "", "M1 4H6V9H1Z"},
    {"level3", kGauge, "", "", kGauge},
    {"handles", "M1 1H7V7H1Z", "", "", "M0 0h2v2h-2ZM6 0h2v2h-2ZM0 6h2v2h-2ZM6 6h2v2h-2Z"},
    {"marquee", "M0 2V0H2M6 0H8V2M8 6V8H6M2 8H0V6"},
    {"burst", "", "", "M4 0V2M4 6V8M0 4H2M6 4H8M1 1L2 2M7 1L6 2M1 7L2 6M7 7L6 6"},
    {"scatter", "M0 0H8", "", "M1 3V4M4 3V8M7 3V6"},
    {"object", "", kBox},
    {"objects", "M3 3V0H8V5H5", "M0 3H5V8H0Z"},
    {"layer", "", "M0 4L4 2 8 4 4 6Z"},
    {"symbol", "", "", "", "M4 0L8 4 4 8 0 4Z"},
    {"picture", "", kBox, "", "M1 7L3 4 5 6 7 5V7Z"},
    {"crop", "M2 0V6H8M0 2H6V8"},
    {"center", "", kDisc, "", "M3.5 3.5h1v1h-1Z"},
    {"dot", "", "", "", "M2 4A2 2 0 1 0 6 4A2 2 0 1 0 2 4"},
    {"point", "M1 1L7 7M7 1L1 7", "", "", "M3 3h2v2h-2Z"},
    {"threePoints", "M1 7Q1 1 4 1T7 7", "", "", "M0 6h2v2h-2ZM3 0h2v2h-2ZM6 6h2v2h-2Z"},
    {"line", "M1 7L7 1", "", "", "M0 6h2v2h-2ZM6 0h2v2h-2Z"},
    {"parallel", "M0 5L5 0", "", "M3 8L8 3"},
    {"gap", "M0 8L2 6M6 2L8 0", "", "M2 2L6 6"},
    {"dashes", "M0 4H1M4 4H5M8 4H9", "", "M2 0V2M7 6V8"},
    {"square", "M0 0V8H8", "", "M1 4H4V7"},
    {"freeAngle", "M6 0L0 8H8"},
    {"insideAngle", "M5 0L0 8H8", "", "M3.5 3Q6 4.5 6 7"},
    {"outsideAngle", "M7 0L4 4H9", "", "M4 0A4 4 0 1 0 7.5 6"},
    {"trimOne", "M6 0V8", "", "M0 4H5"},
    {"trimBoth", "", "", "M0 1H7V8"},
    {"shearLeft", "", "M0 1H5L8 7H3Z"},
    {"shearRight", "", "M3 1H8L5 7H0Z"},
    {"bite", "", "M4 4L7.5 2A4 4 0 1 0 7.5 6Z"},
    {"wave", "M0 4Q2-2 4 4T8 4"},
    {"zigzag", "M1 1H7L1 7H7"},
    {"whirl", "M0 0H8M1 2H7M2 4H6M4 6H6M4 8H4.5"},
    {"repair", "", "", "", "M3 0H5V3H8V5H5V8H3V5H0V3H3Z"},
    {"lock", "M2 4V2A2 2 0 0 1 6 2V4", "M1 4H7V8H1Z"},
    {"lens", "M5 5L8 8", "M0 3A3 3 0 1 0 6 3A3 3 0 1 0 0 3"},
    {"bin", "M0 1H8M3 0H5M4 3V6", "M1 1H7L6 8H2Z"},
    {"sad", "M2.5 3h.1M5.5 3h.1M2.5 6Q4 4.5 5.5 6", kDisc},
    {"astonished", "M2.5 3h.1M5.5 3h.1", kDisc, "", "M3.5 5h1v1h-1Z"},
};

// clang-format on

QString Path(const char* path, const QString& stroke, const QString& fill, double width = 1)
{
    // An empty path adds no element, so a Shape names just the parts it has.
    if (!*path)
        return {};
    // The three texts go in with one call, which leaves %4 as the marker for the width. The number
    // is written with a decimal point in any locale, as SVG requires.
    return u"<path d='%1' stroke='%2' fill='%3' stroke-width='%4'/>"_qs.arg(QString(path), stroke, fill)
        .arg(width);
}

/// Draws the shape on a white halo, which keeps it visible over any drawing.
QString Svg(const Shape& shape, QPoint origin, const QString& accent)
{
    // Around a stroke 1 unit wide, this leaves (3.25 - 1) / 2 = 1.125 units of white on each side.
    constexpr double kHaloWidth = 3.25;
    const QString black = u"black"_qs, white = u"white"_qs, none = u"none"_qs;
    // The half unit moves whole numbers from the corners of pixels to their centers. With the hot
    // spot at y 10, a horizontal stroke at 0 covers 10 to 11, which is one sharp row of pixels at
    // a ratio of 1.
    QString svg = u"<g transform='translate(%1 %2)'>"_qs.arg(origin.x() + 0.5).arg(origin.y() + 0.5);
    // The halos of all four parts come before the strokes. Drawn part by part, the halo of one
    // would erase the edge of its neighbor.
    for (const char* path : {shape.line, shape.body, shape.accentLine, shape.accentBody})
        svg += Path(path, white, none, kHaloWidth);
    // Later paths cover earlier ones, so the filled bodies go first and the lines on top of them.
    return svg + Path(shape.body, black, white) + Path(shape.accentBody, accent, accent) +
           Path(shape.line, black, none) + Path(shape.accentLine, accent, none) + u"</g>"_qs;
}

// Returns a pointer into the table, or null if no name matches. The comparison is case-sensitive.
const Shape* Find(std::span<const Shape> shapes, const QString& word)
{
    // "delete/red" gives "delete"; a word without a slash is the name itself.
    const QString name = word.section(u'/', 0, 0);
    const auto found = std::ranges::find_if(shapes, [&](const Shape& shape) { return name == shape.name; });
    return found != shapes.end() ? &*found : nullptr;
}

QString AccentOf(const QString& word, const QString& usual)
{
    // Takes everything after the first slash, so "delete/red" gives "red".
    return word.contains(u'/') ? word.section(u'/', 1) : usual;
}

QImage Render(const QString& shapes, double devicePixelRatio)
{
    // The round caps also turn the strokes of length .1, such as the eyes of "sad", into dots. The
    // first arg replaces both occurrences of %1.
    QByteArray svg = u"<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 %1 %1'>"
                     "<g stroke-linecap='round' stroke-linejoin='round'>%2</g></svg>"_qs.arg(kSide)
                         .arg(shapes)
                         .toUtf8();
    // The buffer reads from svg itself and not from a copy, so svg must outlive the reading.
    QBuffer buffer(&svg);
    QImageReader reader(&buffer, "svg");
    // Set before reading, so that the paths are rasterized at the final size instead of being
    // enlarged afterwards. A ratio of 2 gives 68 x 68 pixels; 1.25 gives 42.5, which is rounded to
    // 43.
    reader.setScaledSize(QSize(kSide, kSide) * devicePixelRatio);
    QImage picture = reader.read();
    // At a ratio of 2, this makes the 68 pixels count as 34 again, so the hot spot keeps its
    // coordinates.
    picture.setDevicePixelRatio(devicePixelRatio);
    return picture;
}

} // namespace

QImage ComposeCursorPicture(const QString& recipe, QPoint hotSpot, double devicePixelRatio)
{
    // The list has at least one item even for an empty recipe, so takeFirst has something to take.
    // Empty parts are kept: a double space yields an empty word, which matches no shape and makes
    // the result null.
    QStringList words = recipe.split(u' ');
    const QString baseWord = words.takeFirst();
    const Shape* base = Find(kBases, baseWord);
    if (!base)
        return {};
    // The accent of a base is black unless the recipe names a color, while badges fall back to
    // kUsualAccent.
    QString shapes = Svg(*base, hotSpot, AccentOf(baseWord, u"black"_qs));
    for (int i = 0; i < words.size(); ++i) {
        const Shape* badge = Find(kBadges, words[i]);
        if (!badge)
            return {};
        // Fills rows from left to right: badges 0 to 3 go to (0, 0), (11, 0), (0, 11) and (11,
        // 11).
        const QPoint cell = QPoint(i % kBadgesInARow, i / kBadgesInARow) * kBadgePitch;
        // For "cross marquee delete" with the hot spot at (9, 9), marquee starts at (14, 14) and
        // delete at (25, 14), where its square ends at 33, just inside the picture.
        shapes +=
            Svg(*badge, hotSpot + base->badges + cell, AccentOf(words[i], QString::fromUtf16(kUsualAccent)));
    }
    return Render(shapes, devicePixelRatio);
}
