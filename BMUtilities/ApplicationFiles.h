#pragma once

#include <QString>
#include <QUrl>

QUrl ApplicationURL();
/// The folder that the program lies in.
QUrl ApplicationParentURL();
QUrl ApplicationResourcesURL();

/// Starts a program that lies beside this one; a failure is logged.
void LaunchApplication(const QString& name);

/// Where the user's file of that name lies, or will lie. Empty when there is no place for the user's files.
QUrl FindPrefsFile(const QString& name);
/// The same for a folder, made on request.
QUrl FindSecondaryPreferencesFolderURL(const QString& name, bool create);

// For sorted lists of files: below 0 when the left one comes first. Files of equal size count as greater.
int URLCompareSize(const QUrl& left, const QUrl& right);
int URLCompareDate(const QUrl& left, const QUrl& right);
int URLCompareName(const QUrl& left, const QUrl& right);
