// Nothing in the program calls this.

#pragma once

#include <QString>

// Converts the command numbers and tool names of the previous version to the current ones.

/// Returns the number unchanged if it has no unique counterpart.
qint64 TX9ToTX10MenuCommand(qint64 command);
/// Returns the name unchanged if it has no counterpart.
QString TX9ToTX10ToolName(const QString& name);
