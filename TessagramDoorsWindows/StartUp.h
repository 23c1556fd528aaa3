#pragma once

#include <memory>

class TGPickboardItem;

/// Reads the settings and gives the palette's items their tools. Once.
void DoorsWindows_Initialize();
/// Saves the settings that are to be remembered. It is called when the program ends.
void DoorsWindows_SaveSettings();

// The palette's items; null where it lacks one.
extern std::shared_ptr<TGPickboardItem> gPeopleToolNum;
extern std::shared_ptr<TGPickboardItem> gDoorToolNum;
extern std::shared_ptr<TGPickboardItem> gWindowToolNum;
