// Nothing in the program calls this.

#pragma once

#include <QString>

// What the previous version called commands and tools, and what they are called today.

/// A number that has no single counterpart stays as it is.
qint64 TX9ToTX10MenuCommand(qint64 command);
/// A name that has no counterpart stays as it is.
QString TX9ToTX10ToolName(const QString& name);
