#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// A preference for the length that a tool uses, such as PREFERRED_LENGTH(FilletRadius). Until the user types
/// a length, it is the same on the paper of every layer. A typed length is the same in the real world: it is
/// still stored as a length on paper, together with the scale that it refers to.
class PreferredLength
{
public:
    using Get = double (*)();
    using Set = double (*)(const double&);
    using Reset = void (*)();

    constexpr PreferredLength(Get length, Set setLength, Reset reset, Get scale, Set setScale)
        : mLength(length), mSetLength(setLength), mReset(reset), mScale(scale), mSetScale(setScale)
    {
    }

    /// Returns the length on the paper of the layer whose scale is used for lengths: see StLayerOfList.
    double On(TGPtr<TGDB> db) const;
    /// Stores a length that the user has typed, measured on the same paper. A length that differs only in its
    /// sign is a separate choice, and does not count as typed.
    void Type(TGPtr<TGDB> db, double length) const;
    /// For forms that return all their values: ignores a length that has not changed.
    void TypeIfNew(TGPtr<TGDB> db, double length) const;

private:
    Get mLength;
    Set mSetLength;
    Reset mReset;
    Get mScale;
    Set mSetScale;
};

#define PREFERRED_LENGTH(NAME)                                                                               \
    PreferredLength(&TGUserDefaults::NAME, &TGUserDefaults::Set##NAME, &TGUserDefaults::Reset##NAME,         \
                    &TGUserDefaults::NAME##Scale, &TGUserDefaults::Set##NAME##Scale)

/// Converts a length to the paper of the layer whose scale is used for lengths, so that it stays the same in
/// the real world. `scale` is the one at which it was typed, or 0 if nobody has typed it: then it has this
/// length on the current layer.
double LengthTypedAt(double scale, double length, TGPtr<TGDB> db);
