#include "TessagramPro/Operations/ReplaceObjects.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

bool ReplaceObjects(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects,
                    const std::function<std::vector<TGObject>(const TGObject&)>& pieces)
{
    struct Change
    {
        TGObjectSpec object;
        std::vector<TGObject> pieces;
    };
    std::vector<Change> changes;
    for (const TGObjectSpec& object : objects) {
        std::vector<TGObject> made = pieces(*object);
        if (!made.empty())
            changes.push_back({object, std::move(made)});
    }
    if (changes.empty())
        return false;

    db->SetUndo();
    db->UnselectAll();
    for (auto change = changes.begin(); change != changes.end();) {
        const TGObjectList list = change->object.List();
        std::vector<Replacement> replacements;
        for (; change != changes.end() && change->object.List() == list; ++change) {
            for (TGObject& piece : change->pieces)
                piece.Select();
            replacements.push_back({(unsigned long)change->object.Index(), std::move(change->pieces)});
        }
        ReplaceWithPieces(db, list, std::move(replacements));
    }
    return true;
}
