#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;
struct SurfaceTextureRec;

/// Shows which processes achieve which roughness, and what surfaces of the chosen grade look like. A click
/// chooses a grade.
void ShowTextureGuide(TGPtr<TGDB> db, SurfaceTextureRec& settings);
