import { businessSegments } from '@torvi/contracts';
import { Button, Field, Form, InputField, Select } from '@torvi/ui';
import Storefront from '~icons/ph/storefront';
import type { StoreForm } from './signupForm.ts';

interface StoreStepProps {
  form: StoreForm;
  onSubmit: () => void;
}

export function StoreStep({ form, onSubmit }: StoreStepProps) {
  return (
    <Form onSubmit={onSubmit} className="gap-4.5">
      <InputField
        label="Nome da loja"
        required
        error={form.errors['storeName']}
        {...form.text('storeName')}
        name="organization"
        autoComplete="organization"
        inputSize="lg"
        leading={<Storefront />}
        placeholder="Ex.: Torvifitwear"
        autoFocus
      />
      <Field
        label="O que você vende?"
        required
        hint="Criamos categorias iniciais para você. Dá para mudar depois."
        error={form.errors['segment']}
      >
        {(control) => (
          <Select
            {...control}
            {...form.text('segment')}
            required
            placeholder="Escolha o segmento"
            className="h-12"
          >
            {businessSegments.map(({ value, label }) => (
              <option key={value} value={value}>
                {label}
              </option>
            ))}
          </Select>
        )}
      </Field>
      <Button type="submit" size="lg" block>
        Continuar
      </Button>
    </Form>
  );
}
