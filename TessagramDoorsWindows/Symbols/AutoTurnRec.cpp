/*
 * Holds the dimensions of the vehicles for turning paths and answers questions about the chosen
 * one. Width, length and phases all come from one switch over the vehicle, evaluated at each call,
 * so a changed dimension takes effect at once. The size test builds on the same values.
 */
#include "TessagramDoorsWindows/Symbols/AutoTurnRec.h"

#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/DB/TGDB.h"

AutoTurnRec gAutoTurn;

namespace {

struct Measures
{
    // The returns below fill these fields by position, so their order matters.
    double width;
    double length;
    short phases;
};

Measures MeasuresOf(const AutoTurnRec& set)
{
    switch (set.TheVehicle) {
    case TurningVehicle::semiTrailer:
        // The width is that of the wider unit, while the length adds up parts that lie behind one
        // another.
        return {std::max(set.TruckCabWidth, set.SemiTrailerWidth),
                set.TruckCabFront + set.TruckCabWheelBase + set.SemiTrailerLength, 2};
    case TurningVehicle::tandem:
        return {std::max(set.TandemCabWidth, set.TandemTrailerWidth),
                set.TandemCabFront + set.TandemCabWheelBase + set.TandemCabTrailerHitch +
                    set.TandemTrailerHitch + set.TandemTrailerLength,
                3};
    case TurningVehicle::articulatedBus:
        return {std::max(set.ArtBusCabWidth, set.ArtBusTrailerWidth),
                set.ArtBusCabTrailerHitch + set.ArtBusTrailerLength, 2};
    // Any value without its own case is measured as a car.
    default:
        return {set.CarWidth, set.CarLength, 1};
    }
}

} // namespace

void AutoTurnRec::Keys(SettingKeys& key)
{
    // The limit assumes that the articulated bus is the last vehicle in the enumeration. One added
    // after it would be out of range.
    key("TheVehicle", TheVehicle, 0, int(TurningVehicle::articulatedBus));
    key("TheToolMode", TheToolMode, 0);

    key.AboveZero("CarWidth", CarWidth);
    key.AboveZero("CarLength", CarLength);
    key.AboveZero("CarWheelBase", CarWheelBase);
    // Zero is allowed for the front and hitch distances, unlike the widths, lengths, wheel bases
    // and radii, which must be above zero.
    key("CarFront", CarFront, 0);
    key.AboveZero("CarTurnRadius", CarTurnRadius);

    key.AboveZero("TruckCabWidth", TruckCabWidth);
    key("TruckCabFront", TruckCabFront, 0);
    key.AboveZero("TruckCabWheelBase", TruckCabWheelBase);
    key.AboveZero("TruckCabTurnRadius", TruckCabTurnRadius);
    key.AboveZero("SemiTrailerWidth", SemiTrailerWidth);
    key.AboveZero("SemiTrailerLength", SemiTrailerLength);
    key.AboveZero("SemiTrailerWheelBase", SemiTrailerWheelBase);

    key.AboveZero("TandemCabWidth", TandemCabWidth);
    key("TandemCabFront", TandemCabFront, 0);
    key.AboveZero("TandemCabWheelBase", TandemCabWheelBase);
    key.AboveZero("TandemCabTurnRadius", TandemCabTurnRadius);
    key("TandemCabTrailerHitch", TandemCabTrailerHitch, 0);
    key("TandemTrailerHitch", TandemTrailerHitch, 0);
    key.AboveZero("TandemTrailerWheelBase", TandemTrailerWheelBase);
    key.AboveZero("TandemTrailerWidth", TandemTrailerWidth);
    key.AboveZero("TandemTrailerLength", TandemTrailerLength);

    key.AboveZero("ArtBusCabWidth", ArtBusCabWidth);
    key("ArtBusCabFront", ArtBusCabFront, 0);
    key.AboveZero("ArtBusCabWheelBase", ArtBusCabWheelBase);
    key.AboveZero("ArtBusCabTurnRadius", ArtBusCabTurnRadius);
    key("ArtBusCabTrailerHitch", ArtBusCabTrailerHitch, 0);
    key.AboveZero("ArtBusTrailerWheelBase", ArtBusTrailerWheelBase);
    key.AboveZero("ArtBusTrailerWidth", ArtBusTrailerWidth);
    key.AboveZero("ArtBusTrailerLength", ArtBusTrailerLength);
}

double AutoTurnRec::Width() const
{
    return MeasuresOf(*this).width;
}

double AutoTurnRec::Length() const
{
    return MeasuresOf(*this).length;
}

short AutoTurnRec::Phases() const
{
    return MeasuresOf(*this).phases;
}

bool AutoTurnRec::TooBigForWindow(const TGPtr<TGDB>& db) const
{
    constexpr double kLengthsToTurnIn = 3;
    const TGPoint room = db->DrawingSize();
    // Both sides are compared in the drawing's units, and the shorter side of the drawing decides.
    // A vehicle that is 20 long and 8 wide after scaling needs 60, so a drawing of 100 by 50 is
    // too small, while one of 100 by 60 just suffices.
    return ScaleToLocal(db, kLengthsToTurnIn * std::max(Length(), Width())) > std::min(room.h, room.v);
}
