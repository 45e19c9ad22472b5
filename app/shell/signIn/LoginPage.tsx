import { useMutation } from '@tanstack/react-query';
import { Button, buttonClasses, Form, InputField, late, PasswordField } from '@torvi/ui';
import { useState } from 'react';
import { Link, useNavigate, useSearchParams } from 'react-router';
import { useForm } from '#core/form/useForm.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { nextPath } from '#core/session/nextPath.ts';
import { AuthLayout } from './AuthLayout.tsx';

// Loaded only when needed, because few accounts have two-step verification.
const CodeStep = late(async () => (await import('./CodeStep.tsx')).CodeStep);

export function LoginPage() {
  const { login } = useAuth();
  const navigate = useNavigate();
  const [params] = useSearchParams();
  const [challenge, setChallenge] = useState<string | null>(null);
  const form = useForm(() => ({ email: params.get('email') ?? '', password: '' }));
  const { email, password } = form.values;

  const enter = () => navigate(nextPath(params.get('next')), { replace: true });

  const entry = useMutation({
    mutationFn: async (typed: typeof form.values) => {
      const answer = await login(typed.email, typed.password);
      if (answer.mfaRequired && answer.challengeToken) setChallenge(answer.challengeToken);
      else await enter();
    },
    onError: (failure) => form.refuse(failure, 'password'),
  });

  if (challenge !== null) {
    return (
      <CodeStep
        challengeToken={challenge}
        onEntered={enter}
        onBack={() => setChallenge(null)}
        onLapsed={(failure) => {
          setChallenge(null);
          form.refuse(failure, 'password');
        }}
      />
    );
  }

  return (
    <AuthLayout title="Entrar" subtitle="Que bom ter você de volta!" footer={<LoginFooter />}>
      <Form onSubmit={form.submit(entry.mutate)} isSending={entry.isPending} className="gap-4.5">
        <InputField
          label="E-mail"
          error={form.errors['email']}
          {...form.text('email')}
          type="email"
          name="email"
          autoComplete="username"
          inputSize="lg"
          placeholder="voce@sualoja.com.br"
          autoFocus={email === ''}
        />
        <PasswordField
          label="Senha"
          error={form.errors['password']}
          {...form.text('password')}
          name="password"
          inputSize="lg"
          autoFocus={email !== ''}
        />
        <Link
          to={withQuery(paths.forgotPassword, { email })}
          className={`${buttonClasses({ variant: 'link' })} justify-self-end text-label`}
        >
          Esqueci minha senha
        </Link>
        <Button
          type="submit"
          size="lg"
          block
          loading={entry.isPending}
          disabled={!email || !password}
        >
          Entrar
        </Button>
      </Form>
    </AuthLayout>
  );
}

function LoginFooter() {
  return (
    <>
      <p>
        Ainda não tem conta?{' '}
        <Link to={paths.signup} className={`${buttonClasses({ variant: 'link' })} text-label`}>
          Criar conta grátis
        </Link>
      </p>
      <nav aria-label="Documentos legais" className="flex gap-5 text-caption text-ink-3">
        <Link to={paths.terms} className="touch-area hover:underline">
          Termos de uso
        </Link>
        <Link to={paths.privacyPolicy} className="touch-area hover:underline">
          Política de privacidade
        </Link>
      </nav>
    </>
  );
}
