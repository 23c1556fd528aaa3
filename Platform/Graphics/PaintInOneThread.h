#pragma once

#include <QThreadPool>

#include <optional>

namespace Platform {

/// The toolkit shares out the rows of a translucent area among threads, however few they are. To wake many of
/// them takes several times as long as to paint a small area. Their number is one for the whole program, so
/// this is for the main thread, while it paints small things.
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
