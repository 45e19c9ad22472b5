/*
 * Shows one supplier in a sheet, with the actions that its state allows. The id drives everything:
 * it loads the record, which then fills the title, the body and the footer. The footer also needs
 * the permission to manage purchases. A deleted supplier can only be restored, any other can be
 * deleted, edited or used for a new purchase. Deleting asks first, then closes the sheet and
 * offers to undo it in a toast.
 */
import { joined, type Supplier } from '@torvi/contracts';
import { Button, lateSheet, remountOnOpen, Sheet, Skeleton, toast, useConfirm } from '@torvi/ui';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { ReadRecord } from '#core/page/ReadRecord.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import ArrowCounterClockwise from '~icons/ph/arrow-counter-clockwise';
import PencilSimple from '~icons/ph/pencil-simple';
import ShoppingCart from '~icons/ph/shopping-cart-simple';
import Trash from '~icons/ph/trash';
import { useDeleteSupplier, useRestoreSupplier, useSupplier } from '../api/suppliers.ts';
import { SupplierDetails } from './SupplierDetails.tsx';

/**
 * The dynamic import lets the bundler keep the form out of the code that is loaded with this
 * sheet. The loader picks the named export, because import() resolves to the whole module.
 */
const SupplierFormSheet = lateSheet(
  async () => (await import('../form/SupplierFormSheet.tsx')).SupplierFormSheet,
);

interface SupplierDetailsSheetProps {
  open: boolean;
  id: string;
  onClose: () => void;
  /** Shows another supplier instead of this one. */
  onOpenOther: (id: string) => void;
}

/**
 * The last argument gives remountOnOpen the supplier's id as the identity of what is shown, since
 * onOpenOther can ask for another supplier.
 */
export const SupplierDetailsSheet = remountOnOpen(
  ({ open, id, onClose, onOpenOther }: SupplierDetailsSheetProps) => {
    const read = useSupplier(id);
    // Undefined until the record has loaded. Until then the title is a general word, and there is
    // neither a description nor a footer.
    const supplier = read.data;
    const mayManage = usePermission('purchases.manage');
    return (
      <Sheet
        open={open}
        onOpenChange={onClose}
        size="lg"
        title={<span className="wrap-anywhere">{supplier?.name ?? 'Fornecedor'}</span>}
        description={supplier && joined(' · ', [supplier.legalName, supplier.documentFormatted])}
        footer={
          mayManage &&
          supplier &&
          (supplier.deletedAt ? (
            <RestoreButton supplier={supplier} />
          ) : (
            <Actions supplier={supplier} onClose={onClose} onOpenOther={onOpenOther} />
          ))
        }
      >
        <ReadRecord
          flush
          read={read}
          title="Não foi possível abrir o fornecedor"
          skeleton={
            <div role="status" aria-label="Carregando fornecedor" className="grid gap-4">
              <Skeleton className="h-11 w-2/3" />
              <Skeleton className="h-32" />
              <Skeleton className="h-24" />
            </div>
          }
        >
          {(known) => <SupplierDetails supplier={known} />}
        </ReadRecord>
      </Sheet>
    );
  },
  ({ id }) => id,
);

function RestoreButton({ supplier }: { supplier: Supplier }) {
  // The name comes from the supplier that the server returns, not from the prop.
  const restore = useRestoreSupplier(({ name }) => `"${name}" restaurado`);
  return (
    <Button
      block
      size="lg"
      leftIcon={<ArrowCounterClockwise />}
      loading={restore.isPending}
      onClick={() => restore.mutate(supplier)}
    >
      Restaurar fornecedor
    </Button>
  );
}

interface ActionsProps extends Pick<SupplierDetailsSheetProps, 'onClose' | 'onOpenOther'> {
  supplier: Supplier;
}

function Actions({ supplier, onClose, onOpenOther }: ActionsProps) {
  const { id, name } = supplier;
  const navigate = useNavigate();
  const [isEditing, setEditing] = useState(false);
  const confirm = useConfirm();
  const remove = useDeleteSupplier();
  // Undo is clicked after onClose, when this component may be gone. The message still appears
  // because the hook holds its own onSuccess: TanStack Query skips callbacks given to mutate after
  // an unmount.
  const undo = useRestoreSupplier(() => 'Fornecedor restaurado');

  async function askToDelete() {
    const isConfirmed = await confirm({
      title: `Excluir "${name}"?`,
      description:
        'As compras, as contas e os produtos continuam ligados a ele. Dá para restaurar depois.',
      confirmLabel: 'Excluir fornecedor',
      tone: 'danger',
    });
    if (!isConfirmed) return;
    // This onSuccess belongs to the call, so it runs only while the component is mounted. A late
    // answer therefore can't call onClose for a user who has already left.
    remove.mutate(supplier, {
      onSuccess() {
        onClose();
        toast.success(`"${name}" excluído`, {
          duration: 8_000,
          action: { label: 'Desfazer', onClick: () => undo.mutate(supplier) },
        });
      },
    });
  }

  // The supplier travels in the router's state, under the same prefill key that useNewPurchase
  // uses for its lines.
  const buy = () =>
    navigate(paths.newPurchase, { state: { prefill: { supplierId: id, supplierName: name } } });

  return (
    <div className="flex gap-2 *:grow max-md:*:px-3 max-sm:[&_svg]:hidden md:w-full md:justify-end md:*:grow-0">
      <Button
        variant="danger-ghost"
        size="lg"
        leftIcon={<Trash />}
        loading={remove.isPending}
        onClick={askToDelete}
      >
        Excluir
      </Button>
      <Button
        variant="outline"
        size="lg"
        leftIcon={<PencilSimple />}
        onClick={() => setEditing(true)}
      >
        Editar
      </Button>
      <Button size="lg" leftIcon={<ShoppingCart />} onClick={buy}>
        Nova compra
      </Button>
      <SupplierFormSheet
        open={isEditing}
        onOpenChange={setEditing}
        supplier={supplier}
        onOpenExisting={(existing) => {
          // Without this, isEditing would stay true for as long as this component stays mounted,
          // and the form would remain open while the other supplier is shown.
          setEditing(false);
          onOpenOther(existing);
        }}
      />
    </div>
  );
}
