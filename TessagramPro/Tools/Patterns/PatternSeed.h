#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;
struct aLinePatRec;

/// What the settings repeat, about the origin. Where there is none, a small unhappy face.
TGObject GetSeedObj(const TGPtr<TGDB>& db, const aLinePatRec& settings);
/// Whether the settings' clone or symbol is there.
bool HasSeed(const aLinePatRec& settings);
/// The same seed for copies that are to be stored: it brings its symbols and attributes into the drawing.
TGObject SeedToStore(const TGPtr<TGDB>& db, const TGObject& seed);
