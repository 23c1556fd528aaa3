#pragma once

#include <QString>
#include <QUrl>

QUrl ApplicationURL();
/// The folder that contains the program.
QUrl ApplicationParentURL();
QUrl ApplicationResourcesURL();

/// Starts another program in the folder of this one. Errors are logged.
void LaunchApplication(const QString& name);

/// The location of a file with user data, whether it exists or not. Empty if there is no folder for user
/// data.
QUrl FindPrefsFile(const QString& name);
/// The location of a folder with user data. `create` creates it if necessary.
QUrl FindSecondaryPreferencesFolderURL(const QString& name, bool create);

// For sorting files. The result is negative if the left one comes first. URLCompareSize returns 1 for equal
// sizes.
int URLCompareSize(const QUrl& left, const QUrl& right);
int URLCompareDate(const QUrl& left, const QUrl& right);
int URLCompareName(const QUrl& left, const QUrl& right);
