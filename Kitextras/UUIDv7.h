// Nothing in the program calls this.

#pragma once

#include <QUuid>

/// Returns a new identifier. Its bytes sort after those of all identifiers created in an earlier millisecond.
QUuid UUIDv7();
