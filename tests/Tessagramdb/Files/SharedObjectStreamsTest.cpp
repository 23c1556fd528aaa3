/*
 * Writes shared objects to a stream and checks that pointers to one object point to one object
 * again after reading. A new object is 01, its class code and its data, null is 00, and a
 * repetition is 02 with a number. The reader makes the object from its class code, so the class
 * must be registered first.
 */
#include "Tessagramdb/Files/SharedObjectStreams.h"

#include "Tessagramdb/Files/TGSimpleStream.h"

#include <gtest/gtest.h>

namespace {

struct Note
{
    static constexpr quint32 kClassCode = FourCharCode("Note");
    void Put(TGStreamBase& stream) const { stream.PutUInt8(value); }
    void Get(TGStreamBase& stream) { value = stream.GetUInt8(); }
    quint8 value = 0;
};

} // namespace

TEST(SharedObjects, AreWrittenOnceAndComeBackShared)
{
    UBMRegistrar::RegisterClass<Note>(Note::kClassCode);
    const auto note = std::make_shared<Note>(Note{7});
    TGSimpleStream out(TGStreamBase::kNoHeader);
    for (const auto& each : {note, std::shared_ptr<Note>(), note})
        PutSharedObject(out, each);
    EXPECT_EQ(out.StreamData().toHex(), "014e6f746507000200000000");

    TGSimpleStream in(out.StreamData(), TGStreamBase::kNoHeader);
    std::shared_ptr<Note> read[3];
    for (auto& each : read)
        GetSharedObject(in, each);
    EXPECT_EQ(read[0]->value, 7);
    EXPECT_FALSE(read[1]);
    EXPECT_EQ(read[2], read[0]);

    // A number without an object, an unknown tag and the unregistered class "Nope".
    for (const char* bytes : {"0200000000", "03", "014e6f706507"}) {
        TGSimpleStream damaged(QByteArray::fromHex(bytes), TGStreamBase::kNoHeader);
        EXPECT_THROW(GetSharedObject(damaged, read[0]), std::runtime_error) << bytes;
    }
}
