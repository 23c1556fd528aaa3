#pragma once

#include <QString>

namespace Platform {

/// What went wrong, for logs and alerts. Functions that can fail fill one in; false means that all went well.
struct Error
{
    QString domain;
    int code = 0;
    QString text;

    explicit operator bool() const { return !text.isEmpty(); }
};

} // namespace Platform
