/*
 * Writes and reads the layers of a drawing as one marked section: a count, the layers themselves,
 * then a block of empty layer set fields. Writing first collects the layers that pass the filter,
 * because their count precedes them. Reading refills the drawing's own list, passes over what
 * follows the layers, and finally sorts out duplicate identifiers.
 */
#include "Tessagramdb/Files/LayerBlocks.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Files/SectionStreams.h"

#include <set>

using Layers = std::vector<std::shared_ptr<TGLayer>>;

namespace {

constexpr quint32 kLayersMarker = FourCharCode("Laye");
constexpr quint32 kLayerSetsMarker = FourCharCode("LSet");
constexpr qint64 kSmallestLayer = 40;

/// Old versions stored the names of layer sets here. Every file still contains these fields.
void PutLayerSets(TGStreamBase& stream)
{
    // Counts in this section are stored less one: 15 sets are written as 14.
    constexpr int kSets = 15;
    PutSection(stream, kLayerSetsMarker, [&stream] {
        stream.PutSInt32(kSets - 1);
        for (int i = 0; i < kSets; ++i) {
            stream.PutPStr(QString());
            stream.PutSInt16(0);
        }
    });
}

/// If layers have the same identifier, the last one keeps it.
void MakeIDsUnique(const Layers& layers)
{
    std::set<TGUUID> taken;
    // Runs from the back, so the last layer claims its identifier first and an earlier one with
    // the same identifier fails to insert.
    for (auto layer = layers.rbegin(); layer != layers.rend(); ++layer) {
        if (!taken.insert((*layer)->LayerID()).second)
            (*layer)->SetLayerID(TGUUID());
    }
}

} // namespace

void PutLayers(TGPtr<TGDB> db, TGStreamBase& stream, TGLayerFilter layers, TGObjectTest objects)
{
    Layers chosen;
    for (const std::shared_ptr<TGLayer>& layer : *db->Layers()) {
        if (!layers || layers(db, layer, db->CurrentLayerIndex()))
            chosen.push_back(layer);
    }
    PutSection(stream, kLayersMarker, [&] {
        stream.PutSInt32(qint32(chosen.size()) - 1);
        for (const std::shared_ptr<TGLayer>& layer : chosen)
            layer->Put(objects, stream);
        PutLayerSets(stream);
    });
}

void GetLayers(TGPtr<TGDB> db, TGStreamBase& stream)
{
    const std::shared_ptr<Layers> layers = db->Layers();
    layers->clear();
    GetSection(stream, [&](quint32) {
        // Widened before adding, so the largest 32-bit value cannot overflow. A stored -1 gives 0
        // layers.
        const qint64 count = qint64(stream.GetSInt32()) + 1;
        if (!stream.CheckCount(count, kSmallestLayer))
            throw std::runtime_error("corrupt layers");
        for (qint64 i = 0; i < count; ++i) {
            const std::shared_ptr<TGLayer> layer = TGLayer::Create(db);
            try {
                layer->Get(stream);
            } catch (...) {
                // A damaged layer without any objects is dropped. The exception still goes on, so
                // no further layer is read.
                if (!layer->LayerList().empty())
                    layers->push_back(layer);
                throw;
            }
            layers->push_back(layer);
        }
        stream.SkipSection();
    });
    MakeIDsUnique(*layers);
}
