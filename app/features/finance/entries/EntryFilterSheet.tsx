/*
 * Shows a form with the entry filters, held as a draft until it is submitted. The fields get the
 * draft as `values` and send back partial changes, which are merged into it; submitting passes the
 * draft to `filters.change` and closes the sheet. Phones also get the type and period here, while
 * desktops get only account, category, supplier and the DRE line. Clearing skips the draft and
 * applies a set of empty values directly.
 */
import { dreGroupLabels, monthRange } from '@torvi/contracts';
import {
  Button,
  Chip,
  Field,
  FormSheet,
  SegmentedControl,
  SelectField,
  useIsDesktop,
} from '@torvi/ui';
import { useState } from 'react';
import { DayRangeFields } from '#core/period/DayRangeFields.tsx';
import { useSupplier } from '#features/suppliers/api/suppliers.ts';
import { SupplierPicker } from '#features/suppliers/shared/SupplierPicker.tsx';
import { useAccountList } from '../api/accounts.ts';
import { useFinanceCategories } from '../api/categories.ts';
import { CategoryOptions } from '../shared/CategoryOptions.tsx';
import { type EntryFilters, ignoresPeriod } from '../shared/entryFilters.ts';
import { MonthPicker } from '../shared/MonthPicker.tsx';
import { useSupplierAccess } from '../shared/useSupplierAccess.ts';
import { DateFieldSelect } from './EntryPeriod.tsx';
import { EntryTypeControl } from './EntryTypeControl.tsx';
import type { EntryFilterState } from './useEntryFilters.ts';

interface EntryFilterSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  filters: EntryFilterState;
}

/**
 * An empty string means that the filter is off. This differs from `none`, which the account and
 * category lists offer for entries that have no account or category.
 */
const noRecords = { accountId: '', categoryId: '', supplierId: '', dreGroup: '' } as const;
/**
 * An empty `from` is what puts the period in month mode, so spreading this object is enough to
 * leave a range of days.
 */
const noRange = { from: '', to: '' };

/** Edits a copy of the filters, which takes effect only when the user confirms. */
export function EntryFilterSheet({ open, onOpenChange, filters }: EntryFilterSheetProps) {
  const isPhone = !useIsDesktop();
  const { currentMonth } = filters;
  // `useState` reads the filters only on the first render of a mounted sheet. Filter changes made
  // elsewhere after that don't reach the copy.
  const [copy, setCopy] = useState(filters.values);
  // Merges a partial change, so a field passes only the keys it affects. It can pass several that
  // must change together, as the type control does with `type` and `categoryId`.
  const set = (changes: Partial<EntryFilters>) => setCopy({ ...copy, ...changes });

  // The search text `q` is dropped because this form has no field for it. The copy may hold an
  // older text, and applying it would overwrite what the user has typed in the search since. For
  // the same reason, clearing the filters here leaves the search as it is.
  function apply({ q: _, ...changes }: Partial<EntryFilters>) {
    filters.change(changes);
    onOpenChange(false);
  }
  // Resets only what the sheet itself can edit. On desktops the type and period have controls
  // outside it, so they keep their values. The situation isn't listed and so stays the same on
  // both.
  const nothing: Partial<EntryFilters> = {
    ...noRecords,
    ...(isPhone && { type: 'all', dateField: 'due', month: currentMonth, ...noRange }),
  };

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title="Filtros"
      submitLabel="Ver resultados"
      onSubmit={() => apply(copy)}
      otherAction={
        <Button variant="outline" size="lg" onClick={() => apply(nothing)}>
          Limpar
        </Button>
      }
    >
      {isPhone && (
        <>
          <EntryTypeControl values={copy} onChange={set} />
          {ignoresPeriod(copy) ? (
            <p className="text-label text-ink-2">Nesta situação a lista mostra todos os meses.</p>
          ) : (
            <PeriodFields values={copy} onChange={set} currentMonth={currentMonth} />
          )}
        </>
      )}
      <RecordFields values={copy} onChange={set} />
    </FormSheet>
  );
}

interface FieldsProps {
  values: EntryFilters;
  onChange: (changes: Partial<EntryFilters>) => void;
}

