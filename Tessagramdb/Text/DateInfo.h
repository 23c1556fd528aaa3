// Nothing in the program calls this.

#pragma once

class TGObject;
class TGTextStyleRecord;

// The settings of a date stamp, stored with its object.

/// Returns false and leaves the results unchanged if the object has no readable settings.
bool GetDateInfo(const TGObject& object, TGTextStyleRecord& style, signed char& setting, bool& flag);
void SetDateInfo(const TGTextStyleRecord& style, signed char setting, bool flag, TGObject& object);
