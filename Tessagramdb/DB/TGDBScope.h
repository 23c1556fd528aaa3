#pragma once

#include "QuorCommon/TGPtr.h"
#include "Strokeworks/ScopeGuards.h"

class TGDB;
class TGStrokeworks;

// Each of these classes changes a setting, and restores it at the end of the block.

/// Whether changed rectangles are posted at once (true) or collected.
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

/// The zoom, for drawing outside the window.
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

/// Draws objects as on paper: without layers that are not printed, and with points only if requested.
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

/// The drawing to which the definitions of copied symbols are added.
class StAddSymbolsToList
{
public:
    explicit StAddSymbolsToList(TGPtr<TGDB> db);
    ~StAddSymbolsToList();
    StAddSymbolsToList(const StAddSymbolsToList&) = delete;

private:
    TGPtr<TGDB> mSaved;
};

/// Sets up a drawing surface for painting handles.
class StPaintHandleState
{
public:
    explicit StPaintHandleState(TGStrokeworks* env);

private:
    StGraphicsState mState;
};
