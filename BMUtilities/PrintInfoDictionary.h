#pragma once

#include <QVariantMap>

namespace Platform {
class PrintInfo;
}

/// Converts print settings to a dictionary for files. It only contains values that JSON supports, and has
/// separate entries for the geometry of the paper.
QVariantMap PrintInfoToDictionary(const Platform::PrintInfo& info);

/// Missing and invalid values keep their defaults.
Platform::PrintInfo PrintInfoFromDictionary(const QVariantMap& stored);
