/*
 * The variants for one object prepare a single replacement and pass it to the function for lists,
 * which inserts all pieces first and then deletes the wholes.
 */
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"

void ReplaceWithPieces(TGPtr<TGDB> db, const TGObjectSpec& object, std::vector<TGObject> pieces)
{
    if (object.Valid())
        ReplaceWithPieces(db, object.List(), {{(unsigned long)object.Index(), std::move(pieces)}});
}

void ReplaceKeepingSelection(TGPtr<TGDB> db, const TGObjectSpec& object, std::vector<TGObject> pieces)
{
    for (TGObject& piece : pieces)
        piece.SetSelected(object->Selected());
    ReplaceWithPieces(db, object, std::move(pieces));
}

void ReplaceWithPieces(TGPtr<TGDB> db, TGObjectList list, std::vector<Replacement> replacements)
{
    // Comes first because the loop below stores pointers into `replacements`, which mustn't change
    // after that.
    AddOthersOfPairs(db, list, replacements);
    std::vector<TGObject*> wholes, pieces;
    std::vector<unsigned long> places;
    for (Replacement& replacement : replacements) {
        wholes.push_back(&list[replacement.index]);
        for (TGObject& piece : replacement.pieces) {
            piece.SetLocked(wholes.back()->Locked());
            pieces.push_back(&piece);
            places.push_back(replacement.index);
        }
    }
    // An object without pieces is just deleted.
    if (!pieces.empty()) {
        list.InsertCopies(db, places, pieces);
        list.Sequence()->NoteUndoCopies(places);
    }
    // The wholes are reached by pointer, since the insertion has shifted their indexes.
    for (TGObject* whole : wholes) {
        db->InvalObject(whole);
        whole->VirtualDelete(db);
    }
    // Each piece inserted earlier shifts the later ones by one: the places 3, 3 and 7 become the
    // indexes 3, 4 and 9.
    for (std::size_t k = 0; k < places.size(); ++k)
        db->InvalObject(&list[places[k] + k]);
    if (!wholes.empty())
        db->InvalSelectionInfo();
}
