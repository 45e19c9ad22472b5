import { PERIOD_LABELS, type PeriodPreset, periodBounds, periodRangeLabel } from '@torvi/contracts';
import { cx, moveWithArrows, tabStop } from '@torvi/ui';
import type { Ref } from 'react';
import Check from '~icons/ph/check-bold';

interface PresetListProps {
  /** Ref to the row that the Tab key reaches. */
  ref: Ref<HTMLButtonElement>;
  presets: readonly PeriodPreset[];
  current: PeriodPreset;
  tz: string;
  onChoose: (preset: PeriodPreset) => void;
}

/**
 * Shows the preset periods. Choosing one closes the sheet, so the arrow keys only move the focus, and Enter chooses.
 */
export function PresetList({ ref, presets, current, tz, onChoose }: PresetListProps) {
  const reachable = tabStop(
    presets.map((preset) => ({ value: preset })),
    current,
  );
  return (
    <div role="radiogroup" aria-label="Períodos prontos" onKeyDown={moveWithArrows}>
      {presets.map((preset) => {
        const isCurrent = preset === current;
        return (
          // biome-ignore lint/a11y/useSemanticElements: a radio input is silent when it is pressed again.
          <button
            key={preset}
            ref={preset === reachable ? ref : undefined}
            type="button"
            role="radio"
            aria-checked={isCurrent}
            tabIndex={preset === reachable ? 0 : -1}
            onClick={() => onChoose(preset)}
            className="-mx-2 flex h-11 w-[calc(100%+1rem)] items-center gap-2 rounded-md px-2 text-left transition-colors duration-fast hover:bg-surface-2"
          >
            <Check
              aria-hidden="true"
              className={cx('size-4 shrink-0 text-primary-strong', !isCurrent && 'invisible')}
            />
            <span className={isCurrent ? 'font-semibold' : undefined}>{PERIOD_LABELS[preset]}</span>{' '}
            <span className="ml-auto text-caption text-ink-3 tabular-nums">
              {periodRangeLabel(periodBounds({ preset }, tz))}
            </span>
          </button>
        );
      })}
    </div>
  );
}
