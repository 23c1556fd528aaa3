#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "TessagramProTools/WallTrim/WallJoint.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGDB;
class TGStrokeworks;

/// The lines in and across a fence, on all layers that commands reach, and the joint that they make.
class WallTrimJob
{
public:
    /// The fence is a closed polygon. The radius is asked for at the scale of the lines.
    WallTrimJob(TGPtr<TGDB> db, const TGObject& fence, const std::function<double()>& radius);

    void Draw(TGStrokeworks* env) const;
    /// In one undo step. Where the lines form no joint it only sounds, and gives false.
    bool DoTrim();

private:
    TGObject PieceOf(size_t place, const TGLine& way) const;
    TGObject ArcOf(const WallArc& arc) const;
    bool GoesToCurrentLayer(const WallLine& line, size_t place) const;

    TGPtr<TGDB> mDB;
    CaughtObjects mLines;
    WallJoint mJoint;
};
