#pragma once

#include <QPointer>

class QObject;

namespace Platform {

/// Holds back all keys pressed while this object exists, and delivers them in order after its destruction.
/// Use it between a Return and the opening of what it starts, since fast typists don't wait for that.
class HeldKeys
{
public:
    HeldKeys();
    ~HeldKeys();
    HeldKeys(const HeldKeys&) = delete;
    HeldKeys& operator=(const HeldKeys&) = delete;

private:
    QPointer<QObject> mQueue;
};

} // namespace Platform
