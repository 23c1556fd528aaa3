.data
.globl _Z10ResetUndos12TGObjectSpec
_Z10ResetUndos12TGObjectSpec: .quad 0,0,0,0
.globl _ZN15TGSelectionInfoC1E5TGPtrI4TGDBE
_ZN15TGSelectionInfoC1E5TGPtrI4TGDBE: .quad 0,0,0,0
.globl _ZN4TGDB10LayerIDMapEv
_ZN4TGDB10LayerIDMapEv: .quad 0,0,0,0
.globl _ZN4TGDB13SetSelectUndoEv
_ZN4TGDB13SetSelectUndoEv: .quad 0,0,0,0
.globl _ZN4TGDB16GetSelectionInfoEv
_ZN4TGDB16GetSelectionInfoEv: .quad 0,0,0,0
.globl _ZN4TGDB20SetCurrentLayerIndexEm
_ZN4TGDB20SetCurrentLayerIndexEm: .quad 0,0,0,0
.globl _ZN4TGDB27UpdateSelectionPresentationEv
_ZN4TGDB27UpdateSelectionPresentationEv: .quad 0,0,0,0
.globl _ZN4TGDB6SheetsEv
_ZN4TGDB6SheetsEv: .quad 0,0,0,0
.globl _ZN4TGDB7SetUndoEv
_ZN4TGDB7SetUndoEv: .quad 0,0,0,0
.globl _ZN4TGDB7UndoRecEv
_ZN4TGDB7UndoRecEv: .quad 0,0,0,0
.globl _ZN4TGDB8NewLayerEv
_ZN4TGDB8NewLayerEv: .quad 0,0,0,0
.globl _ZN4TGDB9AddSymbolE15TGSymbolDataRef
_ZN4TGDB9AddSymbolE15TGSymbolDataRef: .quad 0,0,0,0
.globl _ZN8TGObject3GetER12TGStreamBase
_ZN8TGObject3GetER12TGStreamBase: .quad 0,0,0,0
.globl _ZN8TGObject9UnflattenERK10QByteArray
_ZN8TGObject9UnflattenERK10QByteArray: .quad 0,0,0,0
.globl _ZNK4TGDB11CurrentListEv
_ZNK4TGDB11CurrentListEv: .quad 0,0,0,0
.globl _ZNK4TGDB12CurrentLayerEv
_ZNK4TGDB12CurrentLayerEv: .quad 0,0,0,0
.globl _ZNK4TGDB13CountSelectedEv
_ZNK4TGDB13CountSelectedEv: .quad 0,0,0,0
.globl _ZNK4TGDB13ObjectExtentsEPFb5TGPtrIS_ERKSt10shared_ptrI7TGLayerEmEM8TGObjectKFbvE
_ZNK4TGDB13ObjectExtentsEPFb5TGPtrIS_ERKSt10shared_ptrI7TGLayerEmEM8TGObjectKFbvE: .quad 0,0,0,0
.globl _ZNK4TGDB14FindLayerIndexERK6TGUUID
_ZNK4TGDB14FindLayerIndexERK6TGUUID: .quad 0,0,0,0
.globl _ZNK4TGDB14SelectedBoundsEv
_ZNK4TGDB14SelectedBoundsEv: .quad 0,0,0,0
.globl _ZNK4TGDB17CurrentLayerIndexEv
_ZNK4TGDB17CurrentLayerIndexEv: .quad 0,0,0,0
.globl _ZNK4TGDB6LayersEv
_ZNK4TGDB6LayersEv: .quad 0,0,0,0
.globl _ZNK4TGDB8GetLayerEm
_ZNK4TGDB8GetLayerEm: .quad 0,0,0,0
.globl _ZNK4TGDB9FindLayerERK7QString
_ZNK4TGDB9FindLayerERK7QString: .quad 0,0,0,0
.globl _ZNK8TGObject3PutER12TGStreamBase
_ZNK8TGObject3PutER12TGStreamBase: .quad 0,0,0,0
.globl _ZNK8TGObject7FlattenEv
_ZNK8TGObject7FlattenEv: .quad 0,0,0,0
