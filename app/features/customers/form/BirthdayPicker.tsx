/*
 * Lets the user enter a birthday in three separate fields and reports it as one date string.
 * Incomplete input has no such string, so the parts are kept in local state and the parent hears
 * only of results that birthdayOf can express. Every edit goes through change, which corrects the
 * day, updates the fields and then reports.
 */
import { capitalize, digitsOnly, MONTH_NAMES, placeholderBirthYear } from '@torvi/contracts';
import { Input, Select } from '@torvi/ui';
import { useState } from 'react';
import {
  birthdayOf,
  daysInMonth,
  readBirthday,
  type TypedBirthday,
  withValidDay,
} from './birthday.ts';

interface BirthdayPickerProps {
  /** Date as YYYY-MM-DD. Null: no birthday. */
  value: string | null;
  onChange: (value: string | null) => void;
  /**
   * Goes to the day field, the first of the three, so an outside label leads there.
   */
  id: string;
  'aria-invalid'?: true | undefined;
  'aria-describedby'?: string | undefined;
}

/** Asks for day and month of birth. The year is optional. */
export function BirthdayPicker({ value, onChange, id, ...field }: BirthdayPickerProps) {
  // Reads value on the first render only. From then on the fields follow what the user types.
  const [typed, setTyped] = useState(() => readBirthday(value));
  const { day, month, year } = typed;
  // Judges complete years only, so the field isn't marked while the user is still typing. A future
  // year such as 9999 is marked, but this flag alone doesn't stop change from reporting.
  const isOddYear =
    year.length === 4 &&
    (Number(year) <= placeholderBirthYear || Number(year) > new Date().getFullYear());

  // Undefined and null differ here: undefined means nothing to report, so the parent keeps its
  // previous value, while null is passed on and removes the birthday. A simple truthiness check
  // would lose that removal.
  function change(changes: Partial<TypedBirthday>) {
    const next = withValidDay({ ...typed, ...changes });
    setTyped(next);
    const birthday = birthdayOf(next);
    if (birthday !== undefined) onChange(birthday);
  }

  /** Clears a year with fewer than four digits when the field loses focus, since it wouldn't be saved. */
  function leaveYear() {
    // For example, "19" is cleared, while "1990" and an empty year stay.
    if (year.length > 0 && year.length < 4) change({ year: '' });
  }

  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would bring a look of its own.
    <div
      role="group"
      aria-label="Data de aniversário"
      className="grid grid-cols-[1fr_1.7fr_0.95fr] gap-2 *:bg-position-[right_0.5rem_center] *:px-3"
    >
      <Select
        {...field}
        id={id}
        aria-label="Dia"
        value={day}
        onChange={(event) => change({ day: event.target.value })}
      >
        <option value="">Dia</option>
        {Array.from({ length: daysInMonth(typed) }, (_, at) => at + 1).map((each) => (
          <option key={each} value={each}>
            {each}
          </option>
        ))}
      </Select>
      <Select
        {...field}
        aria-label="Mês"
        value={month}
        onChange={(event) => change({ month: event.target.value })}
      >
        <option value="">Mês</option>
        {MONTH_NAMES.map((name, at) => (
          <option key={name} value={at + 1}>
            {capitalize(name)}
          </option>
        ))}
      </Select>
      <Input
        {...field}
        aria-label="Ano (opcional)"
        aria-invalid={field['aria-invalid'] || isOddYear || undefined}
        placeholder="Ano"
        inputMode="numeric"
        autoComplete="off"
        maxLength={4}
        value={year}
        onChange={(event) => change({ year: digitsOnly(event.target.value).slice(0, 4) })}
        onBlur={leaveYear}
        onKeyDown={(event) => {
          // Enter can submit the form without the field losing focus, so the clean-up on blur
          // wouldn't run first. With "19" typed, this stops the submission and clears the year; an
          // empty or complete year lets Enter through.
          if (event.key !== 'Enter' || year === '' || year.length === 4) return;
          event.preventDefault();
          leaveYear();
        }}
      />
    </div>
  );
}
