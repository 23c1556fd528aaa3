#pragma once

class TGDB;
class TGSimpleStream;

/// The settings of a drawing, behind its tables and layers in its file; the font table lies among them.
void PutSettings(TGDB& db, TGSimpleStream& stream);
/// Throws std::runtime_error where the data is damaged; what was read before that place counts.
void GetSettings(TGDB& db, TGSimpleStream& stream);
