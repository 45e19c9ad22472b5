import { type InventoryCountItem, joined } from '@torvi/contracts';
import { toast, vibrate } from '@torvi/ui';
import { errorMessage, isConflict, isRefusal } from '#core/api/errors.ts';
import { settleWrite } from '#core/query/unsureWrites.ts';
import { formatSignedQty } from '#core/stock/texts.ts';
import { playScanBeep } from '#features/products/shared/playScanBeep.ts';

/**
 * Tells the user that quantities weren't saved. `writes`: the quantities, as passed to `noteWrite`. `recounted`: line that
 * another user has counted meanwhile. Undefined: the failure has another reason. `added`: number of pieces that the user
 * has added to this line. Undefined: the user has typed its quantity.
 */
export function tellUnsavedQuantities(
  failure: unknown,
  writes: readonly object[],
  recounted?: InventoryCountItem,
  added?: number,
) {
  // The server's message about another user's count names only the stock count, and not the line.
  const name = recounted && joined(' · ', [recounted.productName, recounted.variantName]);
  const change =
    added === undefined ? 'a quantidade de' : `a mudança de ${formatSignedQty(added)} em`;
  // After a conflict, the stock count is closed or the message already says what to do.
  const advice = isConflict(failure) ? '' : ' Confira e digite de novo.';
  const description = name
    ? `Não salvamos ${change} ${name}.`
    : `A quantidade não foi salva.${advice}`;
  const reason = `${name ? 'Outra pessoa também contou.' : errorMessage(failure)} ${description}`;
  const stayOnScreen = writes.map((each) => settleWrite(each, { error: failure, reason }));
  // Further refusals of the same line replace the message.
  const id = recounted && `recounted-${recounted.id}`;
  if (!stayOnScreen.includes(true)) toast.error(errorMessage(failure), { id, description });
}

interface FailedScan {
  /** The scan, as passed to `noteWrite`. */
  write: object;
  code: string;
  /** Whether the scan card already says that nothing matches the text. */
  isShown: boolean;
}

/** Tells the user that a scan wasn't saved, also by sound and vibration. */
export function tellFailedScan(failure: unknown, { write, code, isShown }: FailedScan) {
  playScanBeep(false);
  vibrate(160);
  const reason = `Leitura de ${code}: ${errorMessage(failure)}`;
  const staysOnScreen = settleWrite(write, { error: failure, isShown, reason });
  if (isShown || staysOnScreen) return;
  const description = isRefusal(failure)
    ? undefined
    : `A leitura de ${code} não foi confirmada. Leia de novo.`;
  toast.error(errorMessage(failure), { description });
}
