#pragma once

#include <QString>

/// What the tool at work has to say at this moment. The strip above the sheet shows it in place of the tool's
/// tip, until the entry has another number of points or is over, or another tool is taken. An empty text ends
/// it at once.
void SayInStrip(const QString& remark);
/// What came of a press, or why nothing did. It outlasts the entry, until the next press, or until the user
/// chooses another tool.
void SayUntilNextPress(const QString& remark);
QString RemarkOfLastPress();
const QString& ToolRemark();
/// The entry has gone on, or is over: the remark of the step ends, and the strip shows the one that is due.
void ToolStepDidChange();

// Two ways to go back to the arrow that a newcomer takes by accident, so the strip says what happened.

void PutToolDownByQuickClick();
void PutToolDownByShiftClick();

/// An entry has another number of points, or there is none any more.
inline const QString kToolStepDidChangeNotification = QStringLiteral("TGToolStepDidChangeNotification");
inline const QString kToolRemarkDidChangeNotification = QStringLiteral("TGToolRemarkDidChangeNotification");
