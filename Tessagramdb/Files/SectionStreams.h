#pragma once

#include "BMUtilities/TGStreamBase.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Files/FormatVersion.h"

#include <stdexcept>

// Sections of a drawing file. Each begins with the place of its end, so that a reader gets past what it does
// not know, and past damage.

/// For a part of the data that stands for itself: earlier damage is forgotten while this lives, so that
/// Good() tells about this part alone.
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

/// Throws where the data has ended early or cannot be right.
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

/// Hands the marker to the reader of the content, and goes on behind the section whatever that one did: what
/// it throws is logged, and the stream has failed. Throws where the data does not tell how to go on.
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
        // Only sections of other versions may hold more than is known here.
        if (atEnd ? stream.CurPos() != end : stream.streamVersion == FormatVersion::kCurrent)
            stream.SetFailed();
    }
    if (atEnd)
        return;
    if (end < start)
        throw std::runtime_error("corrupt section");
    stream.SeekPos(end);
}
