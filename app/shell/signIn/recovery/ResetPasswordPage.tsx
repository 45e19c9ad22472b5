import { Button, Field, PasswordInput, toast } from '@torvi/ui';
import { useState } from 'react';
import { Link, useNavigate, useSearchParams } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { AuthForm } from '../AuthForm.tsx';
import { AuthLayout } from '../AuthLayout.tsx';
import { BackToLogin } from '../BackToLogin.tsx';
import { MessageBox } from '../MessageBox.tsx';
import { PasswordStrength } from '../PasswordStrength.tsx';
import { publicCalls } from '../publicCalls.ts';
import { useSubmission } from '../useSubmission.ts';

/** Where the link of a recovery e-mail leads. */
export function ResetPasswordPage() {
  const { me, refresh } = useAuth();
  const navigate = useNavigate();
  const [params] = useSearchParams();
  const token = params.get('token') ?? '';
  const [password, setPassword] = useState('');
  const [repeated, setRepeated] = useState('');
  const { run, isRunning, error } = useSubmission();

  const save = () =>
    run(async () => {
      if (repeated !== password) throw new Error('As senhas não conferem.');
      await publicCalls.resetPassword(token, password);
      // The new password has ended every session, also one that was open here.
      if (me) await refresh();
      toast.success('Senha alterada! Entre com a nova senha.');
      await navigate(paths.login, { replace: true });
    });

  return (
    <AuthLayout
      title="Crie uma nova senha"
      subtitle="Por segurança, todas as sessões abertas serão encerradas."
      footer={<BackToLogin />}
    >
      {!token && (
        <MessageBox tone="danger">
          Link inválido. Peça um novo em "
          <Link to={paths.forgotPassword} className="underline underline-offset-3">
            Esqueci minha senha
          </Link>
          ".
        </MessageBox>
      )}
      <AuthForm onSubmit={save}>
        <div className="grid gap-2.5">
          <Field label="Nova senha">
            {(control) => (
              <PasswordInput
                {...control}
                name="new-password"
                autoComplete="new-password"
                inputSize="lg"
                autoFocus
                value={password}
                onChange={(event) => setPassword(event.target.value)}
              />
            )}
          </Field>
          <PasswordStrength value={password} />
        </div>
        <Field label="Repita a nova senha" error={error}>
          {(control) => (
            <PasswordInput
              {...control}
              name="repeated-password"
              autoComplete="new-password"
              inputSize="lg"
              value={repeated}
              onChange={(event) => setRepeated(event.target.value)}
            />
          )}
        </Field>
        <Button
          type="submit"
          size="lg"
          block
          loading={isRunning}
          disabled={!token || password.length < 8}
        >
          Salvar nova senha
        </Button>
      </AuthForm>
    </AuthLayout>
  );
}
