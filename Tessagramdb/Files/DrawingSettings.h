#pragma once

class TGDB;
class TGSimpleStream;

/// Writes the settings of a drawing, which follow its tables and layers in the file. They include the font
/// table.
void PutSettings(TGDB& db, TGSimpleStream& stream);
/// To read the settings, call both functions in this order. They throw std::runtime_error if the data is
/// damaged; what was read before that stays in effect.
void GetSizes(TGDB& db, TGSimpleStream& stream);
void GetSettings(TGDB& db, TGSimpleStream& stream);
