#pragma once

class TGDB;
class TGSimpleStream;

/// The settings of a drawing, behind its tables and layers in its file; the font table lies among them.
void PutSettings(TGDB& db, TGSimpleStream& stream);
/// Reading them takes both, in this order. They throw std::runtime_error where the data is damaged; what was
/// read before that place counts.
void GetSizes(TGDB& db, TGSimpleStream& stream);
void GetSettings(TGDB& db, TGSimpleStream& stream);
