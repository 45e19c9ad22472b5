/*
 * Renders a row of equally wide tabs, each with its count above its label, and leaves the chosen
 * value to the caller. Clicks and arrow keys both end in `onChange`. The items have the same type
 * as those of `PillTabs`, which lets `PageStages` hand one set of props to either component.
 */
import { formatInteger } from '@torvi/contracts';
import { useRef } from 'react';
import { cx } from '../lib/cx.ts';
import { SlidingHighlight } from '../motion/SlidingHighlight.tsx';
import { chooseWithArrows, tabStop } from './arrowKeys.ts';
import type { PillItem } from './PillTabs.tsx';

export interface StageTabsProps<Value extends string> {
  value: Value;
  /**
   * Runs for each tab that the arrow keys pass, since moving there clicks it, and also when the
   * chosen tab is pressed again.
   */
  onChange: (value: Value) => void;
  /**
   * A count of 0 is still formatted, but in the paler colour. An undefined count leaves its line
   * empty, and the line's fixed height keeps the labels level.
   */
  items: readonly PillItem<Value>[];
  className?: string | undefined;
  'aria-label': string;
}

/**
 * Shows stages as large tabs with counts, for PC screens. `PageStages` shows this component there, and pills on smaller
 * screens.
 */
export function StageTabs<Value extends string>({
  value,
  onChange,
  items,
  className,
  'aria-label': label,
}: StageTabsProps<Value>) {
  const lastStage = useRef<HTMLElement>(null);
  // Falls back to the first item if none has `value`, so that the Tab key can still enter the row.
  const reachable = tabStop(items, value);
  return (
    <div
      role="tablist"
      aria-label={label}
      onKeyDown={chooseWithArrows}
      className={cx(
        'k:relative k:isolate k:grid k:auto-cols-[minmax(max-content,1fr)] k:grid-flow-col',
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
            className="relative min-w-0 px-3.5 pt-2 pb-3 text-left -outline-offset-2 transition-colors duration-fast hover:bg-surface-2"
          >
            <span
              className={cx(
                'block h-8 font-figures text-[1.5rem]/8 font-semibold tabular-nums',
                !item.count && 'text-ink-3',
              )}
            >
              {item.count !== undefined && formatInteger(item.count)}
            </span>{' '}
            <span className={cx('cut block text-label', isChosen ? 'font-semibold' : 'text-ink-2')}>
              {item.label}
            </span>
            {isChosen && (
              <SlidingHighlight
                lastOption={lastStage}
                className="top-auto h-[2.5px] rounded-t-full bg-primary"
              />
            )}
          </button>
        );
      })}
    </div>
  );
}
