import { Button, Checkbox, Field, Input, PasswordInput, PhoneInput } from '@torvi/ui';
import { paths } from '#core/navigation/paths.ts';
import ArrowLeft from '~icons/ph/arrow-left';
import { AuthForm } from '../AuthForm.tsx';
import { MessageBox } from '../MessageBox.tsx';
import { PasswordStrength } from '../PasswordStrength.tsx';
import type { SignupStepProps } from './signupForm.ts';

interface OwnerStepProps extends SignupStepProps {
  isRunning: boolean;
  onSubmit: () => Promise<void>;
  onBack: () => void;
}

export function OwnerStep({
  values,
  errors,
  onChange,
  isRunning,
  onSubmit,
  onBack,
}: OwnerStepProps) {
  return (
    <AuthForm onSubmit={onSubmit}>
      <Field label="Seu nome" required error={errors.name}>
        {(control) => (
          <Input
            {...control}
            name="name"
            autoComplete="name"
            inputSize="lg"
            autoFocus
            value={values.name}
            onChange={(event) => onChange('name', event.target.value)}
          />
        )}
      </Field>
      <Field
        label="WhatsApp"
        hint="Usado como contato do seu catálogo online."
        error={errors.phone}
      >
        {(control) => (
          <PhoneInput
            {...control}
            name="tel"
            autoComplete="tel"
            inputSize="lg"
            placeholder="(11) 99999-9999"
            value={values.phone}
            onChange={(digits) => onChange('phone', digits)}
          />
        )}
      </Field>
      <Field label="E-mail" required error={errors.email}>
        {(control) => (
          <Input
            {...control}
            type="email"
            name="email"
            autoComplete="email"
            inputSize="lg"
            value={values.email}
            onChange={(event) => onChange('email', event.target.value)}
          />
        )}
      </Field>
      <div className="grid gap-2.5">
        <Field label="Crie uma senha" required error={errors.password}>
          {(control) => (
            <PasswordInput
              {...control}
              name="new-password"
              autoComplete="new-password"
              inputSize="lg"
              value={values.password}
              onChange={(event) => onChange('password', event.target.value)}
            />
          )}
        </Field>
        <PasswordStrength value={values.password} />
      </div>
      <Field error={errors.acceptTerms}>
        {(control) => (
          <Checkbox
            {...control}
            checked={values.acceptTerms}
            onCheckedChange={(isAccepted) => onChange('acceptTerms', isAccepted)}
            label={<AcceptanceText />}
          />
        )}
      </Field>
      {errors.form && <MessageBox tone="danger">{errors.form}</MessageBox>}
      <div className="grid gap-2">
        <Button type="submit" size="lg" block loading={isRunning}>
          Criar minha loja
        </Button>
        <Button variant="ghost" block leftIcon={<ArrowLeft />} onClick={onBack}>
          Voltar
        </Button>
      </div>
    </AuthForm>
  );
}

/** The documents open beside the form, which would lose what was typed. */
function AcceptanceText() {
  const link = 'font-medium text-primary-strong underline-offset-3 hover:underline';
  return (
    <>
      Li e aceito os{' '}
      <a href={paths.terms} target="_blank" rel="noreferrer" className={link}>
        Termos de uso
      </a>{' '}
      e a{' '}
      <a href={paths.privacyPolicy} target="_blank" rel="noreferrer" className={link}>
        Política de privacidade
      </a>
      .
    </>
  );
}