function PeriodFields({ values, onChange, currentMonth }: FieldsProps & { currentMonth: string }) {
  // `from` decides the mode: if it is set, the range of days counts, otherwise the month. `month`
  // is kept while a range is active, so that switching back shows the month chosen before.
  const { from, to, month } = values;
  return (
    <section className="grid grid-cols-1 gap-3">
      <DateFieldSelect values={values} onChange={onChange} />
      <SegmentedControl
        aria-label="Tipo de período"
        value={from ? 'days' : 'month'}
        onChange={(kind) => {
          // Going to days starts at the first day given by `monthRange` for the chosen month and
          // leaves `to` alone. While `to` is empty, the fields below show `from` as the end too,
          // so the range begins as a single day.
          if (kind === 'month') onChange(noRange);
          // A click on the option that is already selected is ignored, since it would reset the chosen days.
          else if (!from) onChange({ from: monthRange(month).from });
        }}
        options={[
          { value: 'month', label: 'Mês' },
          { value: 'days', label: 'Datas' },
        ]}
      />
      {from ? (
        <DayRangeFields
          from={from}
          to={to || from}
          onChange={({ from: first, to: last }) => {
            // Keeps the end from falling before the start. With a range from the 5th to the 10th,
            // choosing the 20th as start moves the end to the 20th as well; choosing the 7th
            // leaves it at the 10th. An empty end stays empty, which stands for one day.
            if (first) onChange({ from: first, to: to && to < first ? first : to });
            // An end before the start is stored as empty. With a start on the 10th, choosing the
            // 8th gives an empty `to`, which is displayed as the 10th.
            if (last) onChange({ to: last >= from ? last : '' });
          }}
        />
      ) : (
        <>
          <MonthPicker value={month} onChange={(chosen) => onChange({ month: chosen })} />
          {month !== currentMonth && (
            <Button
              variant="link"
              className="justify-self-start"
              onClick={() => onChange({ month: currentMonth })}
            >
              Voltar para o mês atual
            </Button>
          )}
        </>
      )}
    </section>
  );
}

function RecordFields({ values, onChange }: FieldsProps) {
  const { accountId, categoryId, supplierId, dreGroup, type } = values;
  // Archived accounts are included because old entries may still belong to them; their options
  // carry a suffix to tell them apart.
  const accounts = useAccountList({ includeArchived: true }).data?.accounts ?? [];
  const categories = useFinanceCategories().data ?? [];
  const seesSuppliers = useSupplierAccess();
  // The filter holds only the supplier's id, so the record is fetched to give the picker a name to
  // display. Without access to suppliers, the hook gets undefined instead of the id, and the
  // picker isn't rendered.
  const supplier = useSupplier(seesSuppliers ? supplierId : undefined).data;

  // The DRE line has no field to choose it here. It appears as a chip only while it is set, and
  // can only be removed.
  return (
    <>
      <SelectField
        label="Conta"
        value={accountId}
        onChange={({ target }) => onChange({ accountId: target.value })}
      >
        <option value="">Todas as contas</option>
        <option value="none">Sem conta</option>
        {accounts.map(({ id, name, isActive }) => (
          <option key={id} value={id}>
            {isActive ? name : `${name} (arquivada)`}
          </option>
        ))}
      </SelectField>
      <SelectField
        label="Categoria"
        value={categoryId}
        onChange={({ target }) => onChange({ categoryId: target.value })}
      >
        <option value="">Todas as categorias</option>
        <option value="none">Sem categoria</option>
        <CategoryOptions categories={categories} type={type} />
      </SelectField>
      {seesSuppliers && (
        <Field label="Fornecedor">
          {(control) => (
            <SupplierPicker
              {...control}
              placeholder="Todos os fornecedores"
              value={supplierId}
              valueName={supplier?.name}
              onChange={(picked) => onChange({ supplierId: picked?.id ?? '' })}
            />
          )}
        </Field>
      )}
      {dreGroup && (
        <Chip
          tone="primary"
          className="justify-self-start"
          removeLabel="Remover filtro da linha do DRE"
          onRemove={() => onChange({ dreGroup: '' })}
        >
          {`Linha do DRE: ${dreGroupLabels[dreGroup]}`}
        </Chip>
      )}
    </>
  );
}
