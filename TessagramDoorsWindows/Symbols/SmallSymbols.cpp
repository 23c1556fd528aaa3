// Nothing in the program calls this.
//
// Switches, occupancy sensors, junction boxes and telephone jacks.

#include "TessagramDoorsWindows/Symbols/ElectricalSettings.h"
#include "TessagramDoorsWindows/Symbols/SymbolParts.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Text/TextLooks.h"
#include "TessagramPro/Tools/Polygons/RegularPolygon.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGProcedural.h"

namespace {

/// Returns a point below the wall or, if flipped, above it.
TGPoint OffTheWall(TGPoint where, bool onWall, bool flipped, double distance)
{
    // Since v grows downward, a distance of 8 from a wall at v = 50 gives 58, or 42 if flipped.
    // Without a wall the distance is ignored.
    return where + TGPoint(0, !onWall ? 0 : flipped ? -distance : distance);
}

// Returns the upper end of the switch's line, which is the origin for its letter and text as well.
// On a wall this is `where`, and the line runs down from it. If flipped, it is 12.5 higher, so
// that the line ends at the wall. Without a wall it is 6.25 higher, which centres the line on
// `where`.
TGPoint SwitchTop(TGPoint where, bool onWall, bool flipped)
{
    constexpr double kHalf = aSwitchRec::DefaultSize() / 2;
    return OffTheWall(where, onWall, flipped, kHalf) - TGPoint(0, kHalf);
}

// The shape and its letters both get their centre from here, so they stay together. At 8 from the
// wall, a sensor with a half height of 4.5 keeps 3.5 clear.
SymbolParts SensorParts(TGPoint where, bool onWall, bool flipped, TGObjectList list)
{
    constexpr double kWallToCentre = 8;
    return {OffTheWall(where, onWall, flipped, kWallToCentre), list};
}

} // namespace

// Switch

void aSwitchRec::AppendSwitchLine(TGPoint where, bool onWall, bool flipped, TGObjectList list) const
{
    SymbolParts(SwitchTop(where, onWall, flipped), list).Line({0, 0}, {0, DefaultSize()});
}

// The S is an open curve without a fill. It extends to both sides of the switch's line, which
// therefore runs through the letter.
void aSwitchRec::AppendSwitchBez(TGPoint where, bool onWall, bool flipped, TGObjectList list) const
{
    // clang-format off
    constexpr TGPoint kLetterS[] = {{2.376, 3.024},
        {2.16, 2.52},    {0.576, 2.016},   {-0.864, 2.736},
        {-1.944, 3.24},  {-3.528, 4.824},  {-2.664, 6.12},
        {-2.016, 7.128}, {0.576, 5.184},   {2.304, 5.616},
        {4.32, 6.12},    {3.456, 9},       {1.08, 10.008},
        {-1.656, 10.8},  {-2.736, 10.008}, {-2.808, 9}};
    // clang-format on
    SymbolParts(SwitchTop(where, onWall, flipped), list)
        .Curve(kLetterS, SymbolParts::none, SymbolParts::toolPen);
}

void aSwitchRec::AppendSwitchText(TGPoint where, bool onWall, bool flipped, TGObjectList list) const
{
    constexpr double kClearOfWall = 6, kDimBottom = 14.5, kWaysBottom = 16, kGap = 2;
    // A flipped switch ends at the wall, 12.5 below its top, so text at 14.5 and 16 would land
    // beyond the wall. Raised by 6, it comes to 4 and 2.5 above it.
    const TGPoint raised(0, onWall && flipped ? kClearOfWall : 0);
    const SymbolParts parts(SwitchTop(where, onWall, flipped) - raised, list);
    // The digit follows DIM on the same row of columns. If Label returns a width of 20, the digit
    // moves from 5 to 5 + 20 + 2 = 27. A single switch has no digit.
    double column = 5;
    if (Dimmed)
        column += parts.Label(u"DIM"_qs, {column, kDimBottom}) + kGap;
    if (TheType == SwitchKind::threeWay)
        parts.Label(u"3"_qs, {column, kWaysBottom});
    else if (TheType == SwitchKind::fourWay)
        parts.Label(u"4"_qs, {column, kWaysBottom});
}

void aSwitchRec::ScaleTheObjects(TGPoint where, TGObjectList list) const
{
    // The product is 7.5, the same as the diameter of a receptacle's circle, so both symbols are
    // scaled alike.
    ScaleSymbol(0.6 * DefaultSize(), gReceptSetting.TheSize, where, list);
}

// Occupancy sensor

