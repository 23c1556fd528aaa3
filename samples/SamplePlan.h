#pragma once

#include "QuorCommon/TGPtr.h"

class QString;
class TGDB;

/// Draws the floor plan of a small house at 1:50, on A3 paper, into an empty drawing: walls, openings,
/// furniture, hatches, dimensions and texts, on separate layers.
void DrawSamplePlan(TGPtr<TGDB> db);

/// Saves the same drawing as a file. Returns false and logs the error if it can't be written.
bool SaveSamplePlan(const QString& path);
