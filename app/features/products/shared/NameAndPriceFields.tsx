import { maxNameLength } from '@torvi/contracts';
import { Input, MoneyInput } from '@torvi/ui';
import { useRef } from 'react';
import { FormField } from '#core/form/FormField.tsx';
import type { Form } from '#core/form/useForm.ts';

type NameAndPrice = Form<{ name: string; priceCents: number }>;

interface NameAndPriceFieldsProps {
  form: Pick<NameAndPrice, 'values' | 'errors' | 'leave' | 'text' | 'value'>;
}

/** Shows the two required fields of a new product. */
export function NameAndPriceFields({ form }: NameAndPriceFieldsProps) {
  const priceField = useRef<HTMLInputElement>(null);
  return (
    <>
      <FormField form={form} name="name" label="Nome do produto" required>
        {(control) => (
          <Input
            {...control}
            {...form.text('name')}
            autoFocus
            maxLength={maxNameLength}
            autoComplete="off"
            enterKeyHint="next"
            placeholder="Ex.: Top nadador preto"
            onKeyDown={(event) => {
              // Enter in the name field must not submit the form, because the price is still missing.
              if (event.key !== 'Enter') return;
              event.preventDefault();
              // After a product was created, the name field is empty. Pressing Enter again then doesn't move the focus.
              if (form.values.name.trim()) priceField.current?.focus();
            }}
          />
        )}
      </FormField>
      <FormField form={form} name="priceCents" label="Preço de venda" required>
        {(control) => (
          <MoneyInput
            {...control}
            {...form.value('priceCents')}
            ref={priceField}
            allowEmpty
            enterKeyHint="done"
          />
        )}
      </FormField>
    </>
  );
}
