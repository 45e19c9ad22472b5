import { Button, Checkbox, Field, Form, InputField, PasswordField, PhoneInput } from '@torvi/ui';
import { FormFault } from '#core/form/FormFault.tsx';
import { paths } from '#core/navigation/paths.ts';
import { PasswordStrength } from '#core/session/PasswordStrength.tsx';
import ArrowLeft from '~icons/ph/arrow-left';
import type { OwnerForm } from './signupForm.ts';

interface OwnerStepProps {
  form: OwnerForm;
  isSending: boolean;
  onSubmit: () => void;
  onBack: () => void;
}

export function OwnerStep({ form, isSending, onSubmit, onBack }: OwnerStepProps) {
  return (
    <Form onSubmit={onSubmit} isSending={isSending} className="gap-4.5">
      <InputField
        label="Seu nome"
        required
        error={form.errors['name']}
        {...form.text('name')}
        name="name"
        autoComplete="name"
        inputSize="lg"
        autoFocus
      />
      <Field
        label="WhatsApp"
        hint="Usado como contato do seu catálogo online."
        error={form.errors['phone']}
      >
        {(control) => (
          <PhoneInput
            {...control}
            {...form.value('phone')}
            name="tel"
            autoComplete="tel"
            inputSize="lg"
            placeholder="(11) 99999-9999"
          />
        )}
      </Field>
      <InputField
        label="E-mail"
        required
        error={form.errors['email']}
        {...form.text('email')}
        type="email"
        name="email"
        autoComplete="email"
        inputSize="lg"
      />
      <div className="grid gap-2.5">
        <PasswordField
          label="Crie uma senha"
          required
          error={form.errors['password']}
          {...form.text('password')}
          name="new-password"
          autoComplete="new-password"
          inputSize="lg"
        />
        <PasswordStrength value={form.values.password} />
      </div>
      <Field error={form.errors['acceptTerms']}>
        {(control) => (
          <Checkbox
            {...control}
            checked={form.values.acceptTerms}
            onCheckedChange={(isAccepted) => form.set({ acceptTerms: isAccepted })}
            label={<AcceptanceText />}
          />
        )}
      </Field>
      <FormFault form={form} />
      <div className="grid gap-2">
        <Button type="submit" size="lg" block loading={isSending}>
          Criar minha loja
        </Button>
        <Button variant="ghost" block leftIcon={<ArrowLeft />} onClick={onBack}>
          Voltar
        </Button>
      </div>
    </Form>
  );
}

/**
 * Shows the text with links to the legal documents. They open in new tabs, because the form would otherwise lose its
 * values.
 */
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
