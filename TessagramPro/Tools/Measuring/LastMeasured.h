#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/DB/TGDB.h"

#include <optional>

class TGStrokeworks;

/// Keeps the last result of a measuring tool on screen until the next press. A variable of this type must
/// never be destroyed: when the program ends, resources that its objects need are released first.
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
