#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/DB/TGDB.h"

#include <optional>

class TGStrokeworks;

/// What a measuring tool has read off stays on screen until the next press. A variable of this kind is never
/// destroyed: objects need what goes before them when the program ends.
template <typename Measured>
class LastMeasured
{
public:
    template <typename Tool>
    bool MeasureWith(Tool&& tool, TGPtr<TGDB> db, TGPoint click)
    {
        Forget();
        const bool didSomething = tool.ToolDraw(click);
        mDB = db;
        mMeasured = tool.measured;
        return didSomething;
    }
    void Forget() { mMeasured.reset(); }
    void Draw(TGPtr<TGDB> db, TGStrokeworks* env,
              void (*draw)(TGPtr<TGDB>, TGStrokeworks*, const Measured&)) const
    {
        if (mMeasured && mDB == db)
            draw(db, env, *mMeasured);
    }

private:
    TGPtr<TGDB> mDB;
    std::optional<Measured> mMeasured;
};
