import { entryDateFieldLabels, entryDateFields } from '@torvi/contracts';
import { Chip, Select } from '@torvi/ui';
import { type EntryFilters, ignoresPeriod } from '../shared/entryFilters.ts';
import { MonthPicker } from '../shared/MonthPicker.tsx';
import { rangeText } from './entryQuery.ts';
import type { EntryFilterState } from './useEntryFilters.ts';

type ChangeFilters = (changes: Partial<EntryFilters>) => void;

interface PeriodProps {
  values: EntryFilters;
  onChange: ChangeFilters;
}

/**
 * Selects the month above the list on phones. If the user has filtered by a range of days, shows this range instead.
 */
export function PhonePeriod({ filters }: { filters: EntryFilterState }) {
  const { values, change } = filters;
  const frame = 'border-b border-line';
  if (values.from && !ignoresPeriod(values)) {
    return (
      <div className={`flex min-h-11 items-center justify-center ${frame}`}>
        <RangeChip values={values} onChange={change} />
      </div>
    );
  }
  return (
    <MonthPicker
      value={values.month}
      onChange={(month) => change({ month })}
      disabled={ignoresPeriod(values)}
      label={monthLabel(values, 'Vencem hoje')}
      className={`rounded-none inset-ring-0 px-1.5 ${frame}`}
    />
  );
}

/**
 * Selects the month, and which date of an entry must be in this month, such as the due date. If the list is filtered by
 * a range of days, this range can be removed here.
 */
export function PeriodControls({ values, onChange }: PeriodProps) {
  return (
    // On narrow desktops, these controls are in a separate row below the search.
    <div className="flex items-center gap-2 lg:max-xl:order-last">
      {values.from && !ignoresPeriod(values) ? (
        <RangeChip values={values} onChange={onChange} />
      ) : (
        <MonthPicker
          value={values.month}
          onChange={(month) => onChange({ month })}
          disabled={ignoresPeriod(values)}
          label={monthLabel(values, 'Todos os meses')}
        />
      )}
      <DateFieldSelect values={values} onChange={onChange} className="w-40 shrink-0" />
    </div>
  );
}

export function DateFieldSelect({
  values,
  onChange,
  className,
}: PeriodProps & { className?: string }) {
  return (
    <Select
      aria-label="Data usada no período"
      value={values.dateField}
      disabled={ignoresPeriod(values)}
      onChange={({ target }) => {
        const dateField = entryDateFields.find((field) => field === target.value);
        if (dateField) onChange({ dateField });
      }}
      className={className}
    >
      {entryDateFields.map((field) => (
        <option key={field} value={field}>
          {entryDateFieldLabels[field]}
        </option>
      ))}
    </Select>
  );
}

function RangeChip({ values, onChange }: PeriodProps) {
  return (
    <Chip
      tone="primary"
      removeLabel="Voltar para o mês"
      onRemove={() => onChange({ from: '', to: '' })}
    >
      {rangeText(values)}
    </Chip>
  );
}

function monthLabel(values: EntryFilters, today: string): string | undefined {
  if (!ignoresPeriod(values)) return undefined;
  return values.situation === 'hoje' ? today : 'Todos os meses';
}