void aOccupSensorRec::AppendRectOrEllipse(TGPoint where, bool onWall, bool flipped, TGObjectList list) const
{
    // The rectangle is given by its centre and half its width and height.
    SensorParts(where, onWall, flipped, list)
        .Box(TheType == SensorKind::rectangle ? TGObjectType::rect : TGObjectType::oval,
             TGRect(TGPoint(), DefaultWidth() / 2, DefaultHeight() / 2), SymbolParts::black);
}

void aOccupSensorRec::AppendOurText(TGPoint where, bool onWall, bool flipped, TGObjectList list) const
{
    constexpr double kSizeInOval = 7; // larger letters would cross its edge
    TGObject text = SymbolLabel(GetTXProFrameworkLocalizedCStr255(u"OS"_qs),
                                TheType == SensorKind::rectangle ? kSymbolLabelSize : kSizeInOval);
    // The letters are white because AppendRectOrEllipse fills the shape with black. Change the two
    // together.
    SetTextObjColor(kWhiteRGB, text);
    text.SetFillPattern(kNonePat());
    SensorParts(where, onWall, flipped, list).Centered(text);
}

// Junction box

void aJunctionBoxRec::AppendJunctionBox(TGPoint where, bool onWall, bool flipped, TGObjectList list) const
{
    constexpr double kTextMargin = 3, kFlatsOfHexagon = 0.8666;
    const double toolSize = CurrentToolTextStyle().FontSize();
    TGObject text = SymbolLabel(BoxStr, toolSize);
    // Converts the space that the text needs between two flat sides into the hexagon's diameter
    // from corner to corner. A text 23 wide needs (23 + 3) / 0.8666, which is about 30.
    const double roundText =
        (std::max(text.Bounds().Width(), text.Bounds().Height()) + kTextMargin) / kFlatsOfHexagon;
    // Without a fixed size, the hexagon grows to fit the text, and the test below then finds
    // nothing to reduce. If PointsOf gives a radius of 10, the diameter is 20, and a text that
    // needs 30 is built again at two thirds of its size.
    const double radius = PointsOf(gReceptSetting.TheSize).value_or(roundText / 2);
    if (roundText > 2 * radius)
        text = SymbolLabel(BoxStr, toolSize * 2 * radius / roundText);
    // The centre needs the final radius: at that distance the hexagon reaches the wall but doesn't
    // cross it.
    const TGPoint centre = OffTheWall(where, onWall, flipped, radius);

    constexpr bool kOnItsCorner = true;
    TGObject box = RegularPolygon(6, true, 2 * radius).GetObj(kOnItsCorner, centre);
    // The box is filled with the pattern and colour of its own outline. This has to come after the
    // text is resized, because resizing replaces the text object and would lose its new colour.
    if (Reversed) {
        box.SetFillPattern(box.PenPattern());
        box.SetFillColor(box.PenColor());
        ReverseText(box.PenColor(), text);
    }
    text.SetFillPattern(kNonePat()); // the corners of a background would extend beyond the hexagon
    SelectAppendObj(box, list);
    SymbolParts(centre, list).Centered(text);
}

// Telephone jack

void aTelephoneJackRec::AppendTeleJackBox(TGPoint where, TGObjectList list) const
{
    // Without a wall, a jack reaches 4.5 above and below `where`, so this box leaves 2.5 clear at
    // the top and bottom.
    SymbolParts(where, list).Box(TGObjectType::rect, {-7, -7, 7, 7}, SymbolParts::white);
}

void aTelephoneJackRec::AppendTeleJack(TGPoint where, bool onWall, TGObjectList list) const
{
    constexpr TGPoint kApex, kLeft{-5, -DefaultSize()}, kMiddle{0, -DefaultSize()}, kRight{5, -DefaultSize()};
    // The triangle stands on its apex, which touches the wall at `where`, with its base 9 above.
    // Without a wall it is moved down by 4.5, which centres its height on `where`.
    const SymbolParts parts(where + TGPoint(0, onWall ? 0 : DefaultSize() / 2), list);
    switch (TheType) {
    case JackKind::black:
        return parts.Triangle(kApex, kLeft, kRight, SymbolParts::black);
    case JackKind::white:
        return parts.Triangle(kApex, kLeft, kRight, SymbolParts::white);
    // Two triangles share the upright edge from the apex to the middle of the base, with the black
    // one on the left.
    case JackKind::halfBlack:
        parts.Triangle(kApex, kMiddle, kRight, SymbolParts::white);
        return parts.Triangle(kApex, kLeft, kMiddle, SymbolParts::black);
    }
}

void aTelephoneJackRec::ScaleTheObjects(TGPoint where, TGObjectList list) const
{
    ScaleSymbol(0.85 * DefaultSize(), gReceptSetting.TheSize, where, list);
}
