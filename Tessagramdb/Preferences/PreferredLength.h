#pragma once

#include "QuorCommon/TGPtr.h"

class TGDB;

/// A preference that is a length for a tool: PREFERRED_LENGTH(FilletRadius). Until somebody types it, it is
/// as long on the paper of every layer. What was typed is as long in the real world: the preference stays a
/// length on paper, and beside it stands the scale that it counts at.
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

    /// On the paper of the layer at whose scale lengths count: see StLayerOfList.
    double On(TGPtr<TGDB> db) const;
    /// The length is one on that paper too. Another sign alone is a choice of its own, and no typed length.
    void Type(TGPtr<TGDB> db, double length) const;
    /// For a form that hands back all its values: what is as it was has not been typed.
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

/// The same length of the real world on the paper of the layer at whose scale lengths count. The scale is the
/// one at which it was typed; 0 for a length that nobody has typed, which is as long on the current layer.
double LengthTypedAt(double scale, double length, TGPtr<TGDB> db);
