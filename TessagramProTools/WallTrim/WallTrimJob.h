#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "TessagramProTools/WallTrim/WallJoint.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGDB;
class TGStrokeworks;

/// The lines that cross a fence or are inside it, on all layers that commands reach, and their joint.
class WallTrimJob
{
public:
    /// The fence must be a closed polygon. `radius` is called while the scale of the lines is set.
    WallTrimJob(TGPtr<TGDB> db, const TGObject& fence, const std::function<double()>& radius);

    void Draw(TGStrokeworks* env) const;
    /// Changes the drawing in one undo step. If the lines form no joint, returns false, with only a sound or
    /// a message.
    bool DoTrim();

private:
    TGObject PieceOf(size_t place, const TGLine& way) const;
    TGObject ArcOf(const WallArc& arc) const;
    bool GoesToCurrentLayer(const WallLine& line, size_t place) const;

    TGPtr<TGDB> mDB;
    CaughtObjects mLines;
    WallJoint mJoint;
};
