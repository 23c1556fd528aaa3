#pragma once

#include <QVariantMap>

namespace Platform {
class PrintInfo;
}

/// Print settings as files keep them: what JSON can hold, and the paper as a geometry of its own.
QVariantMap PrintInfoToDictionary(const Platform::PrintInfo& info);

/// What is missing or senseless keeps its default.
Platform::PrintInfo PrintInfoFromDictionary(const QVariantMap& stored);
