#pragma once

#include <QByteArray>
#include <QString>
#include <QUrl>

// Temporary files, in a folder that only this user can access, and that the system eventually deletes. Main
// thread only.

QUrl TemporaryTGDirectory();
QUrl TemporaryDataDirectory();
QUrl TemporaryImageDirectory();

QUrl TemporaryImageURL(const QString& name);
QUrl TemporaryRTFURL(const QString& name);

/// Microseconds since the system started.
double Timestamp();

/// These write copies of data for diagnosis to the data folder, in a subfolder with the name and the time.
/// Errors are only logged.
void WriteTemporaryImageFile(const QByteArray& data, const QString& name, const QString& fileName);
void WriteTemporaryDataFile(const QByteArray& data, const QString& name, const QString& fileName);
