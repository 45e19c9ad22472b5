/*
 * Provides the supplier and notes fields that several finance forms can share. Each takes just the
 * part of a form it needs, so a form fits if it has the matching values.
 */
import { maxNotesLength } from '@torvi/contracts';
import { FormField } from '#core/form/FormField.tsx';
import { TextField } from '#core/form/TextField.tsx';
import type { Form } from '#core/form/useForm.ts';
import { SupplierPicker } from '#features/suppliers/shared/SupplierPicker.tsx';

interface SupplierChoice {
  supplierId: string;
  supplierName: string;
}

interface SupplierFieldProps {
  form: Pick<Form<SupplierChoice>, 'values' | 'set' | 'errors' | 'leave'>;
}

/**
 * Sets id and name in one call, so they can't drift apart; clearing the choice empties both. If
 * the form has an id without a name, the picker shows "Fornecedor atual" instead of a blank.
 */
export function SupplierField({ form }: SupplierFieldProps) {
  const { supplierId, supplierName } = form.values;
  return (
    <FormField form={form} name="supplierId" label="Fornecedor">
      {(control) => (
        <SupplierPicker
          {...control}
          placeholder="Nenhum"
          value={supplierId}
          valueName={supplierName || 'Fornecedor atual'}
          onChange={(supplier) =>
            form.set({ supplierId: supplier?.id ?? '', supplierName: supplier?.name ?? '' })
          }
        />
      )}
    </FormField>
  );
}

interface NotesFieldProps {
  form: Pick<Form<{ notes: string }>, 'values' | 'set' | 'errors' | 'leave'>;
}

export function NotesField({ form }: NotesFieldProps) {
  return (
    <TextField
      form={form}
      name="notes"
      label="Observação"
      rows={2}
      maxLength={maxNotesLength}
      placeholder="Opcional"
    />
  );
}
