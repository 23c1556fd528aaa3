#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Settings/SettingsRecord.h"

#include <array>

class TGDB;

enum class TurningVehicle : qint32 { car, semiTrailer, tandem, articulatedBus };

/// The vehicles whose turning paths are drawn. Lengths are real-world lengths, in points. "Front" is the
/// overhang.
struct AutoTurnRec : SettingsRecord<AutoTurnRec>
{
    TurningVehicle TheVehicle = TurningVehicle::car;
    short TheToolMode = 0;

    double CarWidth = 5162.4;
    double CarLength = 13622.4;
    double CarWheelBase = 7869.6;
    double CarFront = 2880;
    double CarTurnRadius = 15638.4;

    double TruckCabWidth = 7344;
    double TruckCabFront = 3456;
    double TruckCabWheelBase = 11232;
    double TruckCabTurnRadius = 34560;
    double SemiTrailerWidth = 7344;
    double SemiTrailerLength = 28512;
    double SemiTrailerWheelBase = 21600;

    double TandemCabWidth = 7344;
    double TandemCabFront = 3456;
    double TandemCabWheelBase = 21600;
    double TandemCabTurnRadius = 34560;
    double TandemCabTrailerHitch = 3456;
    double TandemTrailerHitch = 3456;
    double TandemTrailerWheelBase = 17280;
    double TandemTrailerWidth = 7344;
    double TandemTrailerLength = 24192;

    double ArtBusCabWidth = 7344;
    double ArtBusCabFront = 3456;
    double ArtBusCabWheelBase = 21600;
    double ArtBusCabTurnRadius = 34560;
    double ArtBusCabTrailerHitch = 24192;
    double ArtBusTrailerWheelBase = 21600;
    double ArtBusTrailerWidth = 7344;
    double ArtBusTrailerLength = 24192;

    /// Not stored.
    std::array<QString, 7> Texts;

    void Keys(SettingKeys& key);

    // The overall size of the chosen vehicle. An unknown vehicle counts as the car.
    double Width() const;
    double Length() const;
    /// The number of parts that turn separately.
    short Phases() const;
    /// Whether the drawing has too little room to turn the vehicle.
    bool TooBigForWindow(const TGPtr<TGDB>& db) const;
};
extern AutoTurnRec gAutoTurn;
