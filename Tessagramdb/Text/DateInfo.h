// Nothing in the program calls this.

#pragma once

class TGObject;
class TGTextStyleRecord;

// The settings of a date stamp, kept with its object.

/// False, with the results untouched, when the object has none that can be read.
bool GetDateInfo(const TGObject& object, TGTextStyleRecord& style, signed char& setting, bool& flag);
void SetDateInfo(const TGTextStyleRecord& style, signed char setting, bool flag, TGObject& object);
