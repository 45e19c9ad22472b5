import { Card, cx, IconButton, Tooltip } from '@torvi/ui';
import { type ReactNode, useRef, useState } from 'react';
import ChartBar from '~icons/ph/chart-bar';
import Table from '~icons/ph/table';
import { ChartDataTable, type ChartTable } from './ChartDataTable.tsx';

interface ChartCardProps {
  title: string;
  subtitle?: ReactNode;
  /** Controls beside the title that change what the chart shows. */
  controls?: ReactNode;
  /** The chart's data as a table. Undefined: the card has no button to switch to a table. */
  table?: ChartTable | undefined;
  footer?: ReactNode;
  /** Whether newer data is being loaded. Until then, the chart is dimmed. */
  loading?: boolean | undefined;
  className?: string | undefined;
  children: ReactNode;
}

export function ChartCard({
  title,
  subtitle,
  controls,
  table,
  footer,
  loading = false,
  className,
  children,
}: ChartCardProps) {
  const body = useRef<HTMLDivElement>(null);
  const [prefersTable, setPrefersTable] = useState(false);
  const [chartHeight, setChartHeight] = useState(0);
  const shownTable = prefersTable ? table : undefined;
  const switchLabel = shownTable ? 'Ver como gráfico' : 'Ver como tabela';

  function switchView() {
    // The table gets the chart's height, so that content below the card doesn't move.
    if (!prefersTable) setChartHeight(body.current?.clientHeight ?? 0);
    setPrefersTable(!prefersTable);
  }

  return (
    <Card className={cx('flex min-w-0 flex-col', className)}>
      <header className="flex flex-wrap items-start gap-x-3 gap-y-2.5 px-4 pt-4 sm:px-5">
        <div className="min-w-0 grow basis-40">
          <h2 className="font-semibold text-title">{title}</h2>
          {subtitle && <p className="text-caption text-ink-3">{subtitle}</p>}
        </div>
        {controls && (
          <div className="flex flex-wrap items-center gap-2 max-sm:order-1 max-sm:w-full sm:min-h-9">
            {controls}
          </div>
        )}
        {table && (
          <Tooltip content={switchLabel}>
            <IconButton
              variant="outline"
              size="sm"
              aria-label={`${switchLabel}: ${title}`}
              aria-pressed={shownTable !== undefined}
              className="size-9 rounded-lg"
              onClick={switchView}
            >
              {shownTable ? <ChartBar /> : <Table />}
            </IconButton>
          </Tooltip>
        )}
      </header>
      <div
        ref={body}
        aria-busy={loading}
        style={shownTable && { minHeight: Math.min(chartHeight, 360) }}
        className={cx(
          'flex grow flex-col p-4 transition-opacity duration-200 sm:px-5',
          loading && 'opacity-50',
        )}
      >
        {shownTable ? <ChartDataTable {...shownTable} /> : children}
      </div>
      {footer && (
        <footer className="border-t border-line px-4 py-3 text-label sm:px-5">{footer}</footer>
      )}
    </Card>
  );
}
