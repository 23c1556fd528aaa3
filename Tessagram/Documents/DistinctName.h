#pragma once

#include <QStringList>

/// The file's name. If another of the listed files has the same name, adds the folders that distinguish them.
QString DistinctName(const QString& path, const QStringList& files);
