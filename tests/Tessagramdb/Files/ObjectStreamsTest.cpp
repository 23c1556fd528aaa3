/*
 * Checks that objects keep their content when they are written to a stream and read again, and
 * that damaged bytes end in an error. The streams have no header, so the version has to be set by
 * hand, to the same value for writing and for reading. Versions 94 and 69 are both written, and
 * what must hold for both is tested in a loop over them.
 */
#include "Tessagramdb/RecordStreams.h"
#include "Tessagramdb/SampleObjects.h"

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Files/ObjectStreams.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGSymbols.h"

using T = TGObjectType;

namespace {

/// Turns off the log, since every damaged place is logged.
class Silence : public TGLogSink
{
public:
    Silence() { SetLog(this); }
    // Sets no log rather than the one that was there before, so two of these must not be nested.
    ~Silence() { SetLog(nullptr); }
    bool Enabled(TGLogLevel) const override { return false; }
    void Write(TGLogLevel, const QString&) override {}
};

/// Whether reading ends, and reports that the data is damaged.
bool FailsToRead(const QByteArray& bytes)
{
    TGSimpleStream stream(bytes, TGStreamBase::kNoHeader);
    stream.SetStreamVersion(94);
    TGObject object;
    // A damaged object may throw or may only leave the stream bad, and both count as failure.
    // std::bad_alloc is no runtime_error, so an attempt to reserve far too much memory gets out of
    // here and fails the test. Extents makes the object work with what it has read.
    try {
        object.Get(stream);
        object.Extents();
        return !stream.Good();
    } catch (const std::runtime_error&) {
        return true;
    }
}

} // namespace

TEST(ObjectStreams, EveryKindComesBackFromBothVersionsThatAreWritten)
{
    for (const qint64 version : {94, 69})
        for (const TGObject& object : SampleObjects()) {
            const QByteArray bytes = Written(object, version);
            TGObject read;
            Read(read, bytes, version);
            EXPECT_EQ(read.ObjectType(), object.ObjectType());
            // Equal bytes cover the stored attributes without comparing them one by one. A value
            // that writing leaves out would be missing from both sides, so the type and the bounds
            // are compared with the original as well.
            EXPECT_EQ(Written(read, version), bytes) << version << " " << qPrintable(object.ObjectName());
            EXPECT_EQ(read.Bounds(), object.Bounds()) << version << " " << qPrintable(object.ObjectName());
        }
}

TEST(ObjectStreams, ALineAmongOthersLikeItTakesAtMostEightyBytes)
{
    TGObject line(T::line);
    line.SetLine({{1, 2}, {3, 4}});
    TGSimpleStream stream(TGStreamBase::kNoHeader);
    stream.SetStreamVersion(94);
    line.Put(stream);
    // The first line pays for the attributes, so only the growth after this point is measured.
    const qint64 first = stream.StreamSize();
    line.Put(stream); // its attributes are only a reference here
    EXPECT_LE(stream.StreamSize() - first, 80);
}

TEST(ObjectStreams, DamagedObjectsEndInAnError)
{
    const Silence silence;
    for (const TGObject& object : SampleObjects()) {
        object.ImageData().SetEncoded("no picture: its decoder has a log of its own");
        const QByteArray whole = Written(object);
        // Small objects are cut at each byte, large ones at no more than 200 places: 1000 bytes
        // give a step of 6 and 167 places. The cut is always before the end, so something is
        // missing every time.
        for (qsizetype place = 0; place < whole.size(); place += 1 + whole.size() / 200) {
            EXPECT_TRUE(FailsToRead(whole.left(place))) << qPrintable(object.ObjectName()) << " " << place;
            // Numbers of items that are far too large must cost neither memory nor time. Coordinates may have
            // any value.
            QByteArray broken = whole;
            FailsToRead(broken.replace(place, 4, QByteArray(4, '\xFF')));
        }
    }
}

