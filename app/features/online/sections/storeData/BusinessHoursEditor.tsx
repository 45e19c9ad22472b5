/*
 * Edits a week of opening hours as one flat list of intervals, shown as a row for each weekday.
 * The parent owns the sorted list, while the editor keeps a second copy in the order in which the
 * user sees it. A change in a row produces a new list, which is stored unsorted here and reported
 * sorted. When focus leaves the editor, its copy is replaced by the parent's. Rows hand back the
 * interval object they were given, and the editor finds it in the list by reference.
 */
import type { BusinessHoursInterval } from '@torvi/contracts';
import { Button, cx, IconButton, Input, Switch } from '@torvi/ui';
import { useId, useState } from 'react';
import { deepEqual } from '#core/browser/deepEqual.ts';
import Copy from '~icons/ph/copy-simple';
import Plus from '~icons/ph/plus-bold';
import X from '~icons/ph/x';
import {
  sortBusinessHours,
  WEEKDAY_DISPLAY_ORDER,
  WEEKDAY_NAMES,
} from '../../shared/businessHours.ts';
import { hoursOn, openDays, withDay, withSameHours } from './week.ts';

interface BusinessHoursEditorProps {
  /** Sorted by weekday and opening time. */
  value: BusinessHoursInterval[];
  /**
   * Receives the whole week in sorted order, not just the day that changed. The parent must pass
   * it back as `value`; otherwise the edit disappears on the next render.
   */
  onChange: (hours: BusinessHoursInterval[]) => void;
}

export function BusinessHoursEditor({ value, onChange }: BusinessHoursEditorProps) {
  // The time changes with every digit typed. Sorting at once could move the row that the user is typing in, so sorting
  // waits until the focus leaves the editor.
  const [rows, setRows] = useState(value);
  // The local order counts only while it holds the same hours as `value`. With 09:00 to 12:00
  // followed by 08:00 to 18:00, sorting gives the parent's list, so the rows stay where they are.
  // If the parent's hours change for another reason, the comparison fails and `value` is shown
  // instead. An unsorted `value` would make it fail too.
  const hours = deepEqual(sortBusinessHours(rows), value) ? rows : value;
  // The first day in display order, not by weekday number. It can be 0, which is Sunday, so the
  // test for the copy button compares with undefined instead of relying on truthiness.
  const [firstOpen, ...otherOpen] = openDays(hours);

  // `next` must be derived from `hours`, the list on display. Starting from `rows` could bring
  // back hours that the parent has since replaced.
  function change(next: BusinessHoursInterval[]) {
    setRows(next);
    onChange(sortBusinessHours(next));
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only hears of the focus going on
    <div
      className="divide-y divide-line"
      onBlur={({ currentTarget, relatedTarget }) => {
        // Moving from one input to another inside the editor keeps the order. `relatedTarget` is
        // null when nothing else takes the focus, and `contains(null)` is false, so that counts as
        // leaving too.
        if (!currentTarget.contains(relatedTarget)) setRows(value);
      }}
    >
      {WEEKDAY_DISPLAY_ORDER.map((weekday) => (
        <DayRow
          key={weekday}
          name={WEEKDAY_NAMES[weekday]}
          intervals={hoursOn(hours, weekday)}
          onSwitch={(isOpen) => change(withDay(hours, weekday, isOpen))}
          onAdd={() => change([...hours, { weekday, open: '14:00', close: '18:00' }])}
          onChange={(interval, changes) =>
            change(hours.map((one) => (one === interval ? { ...one, ...changes } : one)))
          }
          onRemove={(interval) => change(hours.filter((one) => one !== interval))}
        />
      ))}
      {firstOpen !== undefined && otherOpen.length > 0 && (
        <div className="px-4 py-2.5 sm:px-5">
          <Button
            variant="soft"
            size="sm"
            leftIcon={<Copy />}
            onClick={() => change(withSameHours(hours))}
          >
            Copiar {WEEKDAY_NAMES[firstOpen].toLowerCase()} para os outros dias
          </Button>
        </div>
      )}
    </div>
  );
}

/**
 * A row holds no hours of its own. It reports what the user did, and the editor works out the new
 * week.
 */
interface DayRowProps {
  name: string;
  intervals: BusinessHoursInterval[];
  onSwitch: (isOpen: boolean) => void;
  /**
   * Offered while the day has exactly one interval, so the button can't add a third.
   */
  onAdd: () => void;
  /**
   * `interval` must be the same object that came in through `intervals`, because a copy with equal
   * times would match nothing. Comparing by reference also tells apart two intervals with
   * identical times.
   */
  onChange: (interval: BusinessHoursInterval, changes: Partial<BusinessHoursInterval>) => void;
  onRemove: (interval: BusinessHoursInterval) => void;
}

