#include "Platform/Sound.h"

#include <QFile>
#include <QGuiApplication>
#include <QPointer>
#include <QThreadPool>

#include <canberra.h>

#include <cmath>
#include <optional>

namespace Platform {

namespace {

/// Connects to the sound service on a thread of its own, since connecting and starting a sound both block.
class Player : public QObject
{
public:
    explicit Player(QObject* parent) : QObject(parent) { mThread.setMaxThreadCount(1); }

    ~Player() override
    {
        mThread.clear();
        mThread.waitForDone();
        if (mContext)
            ca_context_destroy(mContext);
    }

    void Play(const QByteArray& path, const QByteArray& decibels)
    {
        mThread.clear(); // drops pending sounds: a late sound only confuses
        mThread.start([=, this] {
            if (IsOpen())
                ca_context_play(mContext, 0, CA_PROP_MEDIA_FILENAME, path.constData(),
                                CA_PROP_CANBERRA_VOLUME, decibels.constData(), nullptr);
        });
    }

private:
    bool IsOpen()
    {
        if (!mOpen) {
            // Only the sound service. The drivers that access devices directly print errors if there is none.
            mOpen = ca_context_create(&mContext) == CA_SUCCESS &&
                    ca_context_set_driver(mContext, "pulse") == CA_SUCCESS &&
                    ca_context_open(mContext) == CA_SUCCESS;
        }
        return *mOpen;
    }

    QThreadPool mThread;
    ca_context* mContext = nullptr;
    std::optional<bool> mOpen;
};

} // namespace

void PlaySoundFile(const QString& path, double volume)
{
    if (!(volume > 0) || !qGuiApp || QGuiApplication::platformName() == u"offscreen")
        return;
    static QPointer<Player> player;
    if (!player)
        player = new Player(qGuiApp);
    player->Play(QFile::encodeName(path), QByteArray::number(20 * std::log10(volume)));
}

} // namespace Platform
