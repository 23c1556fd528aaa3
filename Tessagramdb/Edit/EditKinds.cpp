/*
 * Supplies the texts and settings of the edit bar from two constant tables. InfoOf looks up a kind
 * and gives its title, the record with its values, its preferred field and the number of a label
 * set. FieldName takes such a number and a field, and returns the label. Several kinds share one
 * label set, so an edit to a set shows in each kind that names it. GetAbsRelStr has its own list
 * and does not use the tables.
 */
#include "Tessagramdb/Edit/EditKinds.h"

#include "Tessagramdb/Edit/EditHandler.h"
#include "Tessagramdb/LocalizedText.h"

#include <algorithm>
#include <array>

namespace {

using K = TGEditKind;
using R = TGEditRecord;

// No entry of kLabelSets has this number, so FieldName returns an empty text for every field of a
// kind that uses it.
constexpr unsigned long kNoLabels = 1000;
constexpr int kAnyField = -1;

// The row of `none` must stay first, because InfoOf falls back to kKinds[0]. The last column is an
// index into the label set of the same row, so both have to change together: a rectangle has set
// 42 and field 4, which is "Width:", while a rotated rectangle has set 36, where the width is
// field 2.
constexpr TGEditKindInfo kKinds[] = {
    {K::none, "Edit - Unknown", kNoLabels, R::none, kAnyField},
    {K::ellipse, "Edit - Ellipse", 38, R::ellipse, 0},
    {K::circle, "Edit - Circle", 35, R::circle, 2},
    {K::rectangle, "Edit - Rectangle", 42, R::rect, 4},
    {K::roundRectangle, "Edit - Round Rectangle", 31, R::rect, 4},
    {K::dimension, "Edit - Dimension", 30, R::line, 6},
    {K::circularArc, "Edit - Circular Arc", 33, R::circle, 2},
    {K::ellipticalArc, "Edit - Elliptical Arc", 34, R::ellipse, 2},
    {K::line, "Edit - Line", 30, R::line, 6},
    {K::circleByPoints, "Edit - Circle", 35, R::none, kAnyField},
    {K::circleByDiameter, "Edit - Circle", 35, R::circle, 2},
    {K::circleByLine, "Edit - Circle", 30, R::line, 4},
    {K::drawnLine, "Edit - Line", 30, R::line, 6},
    {K::point, "Edit - Point", 32, R::point, 0},
    {K::symbol, "Edit - Symbol", 39, R::symbol, 0},
    {K::group, "Edit - Group", 41, R::group, 0},
    {K::bezier, "Edit - Bezier", 42, R::rect, 0},
    {K::polygon, "Edit - Polygon", 42, R::rect, 4},
    {K::text, "Edit - Text", 50, R::rect, 4},
    {K::bitmap, "Edit - BitMap", 40, R::rect, 0},
    {K::rotatedArc, "Edit - Rotated Arc", 43, R::ellipse, 4},
    {K::rotatedRectangle, "Edit - Rotated Rect", 36, R::rect, 2},
    {K::rotatedEllipse, "Edit - Rotated Ellipse", 37, R::ellipse, 4},
    {K::circularDimArc, "Edit - Circular Arc", 33, R::circle, 2},
    {K::ellipticalDimArc, "Edit - Elliptical Arc", 34, R::ellipse, 2},
    {K::rotation, "Edit - Rotation", 44, R::context, 0},
    {K::area, "Edit - Area", 45, R::none, kAnyField},
    {K::twoAreas, "Edit - Area", 46, R::none, kAnyField},
    {K::hatch, "Edit - Hatch", 42, R::rect, 0},
    {K::offset, "Edit - Offset", 47, R::context, 0},
    {K::fillet, "Edit - Circular Arc", 48, R::context, 0},
    {K::move, "Edit - Move", 49, R::none, 0},
    {K::placed, "Edit - Placed", 51, R::rect, 0},
    {K::textBox, "Edit - Unknown", kNoLabels, R::rect, 4},
    {K::externalGroup, "Edit - XTNL Group", 41, R::group, 0},
    {K::smoothPolygon, "Edit - Smooth", 42, R::rect, 4},
    {K::leader, "Edit - Leader", 41, R::group, 0},
    {K::notation, "Edit - Notation", 41, R::group, 0},
    {K::table, "Edit - Table", 41, R::group, 0},
    {K::angularDimension, "Edit - Dimension", 41, R::group, 0},
    {K::dateTime, "Edit - Date Time", 41, R::group, 0},
    {K::reference, "Edit - Reference", 52, R::group, 0},
    {K::path, "Edit - Path", 41, R::group, 0},
    {K::spline, "Edit - Spline", 41, R::group, 0},
    {K::sectionLine, "Edit - Section Line", 41, R::group, 0},
    {K::marker, "Edit - Marker", 41, R::group, 0},
    {K::dimensionPoint, "Edit - Dimension Point", 41, R::group, 0},
    {K::rotatedText, "Edit - Text", 53, R::rect, 2},
    {K::rotatedRoundRectangle, "Edit - Round Rectangle", 54, R::rect, 2},
};

// The position of a label is its field number: `values` covers fields 0 to 7, and `information`
// continues with 8 to 10. Entries left out of an initializer are null pointers, which mark unused
// fields.
struct LabelSet
{
    unsigned long number;
    std::array<const char*, EditHandler::kLayerField> values;
    std::array<const char*, EditHandler::kFieldCount - EditHandler::kLayerField> information;
};

constexpr std::array<const char*, 3> kLayer = {"Layer:"};
constexpr std::array<const char*, 3> kMeasures = {"Layer:", "Area:", "Perimeter:"};

// The order within a set is the field order, so inserting a label renumbers those after it. The
// same label can stand for different fields: "Area:" is field 0 in set 45, but field 9 in the sets
// with kMeasures. The spelling matters too, since FieldName passes the text to EditBarText as the
// key.
constexpr LabelSet kLabelSets[] = {
    {30, {"p1 X:", "p1 Y:", "p2 X:", "p2 Y:", "ΔX:", "ΔY:", "Length:", "Angle:"}, kLayer},
    {31, {"Left:", "Top:", "Right:", "Bottom:", "Width:", "Height:", "Radius:", "Angle:"}, kMeasures},
    {32, {"X:", "Y:"}, kLayer},
    {33, {"X center:", "Y center:", "Radius:", "Diameter:", "Start ang:", "Arc angle:"}, kMeasures},
    {34, {"X center:", "Y center:", "Radius x:", "Radius y:", "Start ang:", "Arc angle:"}, kMeasures},
    {35, {"X center:", "Y center:", "Radius:", "Diameter:"}, kMeasures},
    {36, {"X center:", "Y center:", "Width:", "Height:", "Angle:"}, kMeasures},
    {37, {"X center:", "Y center:", "Radius x:", "Radius y:", "Angle:"}, kMeasures},
    {38, {"X center:", "Y center:", "Radius x:", "Radius y:"}, kMeasures},
    {39, {"X center:", "Y center:", "Scale x:", "Scale y:", "Width:", "Height:", "Angle:"}, kLayer},
    {40, {"Left:", "Top:", "Right:", "Bottom:", "Width:", "Height:", "Angle:"}, {"Layer:", "DPI:", "Depth:"}},
    {41, {"X center:", "Y center:", "Scale x:", "Scale y:", "Width:", "Height:"}, kMeasures},
    {42, {"Left:", "Top:", "Right:", "Bottom:", "Width:", "Height:"}, kMeasures},
    {43,
     {"X center:", "Y center:", "Radius x:", "Radius y:", "Start ang:", "Arc angle:", "Angle:"},
     kMeasures},
    {44, {"Delta ang:"}, kLayer},
    {45, {"Area:", "Perimeter:"}, kLayer},
    {46, {"Area:", "Area:", "Perimeter:"}, kLayer},
    {47, {"Offset:"}, {}},
    {48, {"Radius:", "Diameter:"}, {}},
    {49, {"Delta x:", "Delta y:", "Length:", "Angle:"}, kLayer},
    {50, {"Left:", "Top:", "Right:", "Bottom:", "Width:", "Height:", "Angle:"}, kLayer},
    {51, {"Left:", "Top:", "Right:", "Bottom:", "Width:", "Height:", "Angle:"}, {"Layer:", "Scale:"}},
    {52, {"X center:", "Y center:", "Scale:", "Angle:"}, {"Layer:", "Ref Name:", "Updated:"}},
    {53, {"X center:", "Y center:", "Width:", "Height:", "Angle:"}, kLayer},
    {54, {"X center:", "Y center:", "Width:", "Height:", "Radius:", "Angle:"}, kMeasures},
};

} // namespace

