#pragma once

#include <QString>

// The tools' short sounds. The functions return before the sound has ended.

bool GetMuteSounds();
void SetMuteSounds(bool mute);
/// From 0 (silent) to 1.
double GetFernVolume();
void SetFernVolume(double volume);

/// Plays a sound of the library by its name, such as "/TapSnd.aiff". Folder and file extension are ignored.
void PlayFWSound(const QString& name);

/// Posted for every sound that is not muted. The value "name" is the name without folder and extension:
/// "TapSnd".
extern const QString kToolSoundNotification;

void PlayClosePolySnd(); ///< a path was closed, objects were joined, a mode changed
void PlayDownCountSnd();
void PlayDropSnd();          ///< a fill was dropped
void PlayExtendSnd();        ///< a line was extended
void PlayIsOkaySnd();        ///< an action was accepted
void PlayMiniDownCountSnd(); ///< the wheel stepped a count down
void PlayMiniUpCountSnd();   ///< the wheel stepped a count up
void PlayMissedPickSnd();    ///< a click found nothing suitable
void PlayMissedPickSpecialSnd();
void PlayNeedleSnd(); ///< attributes were applied
void PlayPickSound();
void PlayPopSnd();      ///< objects were deleted
void PlaySipSnd();      ///< attributes were picked up
void PlaySnipSnd();     ///< an object was cut, trimmed or broken
void PlaySquiggleSnd(); ///< a path was edited
void PlaySwitchSnd();   ///< the tool mode was switched
void PlayTapSnd();      ///< a key toggled an alternative
void PlayUpCountSnd();