TEST(ObjectStreams, AnAreaLabelKeepsItsFont)
{
    TGLiveArea label(kSquareMetres, 2);
    label.SetShowArea(true);
    label.SetTextFont(Platform::Font(u"LiberationMono"_qs, 9));
    TGObject room(T::rect);
    room.SetLiveArea(TGSharedResource<TGLiveArea>(label));
    for (const qint64 version : {94, 69}) {
        const TGObject read = Streamed(room, version);
        EXPECT_EQ(read.LiveArea()->TextFont().Name(), u"LiberationMono"_qs);
        // Reading may not leave object data behind, whichever version the label came from.
        EXPECT_EQ(read.ObjectData(), nullptr);
    }
}

TEST(ObjectStreams, ADimensionKeepsTheEmptyPlacesOfItsParts)
{
    TGObject group(T::grp);
    TGObject dimension(T::dimLine);
    dimension.SetLine({{0, 0}, {10, 0}});
    // Refers to the group's own list, so what is appended or deleted through it changes the group.
    TGObjectList parts = group.GroupList();
    parts.Append(nullptr, dimension);
    for (int i = 0; i < 4; ++i)
        parts.Append(nullptr, TGObject());
    group.SetSpecialGroupKind(TGGroupType::linearDim);
    ASSERT_TRUE(GroupStructureValid(group));

    EXPECT_EQ(Streamed(group).SpecialGroupKind(), TGGroupType::linearDim);
    // The dimension and four empty objects make a valid group of five parts. With four parts the
    // structure no longer fits its kind, and reading turns it into a plain group.
    parts.Delete(4);
    EXPECT_EQ(Streamed(group).SpecialGroupKind(), TGGroupType::plain);
}

TEST(ObjectStreams, ADimensionKeepsTheSizeOfItsNumber)
{
    // About 7.087 points, a value that rounding to whole or half points on the way would change.
    constexpr double kTwoAndAHalfMillimetres = 2.5 * 72 / 25.4;
    TGObject dimension(T::dimLine);
    dimension.SetTextSize(kTwoAndAHalfMillimetres);
    EXPECT_EQ(Streamed(dimension).TextSize(), kTwoAndAHalfMillimetres);
}

TEST(ObjectStreams, InstancesThatAreSavedTogetherShareOneDefinition)
{
    std::vector<TGObject> samples = SampleObjects();
    const auto symbol = std::ranges::find(samples, T::user, &TGObject::ObjectType);
    // The copy is a second instance of the same symbol, and after reading both must again refer to
    // one definition.
    const TGObjectList list(nullptr, std::vector{*symbol, symbol->Copy()});
    TGSimpleStream out(TGStreamBase::kNoHeader);
    out.SetStreamVersion(94);
    PutList(list, out);

    TGSimpleStream in(out.StreamData(), TGStreamBase::kNoHeader);
    in.SetStreamVersion(94);
    const TGObjectList read;
    GetList(read, in);
    ASSERT_EQ(read.size(), 2u);
    EXPECT_EQ(read[0].SymbolData(), read[1].SymbolData());
    EXPECT_EQ(read[1].SymbolName(), "Door");
    EXPECT_EQ(read[1].SymList().size(), 2u);
}

TEST(ObjectStreams, WhatCannotBeDecodedIsKept)
{
    TGObject bitmap(T::bits);
    TGImageDataRef image;
    image.SetEncoded("no picture at all");
    bitmap.SetImageData(image);
    const TGObject read = Streamed(bitmap);
    EXPECT_TRUE(read.Image().isNull());
    EXPECT_EQ(read.ImageData().Encoded(), "no picture at all");
}

TEST(ObjectStreams, BrokenBytesLeaveAnObjectAsItWas)
{
    TGObject line(T::line);
    line.SetLine({{1, 2}, {3, 4}});
    const QByteArray bytes = line.Flatten();
    TGObject object(T::rect);
    // The bytes cut by three begin as a proper line, so not even the type may be taken over until
    // everything has been read.
    for (const QByteArray& broken : {QByteArray(), QByteArray("rubbish"), bytes.chopped(3)}) {
        object.Unflatten(broken);
        EXPECT_EQ(object.ObjectType(), T::rect);
    }
    object.Unflatten(bytes);
    EXPECT_EQ(object.Line(), line.Line());
}
