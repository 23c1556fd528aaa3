#pragma once

#include "QuorCommon/TGPtr.h"

#include <QByteArray>
#include <QString>

class TGDB;

// What a drawing file holds for other programs, which show and search drawings without understanding them.

/// A PDF page with what is visible; empty when the user does without it.
QByteArray DrawingPreview(TGPtr<TGDB> db);
/// The texts of the drawing, each behind a space.
QString DrawingText(TGPtr<TGDB> db);