const TGEditKindInfo& InfoOf(TGEditKind kind)
{
    // The values of the enumeration have gaps, so a kind can't serve as an index and is searched
    // for instead.
    const auto* found = std::ranges::find(kKinds, kind, &TGEditKindInfo::kind);
    return found != std::end(kKinds) ? *found : kKinds[0];
}

QString FieldName(unsigned long labelSet, unsigned long field)
{
    // For example, set 42 and field 9 give information[9 - 8], the second entry of kMeasures,
    // "Area:".
    const auto* set = std::ranges::find(kLabelSets, labelSet, &LabelSet::number);
    // The bound must be checked before the arrays are indexed, because callers may pass a number
    // such as kNoField.
    if (set == std::end(kLabelSets) || field >= EditHandler::kFieldCount)
        return {};
    // A null entry needs no check here, as QString::fromUtf8 turns a null pointer into a null
    // string.
    const size_t valueCount = set->values.size();
    return EditBarText(
        QString::fromUtf8(field < valueCount ? set->values[field] : set->information[field - valueCount]));
}

QString GetAbsRelStr(short number)
{
    // This triangle is the increment sign; the labels of the edit bar use the Greek letter.
    static constexpr const char* kLabels[] = {
        "X:", "Y:", "Xc:", "Yc:", "\u2206X:", "\u2206Y:", "Len:", "Ang:", "Angle:", "Pitch:"};
    // Numbers start at 1, so 5 selects kLabels[4], the horizontal increment. Zero, negative
    // numbers and those above 10 give a null string.
    return number >= 1 && number <= std::ssize(kLabels)
               ? LocalizedText(QString::fromUtf8(kLabels[number - 1]))
               : QString();
}
