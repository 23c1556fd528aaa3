#pragma once

#include "QuorCommon/TGPtr.h"

class QString;
class TGDB;

/// Draws the floor plan of a small house at 1:50, on a sheet in A3, into an empty drawing: walls, openings,
/// furniture, hatches, dimensions and texts, each on a layer of its own.
void DrawSamplePlan(TGPtr<TGDB> db);

/// The same as a file. False, and logged, when it cannot be written.
bool SaveSamplePlan(const QString& path);
