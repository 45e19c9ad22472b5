/*
 * Lays out the name, document and legal name of the supplier form. Values live in the form it is
 * given, and the caller's children go right below the first two fields, so that a warning about
 * the document stands next to it.
 */
import { maxLegalNameLength, maxNameLength } from '@torvi/contracts';
import { TaxIdInput } from '@torvi/ui';
import type { ReactNode } from 'react';
import { FormField } from '#core/form/FormField.tsx';
import { TextField } from '#core/form/TextField.tsx';
import type { Form } from '#core/form/useForm.ts';
import type { SupplierFormValues } from './supplierForm.ts';

interface IdentityFieldsProps {
  form: Form<SupplierFormValues>;
  isNew: boolean;
  /** Hint or warning below the CPF/CNPJ field. */
  children: ReactNode;
}

export function IdentityFields({ form, isNew, children }: IdentityFieldsProps) {
  // Only a new supplier gets the focus on its name. In the document field, the props from
  // form.value are spread last, so they win over equal ones from control.
  return (
    <>
      <div className="grid grid-cols-1 gap-4 md:grid-cols-2 md:gap-x-3">
        <TextField
          form={form}
          name="name"
          label="Nome"
          required
          autoFocus={isNew}
          maxLength={maxNameLength}
          placeholder="Malharia Serra Azul"
        />
        <FormField form={form} name="document" label="CNPJ ou CPF" hint="Aceita o CNPJ com letras.">
          {(control) => <TaxIdInput {...control} {...form.value('document')} />}
        </FormField>
      </div>
      {children}
      <TextField
        form={form}
        name="legalName"
        label="Razão social"
        maxLength={maxLegalNameLength}
        placeholder="Como aparece na nota"
      />
    </>
  );
}
