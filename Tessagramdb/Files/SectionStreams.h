#pragma once

#include "BMUtilities/TGStreamBase.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Files/FormatVersion.h"

#include <stdexcept>

// Sections of a drawing file. Each one starts with the position of its end, so that a reader can skip unknown
// content and damage.

/// For an independent part of the data. Ignores earlier damage while this object exists, so that Good()
/// refers only to this part.
class StFreshReading
{
public:
    explicit StFreshReading(TGStreamBase& stream) : mStream(stream), mFailedBefore(!stream.Good())
    {
        if (mFailedBefore)
            stream.IStreamBase(stream.UsesHeader() ? TGStreamBase::kHeaderDone : TGStreamBase::kNoHeader,
                               stream.FileType(), stream.streamVersion, stream.fileVersion);
    }
    ~StFreshReading()
    {
        if (mFailedBefore)
            mStream.SetFailed();
    }
    StFreshReading(const StFreshReading&) = delete;
    StFreshReading& operator=(const StFreshReading&) = delete;

private:
    TGStreamBase& mStream;
    const bool mFailedBefore;
};

/// Throws std::runtime_error if the data has ended early or is invalid.
inline void CheckReading(const TGStreamBase& stream)
{
    if (!stream.Good())
        throw std::runtime_error("The data is damaged.");
}

template <typename PutContent>
void PutSection(TGStreamBase& stream, quint32 marker, PutContent putContent)
{
    const TGStreamBase::Position start = stream.WriteNullOffset();
    stream.PutMarker(marker);
    putContent();
    stream.PutMarker(marker);
    stream.PutMarker(FourCharCode("end_"));
    stream.UpdateOffset(start);
}

/// Calls getContent with the marker, and then continues after the section in any case. Exceptions of
/// getContent are logged, and mark the stream as failed. Throws std::runtime_error if the end of the section
/// is unknown.
template <typename GetContent>
void GetSection(TGStreamBase& stream, GetContent getContent)
{
    const TGStreamBase::Position end = stream.ReadOffset();
    const TGStreamBase::Position start = stream.CurPos();
    bool atEnd = false;
    {
        const StFreshReading fresh(stream);
        try {
            const quint32 marker = stream.GetMarker();
            getContent(marker);
            atEnd = stream.GetMarker() == marker && stream.GetMarker() == FourCharCode("end_");
        } catch (const std::exception& problem) {
            TGLogError("ex: %s", problem.what());
            stream.SetFailed();
        }
        // Only sections of other versions may contain more than this reader knows.
        if (atEnd ? stream.CurPos() != end : stream.streamVersion == FormatVersion::kCurrent)
            stream.SetFailed();
    }
    if (atEnd)
        return;
    if (end < start)
        throw std::runtime_error("corrupt section");
    stream.SeekPos(end);
}
