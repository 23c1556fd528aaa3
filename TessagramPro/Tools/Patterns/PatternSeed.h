#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;
struct aLinePatRec;

/// Returns the object that the settings repeat, at the origin. If there is none, returns a small sad face.
TGObject GetSeedObj(const TGPtr<TGDB>& db, const aLinePatRec& settings);
/// Whether the clone or symbol in the settings exists.
bool HasSeed(const aLinePatRec& settings);
/// Returns the same seed for copies that will be stored. Adds its symbols and attributes to the drawing.
TGObject SeedToStore(const TGPtr<TGDB>& db, const TGObject& seed);
