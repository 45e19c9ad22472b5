/*
 * Renders the cash answer for one month as a headline difference, two comparable bars and a
 * breakdown. `CashCard` takes ready-made totals in cents and derives just the bar scale, the
 * colours and the list of nonzero lines. It hands each total with its share of the scale to
 * `FlowBar`, which looks up its icon, colours and delay in `flows`. `Notes` then adds remarks on
 * bills paid outside their month and on card money still due, or nothing if there is none.
 */
import type { CashAnswer } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import ArrowDownLeft from '~icons/ph/arrow-down-left-bold';
import ArrowUpRight from '~icons/ph/arrow-up-right-bold';
import Wallet from '~icons/ph/wallet';
import { Amount } from '../shared/Amount.tsx';
import { GrowBar } from '../shared/GrowBar.tsx';
import { AmountLines, AnswerCard } from './AnswerCard.tsx';
import { Strong } from './SalesCard.tsx';

interface CashCardProps {
  cash: CashAnswer;
  /**
   * Lets `Notes` announce card money still to come; a past month never shows that line.
   */
  isCurrentMonth: boolean;
}

/** Shows the money that came into the accounts in a month, the money that left them, and the difference. */
export function CashCard({ cash, isCurrentMonth }: CashCardProps) {
  const money = useMoney();
  // `netCents` is displayed as it arrives and isn't recomputed from the other two. Zero counts as
  // a good outcome: it gets the success colour and "Ficou nas contas".
  const { inCents, outCents, netCents } = cash;
  // Both bars are measured against the larger total, so that one fills its track. With 99 in and
  // 100 out, the ratios are 0.99 and 1. The 1 keeps a month without any movement from dividing by
  // zero.
  const scale = Math.max(inCents, outCents, 1);
  // The minus is text put before the formatted amount, so money that left is expected here as a
  // positive number. Labels also serve as React keys further down and must stay distinct.
  const lines = [
    { label: 'Vendas', cents: cash.salesInCents, sign: '' },
    { label: 'Fiado recebido', cents: cash.fiadoInCents, sign: '' },
    { label: 'Outras entradas', cents: cash.otherInCents, sign: '' },
    { label: 'Contas pagas', cents: cash.expensesOutCents, sign: '− ' },
    { label: 'Taxas de cartão', cents: cash.cardFeesOutCents, sign: '− ' },
  ].filter(({ cents }) => cents !== 0);
  return (
    <AnswerCard
      eyebrow="Caixa"
      icon={<Wallet />}
      title={cash.title}
      explanation={cash.explanation}
      answer={
        <>
          <Amount
            plus
            cents={netCents}
            className={cx(
              'mt-0.5 font-figures text-figure-xl font-semibold',
              netCents < 0 ? 'text-danger' : 'text-success',
            )}
          />
          <p className="text-caption text-ink-3">
            {netCents >= 0 ? 'Ficou nas contas' : 'Saiu mais do que entrou'}
          </p>
        </>
      }
    >
      <div className="mt-3.5 mb-2 grid content-start gap-3">
        <FlowBar tone="in" label="Entrou" cents={inCents} ratio={inCents / scale} />
        <FlowBar tone="out" label="Saiu" cents={outCents} ratio={outCents / scale} />
      </div>
      <div>
        <AmountLines
          lines={lines.map(({ label, cents, sign }) => ({
            key: label,
            label,
            amount: `${sign}${money(cents)}`,
          }))}
        />
        <Notes cash={cash} isCurrentMonth={isCurrentMonth} />
      </div>
    </AnswerCard>
  );
}

/**
 * Keyed by the `tone` of `FlowBar`, whose type is derived from these keys. The larger delay makes
 * the outgoing bar start after the incoming one.
 */
const flows = {
  in: { Icon: ArrowDownLeft, icon: 'text-success', bar: 'bg-success', delay: 0.15 },
  out: { Icon: ArrowUpRight, icon: 'text-danger', bar: 'bg-ink-3', delay: 0.28 },
};

interface FlowBarProps {
  tone: keyof typeof flows;
  label: string;
  cents: number;
  /** Length of this bar relative to the longer one, from 0 to 1. */
  ratio: number;
}

/**
 * The outer element sets the length and `GrowBar` is drawn inside it. The ratio is clamped again
 * here, so a negative total gives an empty bar and not an invalid width.
 */
function FlowBar({ tone, label, cents, ratio }: FlowBarProps) {
  const { Icon, icon, bar, delay } = flows[tone];
  return (
    <div>
      <p className="mb-1.25 flex items-center justify-between gap-3 text-label">
        <span className="flex items-center gap-1.5 text-ink-2">
          <Icon aria-hidden="true" className={cx('size-3.5', icon)} />
          {label}
        </span>
        <Amount cents={cents} ticker={false} className="font-figures text-title font-semibold" />
      </p>
      <div className="h-2 overflow-clip rounded-full bg-surface-3">
        <div className="h-full" style={{ width: `${Math.min(1, Math.max(0, ratio)) * 100}%` }}>
          <GrowBar className={cx('rounded-full', bar)} delay={delay} />
        </div>
      </div>
    </div>
  );
}

/**
 * `useMoney` has to run before the early return, because React needs the same hooks on each
 * render.
 */
function Notes({ cash, isCurrentMonth }: CashCardProps) {
  const money = useMoney();
  const { lateBills, earlyBills, scheduledRestOfMonthCents } = cash;
  // Both conditions are needed: the amount may still be filled in for a past month, where "até o
  // fim do mês" would make no sense.
  const isMoreToCome = isCurrentMonth && scheduledRestOfMonthCents !== 0;
  // Avoids an empty list, whose top margin would still take up space.
  if (lateBills.count === 0 && earlyBills.count === 0 && !isMoreToCome) return null;
  return (
    <ul className="mt-3 grid gap-1.5 text-caption text-ink-2">
      {lateBills.count > 0 && (
        <li>
          <Strong>{money(lateBills.amountCents)}</Strong> são contas de meses anteriores pagas
          agora.
        </li>
      )}
      {earlyBills.count > 0 && (
        <li>
          <Strong>{money(earlyBills.amountCents)}</Strong> são contas dos próximos meses pagas
          adiantado.
        </li>
      )}
      {isMoreToCome && (
        <li>
          Ainda vão cair <Strong>{money(scheduledRestOfMonthCents)}</Strong> de cartão até o fim do
          mês.
        </li>
      )}
    </ul>
  );
}
