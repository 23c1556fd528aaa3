// Nothing in the program calls this.

#pragma once

#include <QUuid>

/// A new identifier whose bytes sort after those of every one made in an earlier millisecond.
QUuid UUIDv7();
