import { maxNameLength } from '@torvi/contracts';
import { Input, MoneyInput } from '@torvi/ui';
import { useRef } from 'react';
import { FormField } from '#core/form/FormField.tsx';
import type { Form } from '#core/form/useForm.ts';

type NameAndPrice = Form<{ name: string; priceCents: number }>;

interface NameAndPriceFieldsProps {
  form: Pick<NameAndPrice, 'values' | 'errors' | 'leave' | 'text' | 'value'>;
}

/** All that a new product needs. */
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
              // Nobody gives the product away by pressing Enter before the price.
              if (event.key !== 'Enter') return;
              event.preventDefault();
              // Whoever pressed it once too often after the last product goes on with the next name.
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
