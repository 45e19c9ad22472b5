import { formatInteger } from '@torvi/contracts';
import { type ReactNode, useEffect, useRef } from 'react';
import { scrollBehavior } from '../device/media.ts';
import { cx } from '../lib/cx.ts';
import { SlidingHighlight } from '../motion/SlidingHighlight.tsx';
import { chooseWithArrows, tabStop } from './arrowKeys.ts';

const looks = {
  light: {
    pill: 'text-ink-2 hover:bg-surface-2 hover:text-ink',
    chosen: 'text-bg',
    highlight: 'bg-ink',
  },
  dark: {
    pill: 'bg-dark-2 text-on-dark hover:bg-dark-3',
    chosen: 'text-on-accent',
    highlight: 'bg-accent',
  },
};

export interface PillItem<Value extends string> {
  value: Value;
  label: ReactNode;
  /**
   * Number of records that the pill shows. Undefined: still loading, with space kept for the number. Absent: no number.
   */
  count?: number | undefined;
}

export interface PillTabsProps<Value extends string> {
  value: Value;
  onChange: (value: Value) => void;
  items: readonly PillItem<Value>[];
  /** Colours: `dark` for a dark background. */
  variant?: keyof typeof looks | undefined;
  className?: string | undefined;
  'aria-label'?: string | undefined;
}

/** Shows tabs as pills in one row, which scrolls sideways if they don't fit. */
export function PillTabs<Value extends string>({
  value,
  onChange,
  items,
  variant = 'light',
  className,
  'aria-label': label,
}: PillTabsProps<Value>) {
  const row = useRef<HTMLDivElement>(null);
  const lastPill = useRef<HTMLElement>(null);
  const hasMoved = useRef(false);
  const reachable = tabStop(items, value);
  const look = looks[variant];

  // biome-ignore lint/correctness/useExhaustiveDependencies: the row follows each new value.
  useEffect(() => {
    const pill = row.current?.querySelector<HTMLElement>('[aria-selected=true]');
    // Reading positions forces the browser to compute the layout. That isn't needed while the row is still at its start
    // and the first pill is chosen.
    if (!row.current || !pill || (!hasMoved.current && pill === row.current.firstElementChild))
      return;
    hasMoved.current = true;
    // Scrolls only the row: `scrollIntoView` would also scroll the page.
    row.current.scrollTo({
      left: pill.offsetLeft - (row.current.clientWidth - pill.offsetWidth) / 2,
      behavior: scrollBehavior(),
    });
  }, [value]);

  return (
    <div
      ref={row}
      role="tablist"
      aria-label={label}
      onKeyDown={chooseWithArrows}
      className={cx(
        // The padding leaves room for focus rings and hit areas, which a scrolling row would cut off.
        'k:relative k:isolate k:-my-1 k:flex k:w-0 k:min-w-full k:gap-1.5 k:overflow-x-auto k:py-1 k:scrollbar-none',
        className,
      )}
    >
      {items.map((item) => {
        const isChosen = item.value === value;
        return (
          <button
            key={item.value}
            type="button"
            role="tab"
            aria-selected={isChosen}
            tabIndex={item.value === reachable ? 0 : -1}
            onClick={() => onChange(item.value)}
            className={cx(
              'touch-area h-9 shrink-0 rounded-full px-3.5 text-label whitespace-nowrap transition-colors duration-fast',
              isChosen ? `chosen-text ${look.chosen}` : `font-medium ${look.pill}`,
            )}
          >
            {isChosen && (
              <SlidingHighlight
                lastOption={lastPill}
                className={cx('rounded-full', look.highlight)}
              />
            )}
            <span className="relative z-2 flex items-center gap-1.5">
              {item.label}{' '}
              {'count' in item && (
                <span className="text-caption font-normal tabular-nums opacity-80 empty:min-w-[2ch]">
                  {item.count !== undefined && formatInteger(item.count)}
                </span>
              )}
            </span>
          </button>
        );
      })}
    </div>
  );
}
