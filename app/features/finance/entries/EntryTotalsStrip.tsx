/*
 * Lays out income, expenses and balance as a definition list, in two columns on phones and four on
 * desktops. The amounts arrive already computed and are only formatted here. `Total` draws each of
 * the three, and its `leads` flag marks the one that gets its own full-width row on phones.
 */
import { type EntryTotals, formatInteger } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Amount } from '../shared/Amount.tsx';

/** Shows the totals of all entries found, including those not loaded yet. On phones, the balance stands first. */
export function EntryTotalsStrip({ totals }: { totals: EntryTotals }) {
  // The amounts are in cents. The balance turns red only below zero, so 0 keeps the normal colour.
  // The number of entries is hidden on phones, where the count line of the list already states it.
  const { incomeCents, expenseCents, balanceCents, count } = totals;
  return (
    <dl className="grid grid-cols-2 gap-x-4 gap-y-1.5 border-b border-line px-4 py-2.5 lg:grid-cols-4 lg:gap-0 lg:divide-x lg:divide-line lg:p-0">
      <Total label="Entradas" className="text-success">
        <Amount cents={incomeCents} ticker={false} />
      </Total>
      <Total label="Saídas">
        <Amount cents={expenseCents} ticker={false} />
      </Total>
      <Total label="Saldo sem as vendas" leads className={cx(balanceCents < 0 && 'text-danger')}>
        <Amount cents={balanceCents} ticker={false} />
      </Total>
      <div className="px-5 py-3 max-lg:hidden">
        <dt className="text-caption text-ink-2">Lançamentos</dt>
        <dd className="font-figures text-figure-md font-semibold tabular-nums xl:text-figure-lg">
          {formatInteger(count)}
        </dd>
      </div>
    </dl>
  );
}

interface TotalProps {
  label: string;
  /**
   * Moves the item to the first row on phones by grid placement alone. The DOM order stays income,
   * expenses, balance, which is also the order on desktops.
   */
  leads?: boolean;
  className?: string;
  children: ReactNode;
}

function Total({ label, leads = false, className, children }: TotalProps) {
  return (
    <div
      className={cx(
        'min-w-0 lg:px-5 lg:py-3',
        leads &&
          'max-lg:col-span-2 max-lg:row-start-1 max-lg:flex max-lg:items-baseline max-lg:justify-between max-lg:gap-3',
      )}
    >
      <dt className="text-caption text-ink-2">{label}</dt>
      <dd
        className={cx(
          'font-figures font-semibold xl:text-figure-lg',
          leads ? 'text-figure-lg lg:max-xl:text-figure-md' : 'text-figure-md',
          className,
        )}
      >
        {children}
      </dd>
    </div>
  );
}
