import { useMutation } from '@tanstack/react-query';
import type { FieldMessages } from '@torvi/contracts';
import { Button, Form, Notice, PasswordField, toast } from '@torvi/ui';
import { Link, useNavigate, useSearchParams } from 'react-router';
import { useForm } from '#core/form/useForm.ts';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { PasswordStrength } from '#core/session/PasswordStrength.tsx';
import { AuthLayout } from '../AuthLayout.tsx';
import { BackToLogin } from '../BackToLogin.tsx';
import { publicCalls } from '../publicCalls.ts';

export function ResetPasswordPage() {
  const { me, refresh } = useAuth();
  const navigate = useNavigate();
  const [params] = useSearchParams();
  const token = params.get('token') ?? '';
  const form = useForm(
    () => ({ password: '', repeated: '' }),
    ({ password, repeated }): FieldMessages =>
      repeated === password ? {} : { repeated: 'As senhas não conferem.' },
  );
  const { password } = form.values;
  const change = useMutation({
    mutationFn: async () => {
      await publicCalls.resetPassword(token, password);
      // The new password has ended all sessions, including the one that was open here.
      if (me) await refresh();
      toast.success('Senha alterada! Entre com a nova senha.');
      await navigate(paths.login, { replace: true });
    },
    onError: (failure) => form.refuse(failure, 'repeated'),
  });

  return (
    <AuthLayout
      title="Crie uma nova senha"
      subtitle="Por segurança, todas as sessões abertas serão encerradas."
      footer={<BackToLogin />}
    >
      {!token && (
        <Notice tone="danger" role="alert">
          Link inválido. Peça um novo em "
          <Link to={paths.forgotPassword} className="underline underline-offset-3">
            Esqueci minha senha
          </Link>
          ".
        </Notice>
      )}
      <Form
        onSubmit={form.submit(() => change.mutate())}
        isSending={change.isPending}
        className="gap-4.5"
      >
        <div className="grid gap-2.5">
          <PasswordField
            label="Nova senha"
            error={form.errors['password']}
            {...form.text('password')}
            name="new-password"
            autoComplete="new-password"
            inputSize="lg"
            autoFocus
          />
          <PasswordStrength value={password} />
        </div>
        <PasswordField
          label="Repita a nova senha"
          error={form.errors['repeated']}
          {...form.text('repeated')}
          name="repeated-password"
          autoComplete="new-password"
          inputSize="lg"
        />
        <Button
          type="submit"
          size="lg"
          block
          loading={change.isPending}
          disabled={!token || password.length < 8}
        >
          Salvar nova senha
        </Button>
      </Form>
    </AuthLayout>
  );
}
