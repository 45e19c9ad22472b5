import { useMutation } from '@tanstack/react-query';
import { buttonClasses, PageLoader } from '@torvi/ui';
import { Link, useSearchParams } from 'react-router';
import { takeErrorMessage } from '#core/api/errors.ts';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import CheckCircle from '~icons/ph/check-circle-fill';
import XCircle from '~icons/ph/x-circle-fill';
import { AuthLayout } from '../AuthLayout.tsx';
import { Outcome } from '../Outcome.tsx';
import { publicCalls } from '../publicCalls.ts';
import { useOnOpen } from '../useOnOpen.ts';

export function VerifyEmailPage() {
  const { me, refresh } = useAuth();
  const [params] = useSearchParams();
  const confirmation = useMutation({
    mutationFn: async () => {
      await publicCalls.verifyEmail(params.get('token') ?? '');
      await refresh();
    },
  });
  useOnOpen(confirmation.mutate);

  return (
    <AuthLayout title="Confirmação de e-mail">
      {confirmation.isError ? (
        <>
          <Outcome tone="danger" icon={<XCircle />}>
            {takeErrorMessage(confirmation.error)}
          </Outcome>
          <Link to={paths.home} className={buttonClasses({ variant: 'outline', block: true })}>
            Continuar
          </Link>
        </>
      ) : confirmation.isSuccess ? (
        <>
          <Outcome tone="success" icon={<CheckCircle />}>
            E-mail confirmado! Sua conta está mais segura.
          </Outcome>
          <Link
            to={me ? paths.home : paths.login}
            className={buttonClasses({ size: 'lg', block: true })}
          >
            {me ? 'Ir para a loja' : 'Entrar'}
          </Link>
        </>
      ) : (
        <PageLoader label="Confirmando..." className="min-h-32" />
      )}
    </AuthLayout>
  );
}
