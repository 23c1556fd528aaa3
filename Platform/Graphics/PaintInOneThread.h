#pragma once

#include <QThreadPool>

#include <optional>

namespace Platform {

/// Limits Qt's thread pool to one thread while this object exists. Qt splits even a small translucent area
/// among threads, and waking them takes several times as long as painting it. The limit is global, so use
/// this only in the main thread, while it paints small areas.
class PaintInOneThread
{
public:
    explicit PaintInOneThread(bool isWanted = true)
    {
        if (!isWanted)
            return;
        mBefore = QThreadPool::globalInstance()->maxThreadCount();
        QThreadPool::globalInstance()->setMaxThreadCount(1);
    }
    ~PaintInOneThread()
    {
        if (mBefore)
            QThreadPool::globalInstance()->setMaxThreadCount(*mBefore);
    }
    PaintInOneThread(const PaintInOneThread&) = delete;
    PaintInOneThread& operator=(const PaintInOneThread&) = delete;

private:
    std::optional<int> mBefore;
};

} // namespace Platform
