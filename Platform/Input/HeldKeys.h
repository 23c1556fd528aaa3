#pragma once

#include <QKeyEvent>
#include <QObject>
#include <QPointer>
#include <QWindow>

#include <memory>
#include <vector>

namespace Platform {

/// Keeps the keys that are pressed while it lives from everybody, and lets them come again, in their order,
/// once it is gone. For the moment between a Return and what it begins: whoever types fast is ahead of that.
class HeldKeys : public QObject
{
public:
    HeldKeys();
    ~HeldKeys() override;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    std::vector<std::pair<QPointer<QWindow>, std::unique_ptr<QKeyEvent>>> mKeys;
};

} // namespace Platform
