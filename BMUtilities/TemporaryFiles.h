#pragma once

#include <QByteArray>
#include <QString>
#include <QUrl>

// Temporary files, in a folder that only this user can enter and the system clears in due course. Main thread
// only.

QUrl TemporaryTGDirectory();
QUrl TemporaryDataDirectory();
QUrl TemporaryImageDirectory();

QUrl TemporaryImageURL(const QString& name);
QUrl TemporaryRTFURL(const QString& name);

/// Microseconds since the system started.
double Timestamp();

/// Copies for diagnosis, in the data folder below the name and the time. A failure is only logged.
void WriteTemporaryImageFile(const QByteArray& data, const QString& name, const QString& fileName);
void WriteTemporaryDataFile(const QByteArray& data, const QString& name, const QString& fileName);
