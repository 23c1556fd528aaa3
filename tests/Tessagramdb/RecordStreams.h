#pragma once

#include "Tessagramdb/Files/TGSimpleStream.h"

#include <gtest/gtest.h>

/// The bytes of a record at a stream version.
template <typename Record>
QByteArray Written(const Record& record, qint64 version = 94)
{
    TGSimpleStream stream(TGStreamBase::kNoHeader);
    stream.SetStreamVersion(version);
    record.Put(stream);
    return stream.StreamData();
}

/// Reads a record from its bytes, and checks that no bytes are missing or left.
template <typename Record, typename... Arguments>
void Read(Record& record, const QByteArray& bytes, qint64 version, const Arguments&... arguments)
{
    TGSimpleStream stream(bytes, TGStreamBase::kNoHeader);
    stream.SetStreamVersion(version);
    record.Get(stream, arguments...);
    EXPECT_TRUE(stream.Good());
    EXPECT_EQ(stream.BytesLeft(), 0);
}

/// Writes the record to a stream, and reads it into a new one.
template <typename Record, typename... Arguments>
Record Streamed(const Record& record, qint64 version = 94, const Arguments&... arguments)
{
    Record result;
    Read(result, Written(record, version), version, arguments...);
    return result;
}
