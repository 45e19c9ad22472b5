import { Input, PhoneInput } from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import type { Form } from '#core/form/useForm.ts';
import type { SupplierFormValues } from './supplierForm.ts';

export function ContactFields({ form }: { form: Form<SupplierFormValues> }) {
  return (
    <div className="grid grid-cols-1 gap-4 md:grid-cols-2 md:gap-x-3">
      <FormField form={form} name="contactName" label="Pessoa de contato">
        {(control) => (
          <Input
            {...control}
            {...form.text('contactName')}
            autoComplete="off"
            maxLength={120}
            placeholder="Quem atende você"
          />
        )}
      </FormField>
      <FormField form={form} name="whatsapp" label="WhatsApp">
        {(control) => (
          <PhoneInput
            {...control}
            {...form.value('whatsapp')}
            autoComplete="off"
            placeholder="(11) 98888-7777"
          />
        )}
      </FormField>
      <FormField form={form} name="phone" label="Telefone">
        {(control) => (
          <PhoneInput
            {...control}
            {...form.value('phone')}
            autoComplete="off"
            placeholder="(11) 3333-4444"
          />
        )}
      </FormField>
      <FormField form={form} name="email" label="E-mail">
        {(control) => (
          <Input
            {...control}
            {...form.text('email')}
            type="email"
            autoComplete="off"
            maxLength={254}
            placeholder="vendas@malharia.com.br"
          />
        )}
      </FormField>
    </div>
  );
}
