/*
 * Shows four figures for the chosen period, each with a small hint beneath. Amounts and hints both
 * come from the totals, which are undefined until loaded, so every figure has to cope with a
 * missing value. Amounts then show a skeleton or a dash, and hints stay blank.
 */
import { percentText } from '@torvi/contracts';
import { Skeleton } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import type { ChargeTotals } from '../api/charges.ts';

interface ChargeFiguresProps {
  totals: ChargeTotals | undefined;
  hasFailed: boolean;
}

/** Shows the totals of the online charges: received, pending, fees and net amount. */
export function ChargeFigures({ totals, hasFailed }: ChargeFiguresProps) {
  const money = useMoney();
  // Compares with undefined so that a real 0 is shown as money. Totals that are present are shown
  // even when hasFailed is set. The dash replaces the skeleton after a failure, as nothing is
  // loading any more.
  const amount = (cents: number | undefined) => {
    if (cents !== undefined) return money(cents);
    return hasFailed ? '–' : <Skeleton className="my-1 h-5 w-24 max-w-full" />;
  };
  // The empty object lets the destructuring work before the totals arrive.
  const { paid, pending } = totals?.byStatus ?? {};
  return (
    <section aria-label="Indicadores do período" data-theme="dark" className="text-ink">
      <dl className="grid grid-cols-2 gap-x-4 gap-y-3 bg-dark max-lg:rounded-b-3xl max-lg:px-4 max-lg:pt-2 max-lg:pb-5 lg:grid-cols-4 lg:gap-0 lg:divide-x lg:divide-dark-line lg:rounded-3xl">
        <Figure
          label="Recebido"
          hint={paid && (paid.count === 1 ? '1 paga no período' : `${paid.count} pagas no período`)}
        >
          <span className="text-accent">{amount(totals?.paidCents)}</span>
        </Figure>
        <Figure
          label="Pendente"
          hint={pending && (pending.count > 0 ? `${pending.count} aguardando` : 'Nada aguardando')}
        >
          {amount(totals?.pendingCents)}
        </Figure>
        <Figure label="Taxas" hint={totals && feeHint(totals)}>
          {amount(totals?.feeCents)}
        </Figure>
        <Figure label="Líquido" hint={totals && 'Fica na conta do provedor'}>
          {amount(totals?.netCents)}
        </Figure>
      </dl>
    </section>
  );
}

/**
 * Gives the fees as a share of the amount received. With feeCents 300 and paidCents 10000,
 * percentText gets 3. When nothing has been received, a fixed text avoids a division by zero.
 */
function feeHint({ feeCents, paidCents }: Pick<ChargeTotals, 'feeCents' | 'paidCents'>) {
  return paidCents > 0
    ? `${percentText((feeCents / paidCents) * 100)} do recebido`
    : 'Quando o provedor informa';
}

interface FigureProps {
  label: string;
  /**
   * May be undefined, but must be passed. The line keeps a minimum height, so the layout does not
   * jump when the hint arrives.
   */
  hint: string | undefined;
  children: ReactNode;
}

function Figure({ label, hint, children }: FigureProps) {
  return (
    <div className="min-w-0 lg:px-5 lg:py-4">
      <dt className="text-label text-ink-2">{label}</dt>
      <dd>
        <span className="cut block font-figures text-figure-lg font-semibold tabular-nums sm:text-figure-stat">
          {children}
        </span>
        <span className="block min-h-4.5 text-caption text-ink-2">{hint}</span>
      </dd>
    </div>
  );
}
