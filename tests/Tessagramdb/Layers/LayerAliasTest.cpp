/*
 * Checks how a layer alias is written at different stream versions, how it finds its layer again
 * when it is read, and what counts when two are compared or assigned. The tests share one example
 * and send it through a stream and back.
 */
#include "Tessagramdb/Layers/TGLayerAlias.h"

#include "Tessagramdb/RecordStreams.h"

namespace {

TGLayerAlias Example()
{
    TGLayerAlias alias;
    alias.SetColor(Platform::Colors::Red);
    alias.SetHasColor(true);
    alias.SetAlpha(0.5);
    alias.SetGray(true);
    alias.SetPrintable(false);
    alias.SetLocked(true);
    return alias;
}

} // namespace

TEST(LayerAlias, HasTheFormOfItsVersion)
{
    const struct
    {
        qint64 version;
        qsizetype size;
    } rows[] = {{30, 15}, {40, 42}, {41, 43}, {60, 43}, {69, 33}, {70, 37}, {71, 45}, {94, 61}};
    // The size does not simply grow with the version: 43 bytes at 60 become 33 at 69 and 61 at 94.
    for (const auto& row : rows)
        EXPECT_EQ(Written(Example(), row.version).size(), row.size) << row.version;
}

TEST(LayerAlias, FindsLayersOfOldDrawingsByNumber)
{
    TGLayerAlias alias = Example();
    TGUUID number = TGUUID::Zero();
    number.SetLegacyID(12);
    alias.SetLayerID(number);
    const TGUUID layer;
    const QVariantMap layers{{number.UUIDString(), layer.UUIDString()}};

    TGLayerAlias expected = alias;
    expected.SetLayerID(layer);
    for (const int version : {41, 60, 69, 70})
        EXPECT_TRUE(Streamed(alias, version, layers).Matches(expected)) << version;
    // A number that the map lacks gives the zero identifier, while version 94 keeps the identifier
    // as written and leaves the map aside.
    EXPECT_EQ(Streamed(alias, 69, QVariantMap()).LayerID(), TGUUID::Zero());
    EXPECT_TRUE(Streamed(alias, 94, layers).Matches(alias));
}

TEST(LayerAlias, KeepsItsIdentifierWhenItIsAssigned)
{
    const TGLayerAlias source = Example();
    TGLayerAlias target;
    const TGUUID id = target.UUID();
    target = source;
    EXPECT_EQ(target.UUID(), id);
    EXPECT_TRUE(target.Matches(source));
    EXPECT_EQ(Streamed(source, 94, QVariantMap()).UUID(), source.UUID());
    // Version 69 does not carry the alias's own identifier, so the one read gets another.
    EXPECT_NE(Streamed(source, 69, QVariantMap()).UUID(), source.UUID());
}

TEST(LayerAlias, AColourCountsWhileItIsOn)
{
    TGLayerAlias a = Example(), b = a;
    b.SetColor(Platform::Colors::Blue);
    EXPECT_FALSE(a.Matches(b));
    a.SetHasColor(false);
    b.SetHasColor(false);
    EXPECT_TRUE(a.Matches(b));
}
