/*
 * Gives the plug-in's two tools their identifiers, which must differ from each other.
 */
#pragma once

#include "Tessagramdb/Commands/TGToolID.h"

inline constexpr TGToolID kProceduralLineID{TGUUID::Literal("0b6e5c1a-94d2-4f37-8c10-5a7e2d9b3f61")};
inline constexpr TGToolID kProceduralDotID{TGUUID::Literal("0b6e5c1a-94d2-4f37-8c10-5a7e2d9b3f62")};
