/*
 * Shows the stock as a row of linked figures that scrolls sideways on small screens and becomes a
 * grid on large ones. The summary and the idle stock come from the parent, while the counts of low
 * and sold-out items are loaded here, so each figure can wait or fail without the others. Figure
 * draws the frame, and Amount and Count choose between value, placeholder and failure sign.
 * Permissions decide whether stock is valued at cost or at sale price.
 */
import {
  countLabel,
  formatMoney,
  type IdleStock,
  type StockSummary,
  withNonBreakingSpaces,
} from '@torvi/contracts';
import { AnimatedNumber, cx, MASKED_MONEY, Skeleton } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { fitAmount } from '#core/money/fitAmount.ts';
import { useMoney } from '#core/money/useMoney.ts';
import { usePrivacyHidden } from '#core/money/usePrivacyStore.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { useStockItemsCount } from '../api/stock.ts';

/**
 * Links to the stock tab of the product list. Extra entries come after `aba`, so one with the same
 * name would replace it.
 */
const stockTab = (query: Record<string, string> = {}) =>
  withQuery(paths.products, { aba: 'estoque', ...query });

/**
 * `summary` is undefined until it has loaded. `hasFailed` matters only while a value is missing,
 * because a value that is already known is still shown after a failure.
 */
interface StockFiguresProps {
  summary: StockSummary | undefined;
  hasFailed: boolean;
  /** Stock that hasn't sold for a while. Null: the user lacks the permission to see it. */
  idle: { report: IdleStock | undefined; hasFailed: boolean } | null;
}

/** Shows the key figures of the stock. Each one links to the list of its products. */
export function StockFigures({ summary, hasFailed, idle }: StockFiguresProps) {
  const showsCost = usePermission('products.view_cost');
  const money = useMoney();
  // Two separate requests, each with its own error flag. If one fails, only its own figure shows
  // the failure sign.
  const { data: low, isError: lacksLow } = useStockItemsCount('low');
  const { data: out, isError: lacksOut } = useStockItemsCount('out');
  // Must use the same condition as the label and the hint below, or a cost would be labelled as a
  // sale price.
  const valueCents = showsCost ? summary?.totalCostCents : summary?.totalValueCents;

  // The hints for low and sold-out items test for undefined, not for a falsy value: 0 is a result
  // and gives "Nada no mínimo", while a count that is still loading gives no hint. The warning
  // colours need a count above zero.
  return (
    <div
      data-theme="dark"
      className="flex snap-x scroll-px-4 gap-2.5 text-ink max-lg:overflow-x-auto max-lg:px-4 max-lg:scrollbar-none lg:grid lg:auto-cols-fr lg:grid-flow-col lg:gap-0 lg:overflow-clip lg:rounded-3xl lg:bg-dark"
    >
      <Figure
        to={stockTab({ ordenar: 'value_desc' })}
        label={showsCost ? 'Estoque a custo' : 'Estoque a preço de venda'}
        hint={showsCost && summary && `${money(summary.totalValueCents)} na venda`}
      >
        <Amount cents={valueCents} hasFailed={hasFailed} />
      </Figure>
      <Figure
        to={stockTab()}
        label="Peças em estoque"
        hint={
          summary &&
          (summary.unmanagedCount > 0
            ? `${countLabel(summary.unmanagedCount, 'produto', 'produtos')} sem controle`
            : 'Soma de todas as variações')
        }
      >
        <Count value={summary?.itemsInStock} hasFailed={hasFailed} />
      </Figure>
      <Figure
        to={stockTab({ situacao: 'low' })}
        label="Abaixo do mínimo"
        hint={low !== undefined && (low > 0 ? 'Cores e tamanhos no mínimo' : 'Nada no mínimo')}
        className={low ? 'text-warning' : ''}
      >
        <Count value={low} hasFailed={lacksLow} />
      </Figure>
      <Figure
        to={stockTab({ situacao: 'out' })}
        label="Esgotados"
        hint={out !== undefined && (out > 0 ? 'Cores e tamanhos zerados' : 'Nada esgotado')}
        className={out ? 'text-danger' : ''}
      >
        <Count value={out} hasFailed={lacksOut} />
      </Figure>
      {idle && <IdleFigure {...idle} />}
    </div>
  );
}

/**
 * Prefers the cost and falls back to the sale value when the cost is null. With a null cost and a
 * value of 125000 cents, it shows the value and the hint ends in "(venda)".
 */
function IdleFigure({ report, hasFailed }: NonNullable<StockFiguresProps['idle']>) {
  // The loose comparison covers both a missing report and a null cost. A cost of 0 passes as a
  // cost, just as it does with `??` below.
  const isAtSalePrice = report?.costCents == null;
  const pieces = report && countLabel(report.units, 'peça', 'peças');
  return (
    <Figure
      to={withQuery(paths.intelligence, { aba: 'estoque', filtro: 'parados' })}
      label="Capital parado"
      hint={
        report &&
        `${pieces} sem venda ${withNonBreakingSpaces(`há ${report.days} dias`)}${isAtSalePrice ? ' (venda)' : ''}`
      }
    >
      {hasFailed ? '–' : <Amount cents={report?.costCents ?? report?.valueCents} />}
    </Figure>
  );
}

interface FigureProps {
  to: string;
  label: string;
  hint?: ReactNode;
  /** CSS class for the colour of the figure. */
  className?: string;
  children: ReactNode;
}

/**
 * The hint keeps a minimum height even when it is empty, so the figure doesn't jump when the text
 * arrives. The colour class applies to the number alone.
 */
function Figure({ to, label, hint, className, children }: FigureProps) {
  return (
    <Link
      to={to}
      className="block min-w-0 -outline-offset-4 transition-colors duration-fast hover:bg-dark-2 max-lg:w-[44%] max-lg:min-w-40 max-lg:shrink-0 max-lg:snap-start max-lg:rounded-2xl max-lg:bg-dark-2 max-lg:px-4 max-lg:py-3.5 lg:border-l lg:border-dark-line lg:px-3 lg:py-4 xl:px-5 lg:first:border-l-0"
    >
      <span className="block text-label text-ink-2">{label}</span>
      <span
        className={cx(
          '@container block font-figures text-figure-lg font-semibold tabular-nums sm:text-figure-stat',
          className,
        )}
      >
        {children}
      </span>
      <span className="block min-h-9 text-caption text-ink-2 2xl:min-h-4.5">{hint}</span>
    </Link>
  );
}

/**
 * Checks for a missing amount first, so the placeholder also appears in privacy mode. The mask
 * comes before any formatting, which keeps the real amount out of the rendered output.
 */
function Amount({ cents, hasFailed }: { cents: number | null | undefined; hasFailed?: boolean }) {
  const isHidden = usePrivacyHidden();
  if (cents == null) return hasFailed ? '...' : <Waiting />;
  if (isHidden) return MASKED_MONEY;
  // The size is fitted to the final formatted text, not to the numbers that pass during the
  // animation.
  return (
    <span style={fitAmount(formatMoney(cents))}>
      <AnimatedNumber format="money" value={cents} />
    </span>
  );
}

/**
 * Compares with undefined because 0 is a valid count and must not look like loading.
 */
function Count({ value, hasFailed }: { value: number | undefined; hasFailed: boolean }) {
  if (value === undefined) return hasFailed ? '...' : <Waiting />;
  return <AnimatedNumber value={value} />;
}

const Waiting = () => <Skeleton className="my-1 h-5 w-24 max-w-full" />;
