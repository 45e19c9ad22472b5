/*
 * Lets the user narrow the purchase list. The search field is there on every screen; supplier and
 * period stand beside it on desktops, and elsewhere move into a sheet behind a button whose badge
 * counts them. The values live in `filters`, so both layouts show the same choices. Only whether
 * the sheet is open is kept here.
 */
import { lateSheet, SearchInput, Select, ToolbarButton, useIsDesktop } from '@torvi/ui';
import { useId, useState } from 'react';
import { SupplierPicker } from '#features/suppliers/shared/SupplierPicker.tsx';
import Funnel from '~icons/ph/funnel';
import { purchasePeriods } from './purchaseFilters.ts';
import type { PurchaseFilterState } from './usePurchaseFilters.ts';

/**
 * The dynamic import keeps the code of the sheet out of the toolbar's own module. The function
 * picks the named export, because the import yields the whole module.
 */
const PurchaseFilterSheet = lateSheet(
  async () => (await import('./PurchaseFilterSheet.tsx')).PurchaseFilterSheet,
);

/** Shows the search field and the filters. On phones, a button opens the filters in a sheet. */
export function PurchaseToolbar({ filters }: { filters: PurchaseFilterState }) {
  const isDesktop = useIsDesktop();
  // Ties the hidden label to the picker, with an id that stays unique on the page.
  const supplierId = useId();
  const [isFiltering, setFiltering] = useState(false);
  return (
    <div className="flex items-center gap-2 max-lg:px-4">
      <SearchInput
        aria-label="Buscar compras"
        placeholder="Número, nota, fornecedor ou item"
        value={filters.text}
        onChange={filters.setText}
        className="min-w-0 grow lg:max-w-86"
      />
      {isDesktop ? (
        <>
          <div className="w-64">
            <label htmlFor={supplierId} className="sr-only">
              Fornecedor
            </label>
            <SupplierPicker
              id={supplierId}
              placeholder="Todos os fornecedores"
              value={filters.supplierId}
              valueName={filters.supplierName}
              onChange={(supplier) => filters.setSupplier(supplier?.id ?? null)}
            />
          </div>
          <Select
            aria-label="Período"
            value={filters.period}
            onChange={({ target }) => {
              // The DOM gives a plain string. Looking it up in the list turns it into a valid
              // period without a cast, and a value that isn't in the list changes nothing.
              const chosen = purchasePeriods.find(({ value }) => value === target.value);
              if (chosen) filters.setPeriod(chosen.value);
            }}
            className="w-48"
          >
            {purchasePeriods.map(({ value, label }) => (
              <option key={value} value={value}>
                {label}
              </option>
            ))}
          </Select>
        </>
      ) : (
        <>
          <ToolbarButton
            label="Filtros"
            icon={<Funnel />}
            badge={filters.count}
            onClick={() => setFiltering(true)}
          />
          <PurchaseFilterSheet open={isFiltering} onOpenChange={setFiltering} filters={filters} />
        </>
      )}
    </div>
  );
}
