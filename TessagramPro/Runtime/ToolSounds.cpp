/*
 * Plays the short sounds that accompany the tools' actions. The functions named after a sound pass
 * a fixed name to PlayFWSound, which finds the file, plays it at the common volume and then posts
 * a notification. Muting and volume are shared by all tools and are read anew for each sound.
 */
#include "TessagramPro/Runtime/ToolSounds.h"

#include "Platform/NotificationCenter.h"
#include "Platform/Sound.h"
#include "QuorCommon/TGLog.h"

#include <QCoreApplication>
#include <QFileInfo>

const QString kToolSoundNotification = u"TGToolSoundNotification"_qs;

namespace {

bool gMuteSounds = false;
double gFernVolume = 1;

} // namespace

bool GetMuteSounds()
{
    return gMuteSounds;
}

void SetMuteSounds(bool mute)
{
    gMuteSounds = mute;
}

double GetFernVolume()
{
    return gFernVolume;
}

void SetFernVolume(double volume)
{
    // Stored as given, so the caller must keep to the range.
    gFernVolume = volume;
}

void PlayFWSound(const QString& name)
{
    // Muting also suppresses the notification, whereas a volume of 0 does not.
    if (gMuteSounds)
        return;
    // "/TapSnd.aiff" becomes "TapSnd" and then Sounds/TapSnd.wav beside the application's folder.
    // baseName ends at the first dot, so a sound's name cannot contain one.
    const QString sound = QFileInfo(name).baseName();
    const QFileInfo file(u"%1/../Sounds/%2.wav"_qs.arg(QCoreApplication::applicationDirPath(), sound));
    if (!file.isReadable()) {
        TGLog("Sound did not load: %s", qUtf8Printable(file.filePath()));
        return;
    }
    Platform::PlaySoundFile(file.absoluteFilePath(), gFernVolume);
    Platform::NotificationCenter::Default().Post(kToolSoundNotification, nullptr, {{u"name"_qs, sound}});
}

void PlayClosePolySnd()
{
    PlayFWSound(u"ClosePolySnd"_qs);
}

void PlayDownCountSnd()
{
    PlayFWSound(u"DownCountSnd"_qs);
}

void PlayDropSnd()
{
    PlayFWSound(u"DropSnd"_qs);
}

void PlayExtendSnd()
{
    PlayFWSound(u"ExtendSnd"_qs);
}

void PlayIsOkaySnd()
{
    PlayFWSound(u"IsOkaySnd"_qs);
}

void PlayMiniDownCountSnd()
{
    PlayFWSound(u"MiniDownCountSnd"_qs);
}

void PlayMiniUpCountSnd()
{
    PlayFWSound(u"MiniUpCountSnd"_qs);
}

void PlayMissedPickSnd()
{
    PlayFWSound(u"MissedPickSnd"_qs);
}

void PlayMissedPickSpecialSnd()
{
    PlayFWSound(u"MissedPickSpecialSnd"_qs);
}

void PlayNeedleSnd()
{
    PlayFWSound(u"NeedleSnd"_qs);
}

void PlayPickSound()
{
    // The file is called PickSnd, unlike the function.
    PlayFWSound(u"PickSnd"_qs);
}

void PlayPopSnd()
{
    PlayFWSound(u"PopSnd"_qs);
}

void PlaySipSnd()
{
    PlayFWSound(u"SipSnd"_qs);
}

void PlaySnipSnd()
{
    PlayFWSound(u"SnipSnd"_qs);
}

void PlaySquiggleSnd()
{
    PlayFWSound(u"SquiggleSnd"_qs);
}

// ToolModeRec::Update calls this after changing the mode and before it briefly shows the new
// mode's cursor.
void PlaySwitchSnd()
{
    PlayFWSound(u"SwitchSnd"_qs);
}

void PlayTapSnd()
{
    PlayFWSound(u"TapSnd"_qs);
}

void PlayUpCountSnd()
{
    PlayFWSound(u"UpCountSnd"_qs);
}
