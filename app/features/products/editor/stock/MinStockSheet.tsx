/*
 * Lets the user type the minimum stock in a small sheet, with a line below the input that tells
 * what the number leads to. Submitting passes the changes to `onSave`; storing them and closing
 * the sheet is left to the caller.
 */
import { isFractionalUnit } from '@torvi/contracts';
import { FormSheet, remountOnOpen } from '@torvi/ui';
import { useForm } from '#core/form/useForm.ts';
import { QtyInput } from '#core/quantity/QtyInput.tsx';
import { formatStockQty } from '#core/quantity/quantities.ts';

interface MinStockSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /**
   * The current minimum. Null: no warning.
   */
  value: number | null;
  unit: string;
  /** Called with the new minimum. Null: no warning. Absent: the user hasn't changed the minimum. */
  onSave: (changes: { minStock?: number | null }) => void;
}

/**
 * Mounting anew on opening lets the form start from the current `value`, without leftovers of an
 * entry that was abandoned before.
 */
export const MinStockSheet = remountOnOpen(
  ({ open, onOpenChange, value, unit, onSave }: MinStockSheetProps) => {
    // The input works with 0 where the product has null, since both mean no warning. Submitting
    // turns 0 back into null: null starts as 0 and returns as null, while a typed 5 stays 5.
    const form = useForm(() => ({ minimum: value ?? 0 }));
    const { minimum } = form.values;
    return (
      <FormSheet
        open={open}
        onOpenChange={onOpenChange}
        size="sm"
        title="Estoque mínimo"
        description="Quando o saldo chegar nesse número, o produto aparece como “Estoque baixo” e você recebe um aviso."
        submitLabel="Salvar"
        onSubmit={form.submit(() =>
          onSave(form.changes((typed) => ({ minStock: typed.minimum || null }))),
        )}
      >
        <div className="grid justify-items-center gap-2">
          <QtyInput
            {...form.value('minimum')}
            size="lg"
            aria-label="Estoque mínimo"
            autoFocus
            fractional={isFractionalUnit(unit)}
          />
          <p className="text-caption text-ink-3">
            {minimum > 0
              ? `Alerta com ${formatStockQty(minimum, unit)} ou menos`
              : 'Sem alerta de estoque baixo'}
          </p>
        </div>
      </FormSheet>
    );
  },
);
