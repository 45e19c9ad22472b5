import { hasInvoiceKeyLength, invoiceKeyFault, type Purchase } from '@torvi/contracts';
import type { PurchaseDraft } from '../shared/purchaseDraft.ts';

export interface EditorState {
  /** Purchase as last saved. Undefined: not saved yet. */
  purchase: Pick<Purchase, 'can' | 'receivedPercent'> | undefined;
  draft: Pick<PurchaseDraft, 'supplierId' | 'invoiceKey' | 'lines'>;
  totalCents: number;
  isEditable: boolean;
  isDirty: boolean;
  installmentsFit: boolean;
}

export type EditorAction = 'save' | 'saveAndConfirm' | 'confirm' | 'receive';

export interface OfferedAction {
  does: EditorAction;
  label: string;
  isPossible: boolean;
}

interface OfferedActions {
  primary?: OfferedAction | undefined;
  secondary?: OfferedAction | undefined;
  /**
   * Message that explains why the purchase can't be saved. Undefined: the purchase can be saved, or there is nothing to
   * save.
   */
  obstacle?: string | undefined;
  /** True: changes must be saved before the purchase can be confirmed or received. */
  mustSaveFirst: boolean;
}

export const hasKeyFault = (key: string) => key !== '' && !hasInvoiceKeyLength(key);

/** Returns the buttons for the present state of the form: the next step and, in some states, a second action. */
export function offeredActions(state: EditorState): OfferedActions {
  const { purchase, isDirty, isEditable } = state;
  const awaitsSaving = isEditable && (!purchase || isDirty);
  const obstacle = awaitsSaving ? obstacleTo(state) : undefined;
  const { confirm = false, receive = false } = purchase?.can ?? {};
  return {
    primary: awaitsSaving ? savingOf(state, !obstacle) : nextStepOf(state),
    secondary: secondaryOf(state, !obstacle),
    obstacle,
    mustSaveFirst: awaitsSaving && (confirm || receive),
  };
}

function obstacleTo({ draft, totalCents, installmentsFit }: EditorState): string | undefined {
  if (!installmentsFit) return 'Ajuste as parcelas para fechar com o total.';
  if (hasKeyFault(draft.invoiceKey)) return invoiceKeyFault;
  if (draft.lines.some(({ quantity }) => !(quantity > 0)))
    return 'Toda linha precisa de quantidade.';
  return totalCents < 0 ? 'O desconto passa do valor da compra.' : undefined;
}

function savingOf({ purchase, draft }: EditorState, isSound: boolean): OfferedAction {
  const says = purchase || draft.lines.length > 0 || draft.supplierId;
  return {
    does: 'save',
    label: purchase ? 'Salvar alterações' : 'Salvar rascunho',
    isPossible: isSound && Boolean(says),
  };
}

function nextStepOf({ purchase, installmentsFit }: EditorState): OfferedAction | undefined {
  if (purchase?.can.confirm) {
    return { does: 'confirm', label: 'Confirmar pedido', isPossible: installmentsFit };
  }
  if (!purchase?.can.receive) return undefined;
  const label = purchase.receivedPercent > 0 ? 'Receber o restante' : 'Receber mercadoria';
  return { does: 'receive', label, isPossible: true };
}

function secondaryOf(
  { purchase, draft, isDirty }: EditorState,
  isSound: boolean,
): OfferedAction | undefined {
  if (!purchase) {
    if (draft.lines.length === 0) return undefined;
    return { does: 'saveAndConfirm', label: 'Salvar e confirmar pedido', isPossible: isSound };
  }
  if (!purchase.can.confirm || !purchase.can.receive || isDirty) return undefined;
  return { does: 'receive', label: 'Já chegou: receber agora', isPossible: true };
}