function DayRow({ name, intervals, onSwitch, onAdd, onChange, onRemove }: DayRowProps) {
  const id = useId();
  // There is no separate flag for a closed day: a weekday without intervals is closed.
  const isOpen = intervals.length > 0;
  return (
    <div className="flex min-h-14 flex-wrap items-center gap-x-4 gap-y-1.5 px-4 py-1.5 sm:px-5">
      <label
        htmlFor={id}
        className="flex min-h-11 w-30 cursor-pointer items-center gap-3 font-medium"
      >
        <Switch
          id={id}
          size="sm"
          aria-label={`Aberto ${name}`}
          checked={isOpen}
          onCheckedChange={onSwitch}
        />
        <span className={cx(!isOpen && 'font-normal text-ink-3')}>{name}</span>
      </label>
      {!isOpen && <p className="text-ink-3 text-label">Fechado</p>}
      {isOpen && (
        <div
          // The key remounts all intervals when one is removed. Otherwise, the focus would stay on a remove button, and
          // pressing Enter again would remove the next interval too.
          key={intervals.length}
          className="flex flex-wrap gap-x-5 gap-y-1.5 sm:grow sm:basis-0 max-sm:order-last max-sm:basis-full max-sm:pb-1.5 max-sm:pl-12"
        >
          {intervals.map((interval, position) => (
            <IntervalFields
              // biome-ignore lint/suspicious/noArrayIndexKey: a day's hours have nothing else that stays
              key={position}
              day={name}
              interval={interval}
              onChange={(changes) => onChange(interval, changes)}
              onRemove={intervals.length > 1 ? () => onRemove(interval) : undefined}
            />
          ))}
        </div>
      )}
      {intervals.length === 1 && (
        <Button
          variant="ghost"
          size="sm"
          leftIcon={<Plus />}
          aria-label={`Intervalo, ${name}`}
          onClick={onAdd}
          className="-mr-3 ml-auto"
        >
          Intervalo
        </Button>
      )}
    </div>
  );
}

interface IntervalFieldsProps {
  day: string;
  interval: BusinessHoursInterval;
  onChange: (changes: Partial<BusinessHoursInterval>) => void;
  /**
   * Undefined for a day's only interval, which hides the remove button. Such a day is closed with
   * its switch.
   */
  onRemove: (() => void) | undefined;
}

function IntervalFields({ day, interval, onChange, onRemove }: IntervalFieldsProps) {
  const { open, close } = interval;
  // Times are compared as text, which works because "HH:MM" has leading zeros. 18:00 to 02:00
  // closes the next day, as "02:00" sorts before "18:00"; 09:00 to 09:00 means 24 hours; 09:00 to
  // 18:00 gives false, so no hint appears.
  const hint = close === open ? 'Aberto 24 horas' : close < open && 'Fecha no dia seguinte';
  return (
    <div>
      <div className="flex items-center gap-1.5 narrow:flex-wrap">
        <TimeInput
          aria-label={`${day}: abre às`}
          value={open}
          onChange={(time) => onChange({ open: time })}
        />
        <span className="text-ink-3 text-label">às</span>
        <TimeInput
          aria-label={`${day}: fecha às`}
          value={close}
          onChange={(time) => onChange({ close: time })}
        />
        {onRemove && (
          <IconButton
            size="sm"
            aria-label={`${day}: remover ${open} às ${close}`}
            title="Remover"
            onClick={onRemove}
          >
            <X />
          </IconButton>
        )}
      </div>
      {hint && <p className="mt-0.5 text-caption text-ink-3">{hint}</p>}
    </div>
  );
}

interface TimeInputProps {
  'aria-label': string;
  value: string;
  /**
   * Not called for an empty value, which a time input reports while a part of the time is missing.
   * The callers can therefore store what they get without checking it.
   */
  onChange: (time: string) => void;
}

/** Shows an input for a time. While the input is empty, the last complete time is kept. */
function TimeInput({ onChange, ...rest }: TimeInputProps) {
  return (
    <Input
      {...rest}
      type="time"
      required
      onChange={({ target }) => target.value && onChange(target.value)}
      className="w-auto px-2 tabular-nums [&::-webkit-calendar-picker-indicator]:hidden"
    />
  );
}
