#pragma once

#include "QuorCommon/TGPtr.h"

class QClipboard;
class TGDB;

/// Puts the source's selection into the clipboard drawing and, in several forms, on the system's clipboard.
/// False when that failed.
bool Copy(QClipboard* pasteboard, TGPtr<TGDB> source, TGPtr<TGDB> clipboard);
/// Takes what the system's clipboard holds into the clipboard drawing, and its objects from there into the
/// destination. False when there was nothing.
bool Paste(QClipboard* pasteboard, TGPtr<TGDB> clipboard, TGPtr<TGDB> destination);
