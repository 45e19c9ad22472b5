import { businessSegments } from '@torvi/contracts';
import { Button, Field, Input, Select } from '@torvi/ui';
import Storefront from '~icons/ph/storefront';
import { AuthForm } from '../AuthForm.tsx';
import type { SignupStepProps } from './signupForm.ts';

interface StoreStepProps extends SignupStepProps {
  onSubmit: () => void;
}

export function StoreStep({ values, errors, onChange, onSubmit }: StoreStepProps) {
  return (
    <AuthForm onSubmit={onSubmit}>
      <Field label="Nome da loja" required error={errors.storeName}>
        {(control) => (
          <Input
            {...control}
            name="organization"
            autoComplete="organization"
            inputSize="lg"
            leading={<Storefront />}
            placeholder="Ex.: Torvifitwear"
            autoFocus
            value={values.storeName}
            onChange={(event) => onChange('storeName', event.target.value)}
          />
        )}
      </Field>
      <Field
        label="O que você vende?"
        required
        hint="Criamos categorias iniciais para você. Dá para mudar depois."
        error={errors.segment}
      >
        {(control) => (
          <Select
            {...control}
            required
            placeholder="Escolha o segmento"
            className="h-12"
            value={values.segment}
            onChange={(event) => onChange('segment', event.target.value)}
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
    </AuthForm>
  );
}
