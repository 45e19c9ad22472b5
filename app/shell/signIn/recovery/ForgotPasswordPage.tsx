import { Button, Field, Input } from '@torvi/ui';
import { useState } from 'react';
import { useSearchParams } from 'react-router';
import EnvelopeOpen from '~icons/ph/envelope-simple-open-fill';
import { AuthForm } from '../AuthForm.tsx';
import { AuthLayout } from '../AuthLayout.tsx';
import { BackToLogin } from '../BackToLogin.tsx';
import { Notice } from '../Notice.tsx';
import { publicCalls } from '../publicCalls.ts';
import { useSubmission } from '../useSubmission.ts';

export function ForgotPasswordPage() {
  const [params] = useSearchParams();
  const [email, setEmail] = useState(params.get('email') ?? '');
  const [isSent, setSent] = useState(false);
  const { run, isRunning, error } = useSubmission();

  const send = () =>
    run(async () => {
      await publicCalls.sendPasswordLink(email);
      setSent(true);
    });

  return (
    <AuthLayout
      title="Recuperar acesso"
      subtitle="Enviaremos um link para você criar uma nova senha."
      footer={<BackToLogin />}
    >
      {isSent ? (
        // It must not tell whether the address has an account.
        <Notice tone="success" icon={<EnvelopeOpen />}>
          Se <b className="font-semibold">{email}</b> estiver cadastrado, você receberá um e-mail em
          instantes. Confira também a caixa de spam.
        </Notice>
      ) : (
        <AuthForm onSubmit={send}>
          <Field label="E-mail" error={error}>
            {(control) => (
              <Input
                {...control}
                type="email"
                name="email"
                autoComplete="username"
                inputSize="lg"
                autoFocus
                value={email}
                onChange={(event) => setEmail(event.target.value)}
              />
            )}
          </Field>
          <Button type="submit" size="lg" block loading={isRunning} disabled={!email}>
            Enviar link
          </Button>
        </AuthForm>
      )}
    </AuthLayout>
  );
}
