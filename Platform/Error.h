#pragma once

#include <QString>

namespace Platform {

/// What went wrong, for logs and alerts. Functions that can fail fill one in. It converts to false if there
/// was no error.
struct Error
{
    QString domain;
    int code = 0;
    QString text;

    explicit operator bool() const { return !text.isEmpty(); }
};

} // namespace Platform
