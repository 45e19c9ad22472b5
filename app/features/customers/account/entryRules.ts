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

/** Half of a debt, to the cent. */
export const halfOf = (debtCents: number) => roundHalfUp(debtCents / 2);

interface TypedEntry {
  kind: CustomerLedgerEntryType;
  amountCents: number;
  direction: AdjustmentDirection;
}

/** What an entry does to the balance, and what stands in its way. The limit holds for purchases alone. */
export function previewEntry(
  customer: Pick<Customer, 'balanceCents' | 'allowCredit' | 'creditLimitCents'>,
  { kind, amountCents, direction }: TypedEntry,
) {
  const { balanceCents, allowCredit, creditLimitCents } = customer;
  const raisesDebt = kind === 'charge' || (kind === 'adjustment' && direction === 'debit');
  // What the shop owes her does not raise it.
  const availableCents =
    creditLimitCents === null ? null : Math.max(creditLimitCents - debtOf(customer), 0);
  return {
    balanceAfterCents: balanceCents + (raisesDebt ? -amountCents : amountCents),
    availableCents,
    isBlocked: kind === 'charge' && !allowCredit,
    isOverLimit: kind === 'charge' && availableCents !== null && amountCents > availableCents,
  };
}

// Lines of the account --------------------------------------------------------------------------------

const reversal = 'Estorno:';
const exchange = 'Vale-troca';

export function entryTitle(entry: CustomerAccountEntry): string {
  const { type, note, deltaCents } = entry;
  if (type !== 'adjustment') return ledgerEntryName(entry);
  if (note?.startsWith(reversal)) return 'Estorno';
  if (note?.startsWith(exchange)) return exchange;
  return deltaCents < 0 ? 'Ajuste (aumentou a dívida)' : 'Ajuste (diminuiu a dívida)';
}

/** How it was paid and what was noted, without what title and sale say already. */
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

/** What a sale has booked is changed there; what was reversed, and a reversal itself, stay as they are. */
export const isReversible = ({ canceledAt, orderId, note }: CustomerAccountEntry) =>
  !canceledAt && !orderId && !note?.startsWith(reversal);
