#pragma once

#include "Platform/Error.h"

#include <QString>

namespace Platform {

/// The path of a temporary folder to which only this user has access. Creates it if necessary: in the
/// session's own temporary folder if there is one, otherwise in the shared one, with the user ID in its name.
/// Returns null if that fails.
QString TemporaryFolder(const QString& name, Error* error = nullptr);

} // namespace Platform
