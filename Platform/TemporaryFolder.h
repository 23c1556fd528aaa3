#pragma once

#include "Platform/Error.h"

#include <QString>

namespace Platform {

/// The path of a temporary folder that only this user can enter, made when missing: below the session's own
/// temporary folder where there is one, else in the shared one under a name with the user's number. Null when
/// none can be made.
QString TemporaryFolder(const QString& name, Error* error = nullptr);

} // namespace Platform
