import { useMutation } from '@tanstack/react-query';
import { Button, Form, InputField } from '@torvi/ui';
import { useSearchParams } from 'react-router';
import { useForm } from '#core/form/useForm.ts';
import EnvelopeOpen from '~icons/ph/envelope-simple-open-fill';
import { AuthLayout } from '../AuthLayout.tsx';
import { BackToLogin } from '../BackToLogin.tsx';
import { Outcome } from '../Outcome.tsx';
import { publicCalls } from '../publicCalls.ts';

export function ForgotPasswordPage() {
  const [params] = useSearchParams();
  const form = useForm(() => ({ email: params.get('email') ?? '' }));
  const { email } = form.values;
  const link = useMutation({
    mutationFn: () => publicCalls.sendPasswordLink(email),
    onError: (failure) => form.refuse(failure, 'email'),
  });

  return (
    <AuthLayout
      title="Recuperar acesso"
      subtitle="Enviaremos um link para você criar uma nova senha."
      footer={<BackToLogin />}
    >
      {link.isSuccess ? (
        // The message must not reveal whether the e-mail address has an account.
        <Outcome tone="success" icon={<EnvelopeOpen />}>
          Se <b className="font-semibold">{email}</b> estiver cadastrado, você receberá um e-mail em
          instantes. Confira também a caixa de spam.
        </Outcome>
      ) : (
        <Form
          onSubmit={form.submit(() => link.mutate())}
          isSending={link.isPending}
          className="gap-4.5"
        >
          <InputField
            label="E-mail"
            error={form.errors['email']}
            {...form.text('email')}
            type="email"
            name="email"
            autoComplete="username"
            inputSize="lg"
            autoFocus
          />
          <Button type="submit" size="lg" block loading={link.isPending} disabled={!email}>
            Enviar link
          </Button>
        </Form>
      )}
    </AuthLayout>
  );
}
