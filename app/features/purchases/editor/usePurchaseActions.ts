/*
 * Turns the choices a user makes for a purchase into requests, and carries the answers back into
 * the form or on to another page. The five actions pass through `run`, which admits one at a time
 * and catches failures. Changing, confirming or cancelling a saved purchase ends in `takeOver`,
 * which restarts the form from the answer. Creating or deleting one ends in `goTo`, because the
 * address has to change. Cancelling and deleting first ask the user.
 */
import { countLabel, type Purchase } from '@torvi/contracts';
import { toast, useConfirm } from '@torvi/ui';
import { useEffect, useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { takeErrorMessage } from '#core/api/errors.ts';
import { leaveWithoutAsking } from '#core/navigation/appHistory.ts';
import { paths } from '#core/navigation/paths.ts';
import {
  useCancelPurchase,
  useChangePurchase,
  useConfirmPurchase,
  useCreatePurchase,
  useDeletePurchase,
} from '../api/purchaseActions.ts';
import { duplicateInvoiceFromError } from '../shared/duplicateInvoiceFromError.ts';
import { draftToPayload, purchaseToDraft } from '../shared/purchaseDraft.ts';
import type { PurchaseForm } from './usePurchaseDraft.ts';

type Running = 'save' | 'saveAndConfirm' | 'confirm' | 'cancel' | 'delete';

/** Returns the functions that save, confirm, cancel or delete a purchase. Only one of them runs at a time. */
export function usePurchaseActions(
  purchase: Purchase | undefined,
  { get, follow, changes, restart }: PurchaseForm,
) {
  const navigate = useNavigate();
  const ask = useConfirm();
  const create = useCreatePurchase();
  const change = useChangePurchase();
  const confirm = useConfirmPurchase();
  const cancel = useCancelPurchase();
  const remove = useDeletePurchase();

  const [running, setRunning] = useState<Running | null>(null);
  // The ref changes at once, while `running` changes with the next render. Two clicks before that
  // render would both pass a check of the state.
  const isRunning = useRef(false);
  /** False after the user has left the page. A late response must not open another page then. */
  const isHere = useRef(true);
  useEffect(() => {
    // Set again on each mount: in development, Strict Mode runs the cleanup and then the effect
    // once more, which would otherwise leave this false.
    isHere.current = true;
    return () => {
      isHere.current = false;
    };
  }, []);

  async function run(action: Running, work: () => Promise<void>) {
    if (isRunning.current) return;
    isRunning.current = true;
    setRunning(action);
    try {
      await work();
    } catch (failure) {
      // The failure ends here, so the lock below is released after failed work too, and callers
      // never see a rejection from `work`.
      showFailure(failure);
    }
    isRunning.current = false;
    setRunning(null);
  }

  function showFailure(failure: unknown) {
    const other = duplicateInvoiceFromError(failure);
    if (!other) return;
    toast.error(takeErrorMessage(failure), {
      action: {
        label: `Abrir #${other.purchaseNumber}`,
        onClick: () => void navigate(paths.purchase(other.purchaseId)),
      },
    });
  }

  function goTo(address: string) {
    // Replaces the history entry, so that Back doesn't return to the form of a purchase already
    // created or to a deleted draft.
    if (isHere.current) leaveWithoutAsking(() => void navigate(address, { replace: true }));
  }

  const takeOver = (fresh: Purchase) => restart(purchaseToDraft(fresh));

  function changesOn(fresh: Purchase) {
    // Must come before `changes`: it brings the fresh purchase into the form, so the payload is
    // built from values that already include it.
    follow(fresh);
    return changes(draftToPayload);
  }

  const save = () =>
    run('save', async () => {
      if (purchase) {
        takeOver(await change.mutateAsync({ id: purchase.id, prepare: changesOn }));
        toast.success('Alterações salvas');
        return;
      }
      // `get` reads the values when the work starts, not those of an earlier render.
      const { id } = await create.mutateAsync(draftToPayload(get().values));
      toast.success('Rascunho salvo');
      goTo(paths.purchase(id));
    });

  const confirmOrder = () =>
    run('confirm', async () => {
      if (!purchase) return;
      const ordered = await confirm.mutateAsync(purchase.id);
      takeOver(ordered);
      tellConfirmed(ordered);
    });

  const saveAndConfirm = () =>
    run('saveAndConfirm', async () => {
      const { id } = await create.mutateAsync(draftToPayload(get().values));
      // Has its own catch, so that only a failed confirmation still leads to `goTo`. If creating
      // fails, there is no id, and the failure goes to `run`.
      try {
        tellConfirmed(await confirm.mutateAsync(id));
      } catch (failure) {
        // The draft is saved, although confirming it has failed. Its page opens next, where the user can try again.
        showFailure(failure);
      }
      goTo(paths.purchase(id));
    });

  async function cancelPurchase({ id, number }: Purchase) {
    const isSure = await ask({
      title: `Cancelar a compra #${number}?`,
      description:
        'Nada entra no estoque e as contas a pagar em aberto desta compra são canceladas em Finanças.',
      confirmLabel: 'Cancelar compra',
      cancelLabel: 'Voltar',
      tone: 'danger',
    });
    // The question is asked outside `run`, so the lock isn't held while the dialog waits for an
    // answer.
    if (!isSure) return;
    await run('cancel', async () => {
      takeOver(await cancel.mutateAsync(id));
      toast.success('Compra cancelada', {
        description: 'As contas a pagar em aberto foram canceladas.',
      });
    });
  }

  async function deleteDraft({ id, number }: Purchase) {
    const isSure = await ask({
      title: 'Excluir o rascunho?',
      description: 'O rascunho some da lista. Esta ação não pode ser desfeita.',
      confirmLabel: 'Excluir rascunho',
      tone: 'danger',
    });
    if (!isSure) return;
    await run('delete', async () => {
      await remove.mutateAsync(id);
      toast.success(`Rascunho da compra #${number} excluído`);
      goTo(paths.purchases);
    });
  }

  return { running, save, confirmOrder, saveAndConfirm, cancelPurchase, deleteDraft, takeOver };
}

function tellConfirmed({ payables }: Purchase) {
  const booked = countLabel(payables.length, 'conta a pagar lançada', 'contas a pagar lançadas');
  // Without payables, the toast shows its title alone.
  toast.success('Pedido confirmado', {
    description: payables.length > 0 ? `${booked} em Finanças.` : undefined,
  });
}
