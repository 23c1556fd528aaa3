#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"

class TGDB;
class TGObjectSpec;
class TGStretchHandlerBase;

// These change a placed balloon by its handles. Each makes one undo step, or none.

/// For the Selection Tool, which handles the events itself.
TGStretchHandlerBase* StretchBallHandler();

// For procedural tools. These functions run event loops of their own.

/// Drags the handle, counted from 1, until the button is released.
void StretchBall(TGPtr<TGDB> db, short handle, const TGPoint& start, const TGObjectSpec& place);
/// Lets the user drag the handles. Alt-click on the leader adds a point, Alt-click on a handle removes it. A
/// click beside the handles, Return or Escape ends it. Returns true if something has changed.
bool ReshapeBall(TGPtr<TGDB> db, const TGObjectSpec& place);

/// Draws a balloon while it is changed.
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
