import {
  formatMoney,
  isBrought,
  posGoodsName,
  quantityPrefix,
  sumOf,
  withNonBreakingSpaces,
} from '@torvi/contracts';
import { toast, vibrate } from '@torvi/ui';
import type { CartLine, Sale } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';

const lossToast = 'pdv-perdido';

export interface RemovedLine {
  line: CartLine;
  /** Position in the cart before the removal. */
  index: number;
  /** Sale before the removal. Removing the last line clears the sale's details, and undo restores them from here. */
  snapshot: Partial<Sale>;
}

export const removeLineWithUndo = (key: string) => void takeLineForUndo(key, { offersUndo: true });

/**
 * Removes a line. With `offersUndo`, a toast lets the user undo this. Without it, a toast appears only if payments or a
 * delivery are lost. Undefined: the cart has no line with this key.
 */
export function takeLineForUndo(key: string, { offersUndo = false } = {}): RemovedLine | undefined {
  const cart = useCartStore.getState();
  const index = cart.lines.findIndex((line) => line.key === key);
  const line = cart.lines[index];
  if (!line) return undefined;

  // These values aren't part of `snapshot`, so that undo doesn't reset them.
  const { view, storeView, unknownCodes, ...snapshot } = cart;
  cart.remove(key);
  vibrate(15);
  const removed = { line, index, snapshot };
  const action = { label: 'Desfazer', onClick: () => restoreRemovedLine(removed) };
  const loss = cart.lines.length === 1 && lossText(cart);
  const undo = offersUndo ? { action } : {};
  if (loss) toast.warning(loss, { id: lossToast, duration: 10_000, ...undo });
  else if (offersUndo) {
    toast('Item removido', { description: removedLineLabel(line), duration: 5_000, action });
  }
  return removed;
}

/** Describes what the sale loses with its last line. Empty: neither payments nor a delivery. */
function lossText({ payments, deliveryType }: Sale): string {
  const delivery = isBrought(deliveryType);
  if (payments.length === 0) return delivery ? 'A entrega foi removida com o último item.' : '';
  const paid = withNonBreakingSpaces(
    formatMoney(sumOf(payments, ({ amountCents }) => amountCents)),
  );
  return `A venda ficou sem os ${paid} já pagos${delivery ? ' e sem a entrega' : ''}.`;
}

export function restoreRemovedLine({ line, index, snapshot }: RemovedLine) {
  useCartStore.getState().restoreLine(line, index, snapshot);
  // If another item was added before the undo, payments and delivery aren't restored, so the warning stays.
  if (useCartStore.getState().lines.length === 1) toast.dismiss(lossToast);
}

/** Builds a text such as "2x Legging (Preta · M)". */
export function removedLineLabel(
  line: Pick<CartLine, 'quantity' | 'unit' | 'name' | 'variantName'>,
): string {
  return `${quantityPrefix(line.quantity, line.unit)} ${posGoodsName(line)}`;
}
