/*
 * Steps through months one at a time, with the month as text between two arrow buttons. It keeps
 * no state: each click hands the neighboring month to the caller, who passes it back as `value`.
 */
import { capitalize, formatMonthYear, type MonthKey, shiftMonth } from '@torvi/contracts';
import { cx, IconButton } from '@torvi/ui';
import CaretLeft from '~icons/ph/caret-left-bold';
import CaretRight from '~icons/ph/caret-right-bold';

interface MonthPickerProps {
  value: MonthKey;
  onChange: (month: MonthKey) => void;
  /**
   * First month that can be reached, itself included. Absent: no limit. Month keys such as
   * "2026-11" put the year first and pad the month, so comparing them as strings follows the
   * calendar.
   */
  min?: MonthKey | undefined;
  max?: MonthKey | undefined;
  disabled?: boolean | undefined;
  /** Text shown instead of the month, for example while all months are listed. */
  label?: string | undefined;
  className?: string | undefined;
}

export function MonthPicker({
  value,
  onChange,
  min,
  max,
  disabled = false,
  label,
  className,
}: MonthPickerProps) {
  // Crosses the year where needed: before "2026-01" comes "2025-12". With that January as `min`,
  // the button is disabled.
  const previous = shiftMonth(value, -1);
  const next = shiftMonth(value, 1);
  return (
    <div
      className={cx(
        'flex h-11 shrink-0 items-center justify-between rounded-lg bg-surface inset-ring inset-ring-line-strong',
        disabled && 'text-ink-3',
        className,
      )}
    >
      <IconButton
        aria-label="Mês anterior"
        disabled={disabled || (min !== undefined && previous < min)}
        onClick={() => onChange(previous)}
      >
        <CaretLeft />
      </IconButton>
      <span aria-live="polite" className="min-w-36 text-center text-label font-semibold">
        {label ?? capitalize(formatMonthYear(value))}
      </span>
      <IconButton
        aria-label="Próximo mês"
        disabled={disabled || (max !== undefined && next > max)}
        onClick={() => onChange(next)}
      >
        <CaretRight />
      </IconButton>
    </div>
  );
}
