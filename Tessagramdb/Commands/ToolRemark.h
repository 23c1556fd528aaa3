#pragma once

#include <QString>

/// What the tool at work has to say at this moment. The strip above the sheet shows it in place of the tool's
/// tip, until the entry has another number of points or is over, or another tool is taken. An empty text ends
/// it at once.
void SayInStrip(const QString& remark);
const QString& ToolRemark();

inline const QString kToolRemarkDidChangeNotification = QStringLiteral("TGToolRemarkDidChangeNotification");
