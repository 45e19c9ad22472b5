/*
 * Shows the store's total balance and a sentence that says what it includes. The amounts come
 * ready from the overview, and only the number of active accounts is worked out here. The caller's
 * switch sits beside them.
 */
import { type AccountOverview, formatInteger } from '@torvi/contracts';
import { cx, Eyebrow } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { Amount } from '../shared/Amount.tsx';

interface TotalBalanceProps {
  overview: AccountOverview;
  /** Switch that shows or hides archived accounts. */
  children: ReactNode;
}

export function TotalBalance({ overview, children }: TotalBalanceProps) {
  const money = useMoney();
  const { accounts, totalBalanceCents, archivedBalanceCents, unassigned } = overview;
  // Counts active accounts only, because the list may also hold archived ones. Three give "Soma
  // das 3 contas ativas", and one gives the singular without a number. Unassigned money and
  // archived balances are mentioned only when they aren't zero.
  const active = accounts.filter(({ isActive }) => isActive).length;
  return (
    <header className="flex flex-wrap items-end justify-between gap-x-6 gap-y-3 border-b border-line p-4 sm:p-5">
      <div className="min-w-0">
        <Eyebrow>Saldo total hoje</Eyebrow>
        <Amount
          cents={totalBalanceCents}
          from={totalBalanceCents}
          className={cx(
            'font-figures text-figure-xl font-semibold',
            totalBalanceCents < 0 && 'text-danger',
          )}
        />
        <p className="text-label text-ink-2">
          Soma {active === 1 ? 'da conta ativa' : `das ${formatInteger(active)} contas ativas`}
          {unassigned.amountCents !== 0 && ' e do dinheiro ainda sem conta'}.
          {archivedBalanceCents !== 0 &&
            ` ${money(archivedBalanceCents)} em contas arquivadas ficam fora.`}
        </p>
      </div>
      <div className="flex items-center gap-2.5 text-label text-ink-2">
        <span aria-hidden="true">Mostrar arquivadas</span>
        {children}
      </div>
    </header>
  );
}
