import { formatMoney, isBrought, posGoodsName, quantityPrefix, sumOf } from '@torvi/contracts';
import { toast, vibrate } from '@torvi/ui';
import type { CartLine, Sale } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';

const paymentsToast = 'pdv-pagamentos-perdidos';
const deliveryToast = 'pdv-entrega-perdida';

export interface RemovedLine {
  line: CartLine;
  /** Position in the cart before the removal. */
  index: number;
  /** Sale before the removal. Removing the last line clears the sale's details, and undo restores them from here. */
  snapshot: Partial<Sale>;
}

export function removeLineWithUndo(key: string) {
  const removed = takeLineForUndo(key);
  if (!removed) return;
  toast('Item removido', {
    description: removedLineLabel(removed.line),
    duration: 5_000,
    action: { label: 'Desfazer', onClick: () => restoreRemovedLine(removed) },
  });
}

/**
 * Removes a line without showing the undo toast, for callers that offer undo themselves. Undefined: the cart has no
 * line with this key.
 */
export function takeLineForUndo(key: string): RemovedLine | undefined {
  const cart = useCartStore.getState();
  const index = cart.lines.findIndex((line) => line.key === key);
  const line = cart.lines[index];
  if (!line) return undefined;

  // These values aren't part of `snapshot`, so that undo doesn't reset them.
  const { view, storeView, unknownCodes, ...snapshot } = cart;
  cart.remove(key);
  vibrate(15);
  if (useCartStore.getState().lines.length === 0) warnOfLostDetails(snapshot);
  return { line, index, snapshot };
}

function warnOfLostDetails({ payments, deliveryType }: Pick<Sale, 'payments' | 'deliveryType'>) {
  const duration = 10_000;
  if (payments.length > 0) {
    const paid = formatMoney(sumOf(payments, ({ amountCents }) => amountCents));
    toast.warning(`Os ${paid} já pagos saíram com o último item.`, {
      id: paymentsToast,
      description: 'Se a venda continua, anote-os de novo ao cobrar.',
      duration,
    });
  }
  if (isBrought(deliveryType)) {
    toast.warning('A entrega saiu com o último item.', {
      id: deliveryToast,
      description: 'Se a venda continua, informe-a de novo.',
      duration,
    });
  }
}

export function restoreRemovedLine({ line, index, snapshot }: RemovedLine) {
  useCartStore.getState().restoreLine(line, index, snapshot);
  // If another item was added before the undo, payments and delivery aren't restored, so the warnings about them stay.
  const { payments, deliveryType } = useCartStore.getState();
  if (payments.length > 0) toast.dismiss(paymentsToast);
  if (isBrought(deliveryType)) toast.dismiss(deliveryToast);
}

/** Builds a text such as "2x Legging (Preta · M)". */
export function removedLineLabel(
  line: Pick<CartLine, 'quantity' | 'unit' | 'name' | 'variantName'>,
): string {
  return `${quantityPrefix(line.quantity, line.unit)} ${posGoodsName(line)}`;
}
