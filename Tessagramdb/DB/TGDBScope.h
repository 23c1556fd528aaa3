#pragma once

#include "QuorCommon/TGPtr.h"
#include "Strokeworks/ScopeGuards.h"

class TGDB;
class TGStrokeworks;

// Each sets something for a block and puts it back however the block ends.

/// Whether changed rectangles are posted at once (true) or gathered.
class StDeferInvalState
{
public:
    StDeferInvalState(TGPtr<TGDB> db, bool atOnce);
    ~StDeferInvalState();
    StDeferInvalState(const StDeferInvalState&) = delete;

private:
    TGPtr<TGDB> mDB;
    bool mSaved;
};

class StDBInvalEnabledState
{
public:
    StDBInvalEnabledState(TGPtr<TGDB> db, bool enabled);
    ~StDBInvalEnabledState();
    StDBInvalEnabledState(const StDBInvalEnabledState&) = delete;

private:
    TGPtr<TGDB> mDB;
    bool mSaved;
};

/// The zoom, for drawing somewhere else than in the window.
class StTGDBZoom
{
public:
    StTGDBZoom(TGPtr<TGDB> db, double zoom);
    ~StTGDBZoom();
    StTGDBZoom(const StTGDBZoom&) = delete;

private:
    TGPtr<TGDB> mDB;
    double mSaved;
};

/// Things are drawn as on paper: without layers that are not printed, and with points only where they are
/// wanted.
class StPrinting
{
public:
    explicit StPrinting(bool withPoints);
    ~StPrinting();
    StPrinting(const StPrinting&) = delete;

private:
    bool mWasPrinting;
    bool mPrintedPoints;
};

/// The drawing that collects the definitions of copied symbols.
class StAddSymbolsToList
{
public:
    explicit StAddSymbolsToList(TGPtr<TGDB> db);
    ~StAddSymbolsToList();
    StAddSymbolsToList(const StAddSymbolsToList&) = delete;

private:
    TGPtr<TGDB> mSaved;
};

/// A drawing surface as handles want it.
class StPaintHandleState
{
public:
    explicit StPaintHandleState(TGStrokeworks* env);

private:
    StGraphicsState mState;
};
