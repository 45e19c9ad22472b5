/*
 * Lays out the period, search, method and provider filters of the charge list. It holds no state:
 * values come from the filters object and changes go straight back to its setters.
 */
import {
  maxChargeSearchLength,
  onlineMethodLabels,
  onlineMethods,
  paymentProviderLabels,
} from '@torvi/contracts';
import { FilterMenu, SearchInput } from '@torvi/ui';
import { paymentMethodIcons } from '#core/money/icons.ts';
import { PeriodFilter } from '#core/period/PeriodFilter.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import type { ChargeFilters } from './useChargeFilters.ts';

/**
 * Built once at module level, as the options depend on neither props nor the session.
 */
const methodOptions = onlineMethods.map((value) => {
  const Icon = paymentMethodIcons[value];
  return { value, label: onlineMethodLabels[value], icon: <Icon /> };
});
const providerOptions = [
  { value: 'mercadopago', label: paymentProviderLabels.mercadopago },
  { value: 'asaas', label: paymentProviderLabels.asaas },
] as const;

/**
 * The filters use an empty string for "no choice", while the menus use null. Values are therefore
 * converted in both directions: '' becomes null on the way in, and null becomes '' on the way out.
 */
export function ChargeToolbar({ filters }: { filters: ChargeFilters }) {
  const { timezone } = useMe().company;
  return (
    <div className="flex flex-wrap items-center gap-x-2 gap-y-2.5 max-lg:px-4">
      <PeriodFilter
        value={filters.period}
        onChange={filters.setPeriod}
        tz={timezone}
        className="max-lg:w-full"
      />
      <SearchInput
        aria-label="Buscar cobranças"
        placeholder="Buscar pedido ou cliente"
        maxLength={maxChargeSearchLength}
        value={filters.text}
        onChange={filters.setText}
        className="w-full lg:w-72"
      />
      <FilterMenu
        label="Forma"
        value={filters.method || null}
        options={methodOptions}
        onChange={(method) => filters.setMethod(method ?? '')}
      />
      <FilterMenu
        label="Provedor"
        value={filters.provider || null}
        options={providerOptions}
        onChange={(provider) => filters.setProvider(provider ?? '')}
      />
    </div>
  );
}
