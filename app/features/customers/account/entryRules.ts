import {
  type AdjustmentDirection,
  type Customer,
  type CustomerAccountEntry,
  type CustomerLedgerEntryType,
  capitalize,
  joined,
  ledgerEntryName,
  paymentMethodLabels,
  roundHalfUp,
} from '@torvi/contracts';

export const debtOf = ({ balanceCents }: Pick<Customer, 'balanceCents'>) =>
  Math.max(-balanceCents, 0);

/** Returns half of a debt. Half a cent is rounded up. */
export const halfOf = (debtCents: number) => roundHalfUp(debtCents / 2);

interface TypedEntry {
  kind: CustomerLedgerEntryType;
  amountCents: number;
  direction: AdjustmentDirection;
}

/**
 * Returns the balance after an entry, and whether the entry is refused. The credit limit applies to purchases only.
 * Stricter than `fiadoRefusal`, which uses the customer's own credit first.
 */
export function previewEntry(
  customer: Pick<Customer, 'balanceCents' | 'allowCredit' | 'creditLimitCents'>,
  { kind, amountCents, direction }: TypedEntry,
) {
  const { balanceCents, allowCredit, creditLimitCents } = customer;
  const raisesDebt = kind === 'charge' || (kind === 'adjustment' && direction === 'debit');
  // Credit that the customer has at the store doesn't raise the limit.
  const availableCents =
    creditLimitCents === null ? null : Math.max(creditLimitCents - debtOf(customer), 0);
  return {
    balanceAfterCents: balanceCents + (raisesDebt ? -amountCents : amountCents),
    availableCents,
    isBlocked: kind === 'charge' && !allowCredit,
    isOverLimit: kind === 'charge' && availableCents !== null && amountCents > availableCents,
  };
}

const reversal = 'Estorno:';
const exchange = 'Vale-troca';

export function entryTitle(entry: CustomerAccountEntry): string {
  const { type, note, deltaCents } = entry;
  if (type !== 'adjustment') return ledgerEntryName(entry);
  if (note?.startsWith(reversal)) return 'Estorno';
  if (note?.startsWith(exchange)) return exchange;
  return deltaCents < 0 ? 'Ajuste (aumentou a dívida)' : 'Ajuste (diminuiu a dívida)';
}

/** Returns payment method and note of an entry. Words of the note that are already in the entry's title are removed. */
export function entryDetail(entry: CustomerAccountEntry): string {
  const note = (entry.note ?? '')
    .replace(/^(Vale-troca\s*[—:]\s*|Vale-troca$|Estorno:\s*)/, '')
    .replaceAll(/\s+—\s+/g, ': ');
  const isSaidBySale =
    entry.type === 'charge' &&
    entry.orderNumber !== null &&
    note.startsWith(ledgerEntryName(entry));
  return joined(' · ', [
    entry.paymentMethod && paymentMethodLabels[entry.paymentMethod],
    isSaidBySale ? '' : capitalize(note),
  ]);
}

/**
 * Tells whether an entry can be reversed. Entries of a sale can't, since they change with the sale. Neither can
 * reversals or entries that were already reversed.
 */
export const isReversible = ({ canceledAt, orderId, note }: CustomerAccountEntry) =>
  !canceledAt && !orderId && !note?.startsWith(reversal);
