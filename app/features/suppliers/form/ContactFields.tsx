/*
 * Lays out the contact part of the supplier form: person, WhatsApp, phone and e-mail. Each field
 * is bound to the shared form by the name of its value, so typed text and faults stay in the form
 * and this component keeps no state.
 */
import { maxNameLength } from '@torvi/contracts';
import { EmailField } from '#core/form/EmailField.tsx';
import { PhoneField } from '#core/form/PhoneField.tsx';
import { TextField } from '#core/form/TextField.tsx';
import type { Form } from '#core/form/useForm.ts';
import type { SupplierFormValues } from './supplierForm.ts';

export function ContactFields({ form }: { form: Form<SupplierFormValues> }) {
  return (
    <div className="grid grid-cols-1 gap-4 md:grid-cols-2 md:gap-x-3">
      <TextField
        form={form}
        name="contactName"
        label="Pessoa de contato"
        maxLength={maxNameLength}
        placeholder="Quem atende você"
      />
      <PhoneField form={form} name="whatsapp" label="WhatsApp" />
      <PhoneField form={form} name="phone" label="Telefone" isLandline />
      <EmailField form={form} name="email" label="E-mail" placeholder="vendas@malharia.com.br" />
    </div>
  );
}
