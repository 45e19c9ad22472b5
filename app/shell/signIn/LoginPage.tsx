import { Button, buttonClasses, Field, IconTile, Input, PasswordInput } from '@torvi/ui';
import { useState } from 'react';
import { Link, useNavigate, useSearchParams } from 'react-router';
import { ApiError } from '#core/api/errors.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { nextPath } from '#core/session/nextPath.ts';
import ShieldCheck from '~icons/ph/shield-check-fill';
import { AuthForm } from './AuthForm.tsx';
import { AuthLayout } from './AuthLayout.tsx';
import { useSubmission } from './useSubmission.ts';

/** E-mail and password, then the code when the account has two-step verification. */
export function LoginPage() {
  const { login, verifyMfa } = useAuth();
  const navigate = useNavigate();
  const [params] = useSearchParams();
  const [email, setEmail] = useState(params.get('email') ?? '');
  const [password, setPassword] = useState('');
  const [challenge, setChallenge] = useState<string | null>(null);
  const { run, isRunning, error, clearError } = useSubmission();

  const enter = () => navigate(nextPath(params.get('next')), { replace: true });

  const submitPassword = () =>
    run(async () => {
      const answer = await login(email, password);
      if (answer.mfaRequired && answer.challengeToken) setChallenge(answer.challengeToken);
      else await enter();
    });

  const submitCode = (challengeToken: string, code: string) =>
    run(async () => {
      try {
        await verifyMfa(challengeToken, code);
      } catch (failure) {
        const hasLapsed = failure instanceof ApiError && failure.code === 'SESSION_EXPIRED';
        if (hasLapsed) setChallenge(null);
        throw failure;
      }
      await enter();
    });

  if (challenge !== null) {
    return (
      <CodeStep
        isRunning={isRunning}
        error={error}
        onSubmit={(code) => submitCode(challenge, code)}
        onBack={() => {
          setChallenge(null);
          clearError();
        }}
      />
    );
  }

  return (
    <AuthLayout title="Entrar" subtitle="Que bom ter você de volta!" footer={<LoginFooter />}>
      <AuthForm onSubmit={submitPassword}>
        <Field label="E-mail">
          {(control) => (
            <Input
              {...control}
              type="email"
              name="email"
              autoComplete="username"
              inputSize="lg"
              placeholder="voce@sualoja.com.br"
              autoFocus={email === ''}
              value={email}
              onChange={(event) => setEmail(event.target.value)}
            />
          )}
        </Field>
        <Field label="Senha" error={error}>
          {(control) => (
            <PasswordInput
              {...control}
              name="password"
              inputSize="lg"
              autoFocus={email !== ''}
              value={password}
              onChange={(event) => setPassword(event.target.value)}
            />
          )}
        </Field>
        <Link
          to={withQuery(paths.forgotPassword, { email })}
          className={`${buttonClasses({ variant: 'link' })} justify-self-end text-label`}
        >
          Esqueci minha senha
        </Link>
        <Button type="submit" size="lg" block loading={isRunning} disabled={!email || !password}>
          Entrar
        </Button>
      </AuthForm>
    </AuthLayout>
  );
}

interface CodeStepProps {
  isRunning: boolean;
  error: string | null;
  onSubmit: (code: string) => Promise<void>;
  onBack: () => void;
}

function CodeStep({ isRunning, error, onSubmit, onBack }: CodeStepProps) {
  const [code, setCode] = useState('');
  return (
    <AuthLayout
      title="Verificação em duas etapas"
      subtitle="Digite o código de 6 dígitos do seu app autenticador."
    >
      <AuthForm onSubmit={() => onSubmit(code)}>
        <IconTile>
          <ShieldCheck />
        </IconTile>
        <Field
          label="Código"
          hint="Sem acesso ao app? Use um dos seus códigos de recuperação."
          error={error}
        >
          {(control) => (
            <Input
              {...control}
              inputMode="numeric"
              autoComplete="one-time-code"
              placeholder="000000"
              autoFocus
              className="h-14 text-center text-heading tracking-[0.3em]"
              value={code}
              onChange={(event) => setCode(event.target.value)}
            />
          )}
        </Field>
        <Button type="submit" size="lg" block loading={isRunning} disabled={code.trim().length < 6}>
          Confirmar
        </Button>
        <Button variant="ghost" block onClick={onBack}>
          Voltar
        </Button>
      </AuthForm>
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
