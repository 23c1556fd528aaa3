#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <QtGlobal>

#include <functional>

class TGDB;
class TGLineEndType;
class TGLiveArea;

/// Runs one of the DoSet operations: on the selection, with permission and as one undo step, or on the tools.
void ChangeSelectionOrTools(TGPtr<TGDB> db, const std::function<void()>& change);

/// For ends that had no mark before.
TGSharedResource<TGLineEndType> DefaultArrow();
/// For objects that had no label: it shows nothing yet.
TGLiveArea NewLiveArea(const TGDB& db);

// What the items of the attribute menus do, each by its command, which names an entry of a table. They change
// the selected objects in one undo step or, with nothing selected, the tools. An entry that the table does
// not have changes nothing.

void doLineWeightMenu(TGPtr<TGDB> db, qint64 command);
void doArrowMenu(TGPtr<TGDB> db, qint64 command);
void doDashMenu(TGPtr<TGDB> db, qint64 command);

void doPenColorMenu(TGPtr<TGDB> db, qint64 command);
void doFillColorMenu(TGPtr<TGDB> db, qint64 command);
void doHatchColorMenu(TGPtr<TGDB> db, qint64 command);
void doShadowColorMenu(TGPtr<TGDB> db, qint64 command);
void doLiveAreaColorMenu(TGPtr<TGDB> db, qint64 command);

// The first entry of these stands for none; for hatches so does the command 0.

void doPenPatternMenu(TGPtr<TGDB> db, qint64 command);
void doFillPatternMenu(TGPtr<TGDB> db, qint64 command);
void doHatchMenu(TGPtr<TGDB> db, qint64 command);
