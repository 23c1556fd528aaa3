#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <QtGlobal>

#include <functional>

class TGDB;
class TGLineEndType;
class TGLiveArea;

/// Runs one of the DoSet operations. With a selection, asks for permission if necessary, and makes one undo
/// step. Otherwise, changes the tools.
void ChangeSelectionOrTools(TGPtr<TGDB> db, const std::function<void()>& change);

/// The arrow for lines that had none.
TGSharedResource<TGLineEndType> DefaultArrow();
/// The label for objects that had none. It shows no value yet.
TGLiveArea NewLiveArea(const TGDB& db);

// These carry out the items of the attribute menus. `command` identifies an entry in a table. They change the
// selected objects in one undo step or, without a selection, the tools. They do nothing if the table has no
// such entry.

void doLineWeightMenu(TGPtr<TGDB> db, qint64 command);
void doArrowMenu(TGPtr<TGDB> db, qint64 command);
void doDashMenu(TGPtr<TGDB> db, qint64 command);

void doPenColorMenu(TGPtr<TGDB> db, qint64 command);
void doFillColorMenu(TGPtr<TGDB> db, qint64 command);
void doHatchColorMenu(TGPtr<TGDB> db, qint64 command);
void doShadowColorMenu(TGPtr<TGDB> db, qint64 command);
void doLiveAreaColorMenu(TGPtr<TGDB> db, qint64 command);

// The first entry of these tables stands for "none". For hatches, the command 0 does too.

void doPenPatternMenu(TGPtr<TGDB> db, qint64 command);
void doFillPatternMenu(TGPtr<TGDB> db, qint64 command);
void doHatchMenu(TGPtr<TGDB> db, qint64 command);
