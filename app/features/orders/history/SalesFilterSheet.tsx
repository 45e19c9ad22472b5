import { paymentMethodLabels } from '@torvi/contracts';
import { Button, FormSheet, OptionCards, SegmentedControl, SelectField } from '@torvi/ui';
import { useState } from 'react';
import { DayRangeFields } from '#core/period/DayRangeFields.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useTeamPeople } from '#features/team/api/members.ts';
import { allSales, type SalesFilters, salesPeriods } from './salesFilters.ts';

interface SalesFilterSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  value: SalesFilters;
  onApply: (filters: SalesFilters) => void;
  showsSeller: boolean;
}

/** Edits the filters of the sales history. Changes have no effect until the user applies them. */
export function SalesFilterSheet({
  open,
  onOpenChange,
  value,
  onApply,
  showsSeller,
}: SalesFilterSheetProps) {
  const { methods } = useMe().company.settings.payment;
  const people = useTeamPeople(open && showsSeller);
  const [filters, setFilters] = useState(value);
  const set = (changes: Partial<SalesFilters>) => setFilters({ ...filters, ...changes });

  const { period, from, to } = filters;
  const isReversed = from !== '' && to !== '' && from > to;
  const isComplete = period !== 'custom' || (from !== '' && to !== '' && !isReversed);
  const types = [...new Set(methods.map(({ type }) => type))];

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title="Filtrar vendas"
      submitLabel="Aplicar filtros"
      canSubmit={isComplete}
      onSubmit={() => onApply(filters)}
      otherAction={
        <Button variant="outline" size="lg" onClick={() => onApply(allSales)}>
          Limpar
        </Button>
      }
    >
      <section className="grid grid-cols-1 gap-2">
        <h3 className="text-label font-medium">Período</h3>
        <OptionCards
          aria-label="Período"
          columns={3}
          value={period}
          onChange={(chosen) => set({ period: chosen })}
          options={salesPeriods.map(({ value: preset, label }) => ({ value: preset, label }))}
        />
      </section>
      {period === 'custom' && (
        <DayRangeFields
          from={from}
          to={to}
          maxFrom={to}
          error={isReversed && 'Data final antes da inicial'}
          onChange={set}
        />
      )}
      <SelectField
        label="Forma de pagamento"
        value={filters.method}
        onChange={(event) => set({ method: event.target.value })}
      >
        <option value="">Todas</option>
        {types.map((type) => (
          <option key={type} value={type}>
            {paymentMethodLabels[type]}
          </option>
        ))}
      </SelectField>
      {showsSeller && (
        <SelectField
          label="Vendedor(a)"
          value={filters.seller}
          onChange={(event) => set({ seller: event.target.value })}
        >
          <option value="">Toda a equipe</option>
          {people.data?.map(({ userId, name }) => (
            <option key={userId} value={userId}>
              {name}
            </option>
          ))}
        </SelectField>
      )}
      <section className="grid grid-cols-1 gap-2">
        <h3 className="text-label font-medium">Situação</h3>
        <SegmentedControl
          aria-label="Situação"
          value={filters.status}
          onChange={(status) => set({ status })}
          options={[
            { value: 'all', label: 'Todas' },
            { value: 'completed', label: 'Concluídas' },
            { value: 'canceled', label: 'Canceladas' },
          ]}
        />
      </section>
    </FormSheet>
  );
}
