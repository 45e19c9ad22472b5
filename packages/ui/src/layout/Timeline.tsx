/*
 * Draws events as an ordered list, each with a round marker, a title and, where given, a time and
 * a description. An item's `tone` picks the marker's colours from a fixed table, and a thin line
 * runs from the marker down towards the next item. Nothing is kept between renders: the result
 * follows from the props alone.
 */
import type { StatusTone } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { cx } from '../lib/cx.ts';

interface TimelineItem {
  /**
   * Serves as the React key. Items without one are keyed by their position, so inserting an item
   * above them makes React reuse their rows for other events.
   */
  id?: string | undefined;
  title: ReactNode;
  time?: string | undefined;
  description?: ReactNode;
  icon?: ReactNode;
  tone?: StatusTone | undefined;
}

/**
 * As a `Record` over `StatusTone`, this stops compiling when a tone has no classes here.
 */
const toneClasses: Record<StatusTone, string> = {
  neutral: 'bg-surface-2 text-ink-2 inset-ring inset-ring-line',
  primary: 'bg-primary-soft text-primary-strong',
  success: 'bg-success-soft text-success',
  warning: 'bg-warning-soft text-warning',
  danger: 'bg-danger-soft text-danger',
  info: 'bg-info-soft text-info',
};

/** Shows events one below the other, in the given order. */
export function Timeline({
  items,
  className,
}: {
  items: readonly TimelineItem[];
  className?: string | undefined;
}) {
  // The fallback dot appears only when `icon` is null or undefined.
  return (
    <ol className={className}>
      {items.map(({ id, title, time, description, icon, tone = 'neutral' }, position) => (
        <li key={id ?? position} className="group relative flex gap-3 pb-4 last:pb-0">
          <span
            aria-hidden="true"
            className="absolute top-8 bottom-0.5 left-3.25 w-0.5 bg-line group-last:hidden"
          />
          <span
            aria-hidden="true"
            className={cx(
              'grid size-7 shrink-0 place-items-center rounded-full [&>svg]:size-3.5',
              toneClasses[tone],
            )}
          >
            {icon ?? <span className="size-1.5 rounded-full bg-current" />}
          </span>
          <div className="min-w-0 grow pt-0.75">
            <div className="flex flex-wrap items-baseline justify-between gap-x-3">
              <span className="min-w-0 font-medium wrap-anywhere">{title}</span>
              {time && (
                <span className="text-caption whitespace-nowrap text-ink-3 tabular-nums">
                  {time}
                </span>
              )}
            </div>
            {description && (
              <div className="text-caption wrap-anywhere text-ink-3">{description}</div>
            )}
          </div>
        </li>
      ))}
    </ol>
  );
}
