/*
 * Offers the supplier and the period in a sheet that keeps no draft of its own. Both fields read
 * from `filters` and write straight back to it, so "Ver compras" has nothing to save and only
 * closes the sheet. "Limpar" appears while one of the two is set and resets just these, leaving
 * the search text and the status alone.
 */
import { Button, Field, OptionCards, Sheet } from '@torvi/ui';
import { SupplierPicker } from '#features/suppliers/shared/SupplierPicker.tsx';
import { purchasePeriods } from './purchaseFilters.ts';
import type { PurchaseFilterState } from './usePurchaseFilters.ts';

interface PurchaseFilterSheetProps {
  /**
   * The parent holds the open state. The sheet only asks for a change through `onOpenChange`.
   */
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /**
   * Must be the same state that the list uses, or choices made here wouldn't reach it.
   */
  filters: PurchaseFilterState;
}

/** Edits the filters of the list on phones. Each change applies immediately. */
export function PurchaseFilterSheet({ open, onOpenChange, filters }: PurchaseFilterSheetProps) {
  // If the picker is emptied, there is no supplier to take an id from, so `null` is passed on to
  // remove the filter.
  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      title="Filtrar compras"
      footer={
        <>
          {filters.count > 0 && (
            <Button variant="outline" size="lg" onClick={filters.clearCounted}>
              Limpar
            </Button>
          )}
          <Button size="lg" className="grow" onClick={() => onOpenChange(false)}>
            Ver compras
          </Button>
        </>
      }
    >
      <div className="grid grid-cols-1 gap-5">
        <Field label="Fornecedor">
          {(control) => (
            <SupplierPicker
              {...control}
              placeholder="Todos os fornecedores"
              value={filters.supplierId}
              valueName={filters.supplierName}
              onChange={(supplier) => filters.setSupplier(supplier?.id ?? null)}
            />
          )}
        </Field>
        <section className="grid grid-cols-1 gap-2">
          <h3 className="text-label font-medium">Período (pela emissão da nota)</h3>
          <OptionCards
            aria-label="Período (pela emissão da nota)"
            columns={2}
            value={filters.period}
            onChange={filters.setPeriod}
            options={purchasePeriods}
          />
        </section>
      </div>
    </Sheet>
  );
}
