#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"

class TGDB;
class TGObjectSpec;
class TGStretchHandlerBase;

// Changing a placed balloon by its handles. Each of these is one undo step, or none.

/// For the selection tool, which has the events itself.
TGStretchHandlerBase* StretchBallHandler();

// For procedural tools: these run loops of their own.

/// Drags the handle, counted from 1, until the button is released.
void StretchBall(TGPtr<TGDB> db, short handle, const TGPoint& start, const TGObjectSpec& place);
/// Handles are dragged; with Option a click on the leader adds a point and one on a handle takes it away. A
/// click beside the handles, Enter or Escape ends it. True when something has changed.
bool ReshapeBall(TGPtr<TGDB> db, const TGObjectSpec& place);

/// Shows a balloon while it is changed.
class UpdateReshapeBall : public CustomDrawFO
{
public:
    UpdateReshapeBall(TGPtr<TGDB> db, TGObject* balloon) : mDB(db), mBalloon(balloon) {}

    void BufferedCustomDraw(TGStrokeworks* env) override;
    void BufferedCustomHandles(TGStrokeworks* env) override;

private:
    TGPtr<TGDB> mDB;
    TGObject* mBalloon;
};
