/*
 * Arranges a loaded income statement for the screen: four key figures on top, then warnings, then
 * the full table beside the cards on break-even, money outside the result, and notes. It loads
 * nothing itself; the report arrives as a prop and its parts are handed down. The warnings matter
 * to the table too, because the table leaves out its own note on deductions when the tax estimate
 * is already explained here.
 */
import { countLabel, type DreReport, percentChange } from '@torvi/contracts';
import { cx, KpiCard, Notice } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { Amount } from '../shared/Amount.tsx';
import { formatPercent } from '../shared/formatPercent.ts';
import { NotesCard } from '../shared/NotesCard.tsx';
import { StatGrid } from '../shared/StatGrid.tsx';
import { BreakEvenCard } from './BreakEvenCard.tsx';
import { DreTable } from './DreTable.tsx';
import type { DrePeriod } from './drePeriod.ts';
import { OutsideResultCard } from './OutsideResultCard.tsx';

interface DreReportViewProps {
  report: DreReport;
  /**
   * Needed only by the table, which uses it to name the column of the previous period.
   */
  period: DrePeriod;
}

/**
 * The change in net revenue is calculated here from the two totals, while the other three figures
 * take theirs from the variation in the report. Without a previous period, the comparison gets
 * undefined as its base.
 */
export function DreReportView({ report, period }: DreReportViewProps) {
  const { totals, previous, variation, notes } = report;
  // Returns false for a null margin, so the card gets no hint. A margin of exactly 0 is still
  // shown, because the check is for null and not for a falsy value.
  const margin = (name: string, percent: number | null) =>
    percent !== null && `${name} de ${formatPercent(percent)}`;
  return (
    <div className="grid grid-cols-1 gap-4 lg:gap-5">
      <StatGrid label="Principais resultados">
        <Figure
          label="Receita líquida"
          cents={totals.netRevenueCents}
          delta={percentChange(totals.netRevenueCents, previous?.totals.netRevenueCents)}
        />
        <Figure
          label="Lucro bruto"
          cents={totals.grossProfitCents}
          delta={variation.grossProfit}
          hint={margin('Margem bruta', totals.grossMarginPercent)}
        />
        <Figure
          label="Resultado operacional"
          cents={totals.operatingResultCents}
          delta={variation.operatingResult}
        />
        {/* The net profit is the most important figure. So it has a dark background, and comes first on phones. */}
        <div data-theme="dark" className="grid text-ink max-sm:-order-1">
          <Figure
            label="Lucro líquido"
            cents={totals.netProfitCents}
            delta={variation.netProfit}
            hint={margin('Margem líquida', totals.netMarginPercent)}
            className="border-transparent bg-dark"
          />
        </div>
      </StatGrid>
      <Alerts report={report} />
      <div className="grid grid-cols-1 items-start gap-4 lg:gap-5 xl:grid-cols-[minmax(0,2fr)_minmax(0,1fr)]">
        <DreTable report={report} period={period} />
        <div className="grid grid-cols-1 gap-4 lg:gap-5">
          <BreakEvenCard report={report} />
          <OutsideResultCard report={report} />
          {notes.length > 0 && <NotesCard title="Como ler este DRE" notes={notes} />}
        </div>
      </div>
    </div>
  );
}

interface FigureProps {
  label: string;
  cents: number;
  /**
   * Change from the previous period in percent, or null if there is none.
   */
  delta: number | null;
  /**
   * Wider than a string because the margin helper passes false when there is no margin.
   */
  hint?: ReactNode;
  className?: string;
}

/**
 * Shows an amount in red only below zero; a result of exactly 0 keeps the normal color. The class
 * name goes to the card, which lets net profit drop the border and use the dark background of its
 * wrapper.
 */
function Figure({ label, cents, delta, hint, className }: FigureProps) {
  return (
    <KpiCard
      label={label}
      className={className}
      delta={delta}
      deltaLabel="vs. anterior"
      hint={hint}
      value={<Amount cents={cents} className={cx(cents < 0 && 'text-danger')} />}
    />
  );
}

/** Warns about what distorts the result: estimated or missing taxes, products without a cost, an unfinished month. */
function Alerts({ report: { taxes, info, runningMonthNote } }: Pick<DreReportViewProps, 'report'>) {
  const money = useMoney();
  // Decides only whether the link for entering the tax is offered. The notice about the estimate
  // is shown to everyone who sees the report.
  const mayEnter = usePermission('finance.manage');
  const { count, revenueCents } = info.itemsWithoutCost;
  // Returns nothing if taxes come from real entries, each item sold has a cost and the month is
  // complete. An empty container would still take a row in the parent grid and leave a double gap.
  if (taxes.source === 'entries' && count === 0 && !runningMonthNote) return null;
  // The two tax notices exclude each other, as the source has one value, so at most three notices
  // appear. For example, an estimated tax and 3 items without a cost in a finished month give two,
  // side by side on wide screens.
  return (
    <div className="grid gap-3 lg:auto-cols-fr lg:grid-flow-col">
      {runningMonthNote && <Notice>{runningMonthNote}</Notice>}
      {taxes.source === 'estimate' && (
        <Notice
          tone="info"
          title={`Imposto estimado pela Formação de preço (${formatPercent(taxes.percent ?? 0)})`}
          action={
            mayEnter && (
              <TextLink to={withQuery(paths.entries, { novo: 'despesa' })}>
                Lançar o imposto do mês
              </TextLink>
            )
          }
        >
          {`Nenhum imposto foi lançado no período, então usamos a alíquota da Formação de preço: ${money(taxes.amountCents)}. Lance o DAS na categoria Impostos para o valor real.`}
        </Notice>
      )}
      {taxes.source === 'none' && (
        <Notice title="Sem imposto no resultado">
          Nenhum imposto lançado e sem alíquota na Formação de preço. Se a loja paga Simples, lance
          o DAS na categoria Impostos.
        </Notice>
      )}
      {count > 0 && (
        <Notice
          tone="warning"
          title={`${countLabel(count, 'peça vendida', 'peças vendidas')} sem custo`}
          action={<TextLink to={paths.productsWithoutCost}>Cadastrar custos</TextLink>}
        >
          {`Elas somam ${money(revenueCents)} em vendas e entram com custo zero: o lucro aparece maior do que é.`}
        </Notice>
      )}
    </div>
  );
}
