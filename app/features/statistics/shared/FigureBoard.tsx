import { Card, cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { DeltaLine, type DeltaLineProps } from './DeltaLine.tsx';

interface FigureBoardProps {
  /** Name of the group for screen readers. */
  label: string;
  /** One `Figure` for each value. */
  children: ReactNode;
  /** Less important values, shown smaller below the others. */
  facts?: readonly (readonly [label: string, value: string])[] | undefined;
}

export function FigureBoard({ label, children, facts }: FigureBoardProps) {
  return (
    <Card role="group" aria-label={label}>
      <div className="grid grid-cols-2 lg:auto-cols-fr lg:grid-flow-col lg:grid-cols-none max-lg:*:last:odd:col-span-2">
        {children}
      </div>
      {facts && (
        <dl className="grid border-t border-line bg-bg py-1.5 text-caption sm:grid-cols-2 xl:grid-cols-4">
          {facts.map(([name, value]) => (
            <div key={name} className="flex justify-between gap-2 px-3 py-1.5 sm:px-5">
              <dt className="text-ink-2">{name}</dt>
              <dd className="font-semibold whitespace-nowrap tabular-nums">{value}</dd>
            </div>
          ))}
        </dl>
      )}
    </Card>
  );
}

interface FigureProps {
  label: string;
  value: ReactNode;
  /** Change since the previous period. Undefined: there is nothing to compare with. */
  change?: DeltaLineProps | undefined;
  hint?: ReactNode;
  icon?: ReactNode;
  tone?: 'success' | 'danger' | undefined;
}

export function Figure({ label, value, change, hint, icon, tone }: FigureProps) {
  return (
    <div className="@container min-w-0 p-3 shadow-[-1px_-1px_0_var(--color-line)] sm:px-5 sm:py-4">
      <p className="flex items-center gap-1.5 text-ink-2 text-label">
        {icon}
        {label}
      </p>
      {/* Narrow cells get smaller text, so that amounts aren't cut off. */}
      <p
        className={cx(
          'cut font-figures font-semibold text-figure-kpi tabular-nums @max-[11rem]:text-figure-lg @max-[8rem]:text-figure-md',
          tone === 'success' && 'text-success',
          tone === 'danger' && 'text-danger',
        )}
      >
        {value}
      </p>
      {change && <DeltaLine {...change} />}
      {hint && <p className="text-caption text-ink-3">{hint}</p>}
    </div>
  );
}
