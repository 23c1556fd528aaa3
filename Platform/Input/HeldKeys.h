#pragma once

#include <QPointer>

class QObject;

namespace Platform {

/// Keeps the keys that are pressed while it lives from everybody, and lets them come again, in their order,
/// once it is gone. For the moment between a Return and what it begins: whoever types fast is ahead of that.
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
