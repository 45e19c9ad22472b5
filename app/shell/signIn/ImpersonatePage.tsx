import { useMutation } from '@tanstack/react-query';
import { PageLoader } from '@torvi/ui';
import { useNavigate, useSearchParams } from 'react-router';
import { takeErrorMessage } from '#core/api/errors.ts';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { AuthLayout } from './AuthLayout.tsx';
import { publicCalls } from './publicCalls.ts';
import { useOnOpen } from './useOnOpen.ts';

/** Opens a customer's store for a support agent. */
export function ImpersonatePage() {
  const { applySession } = useAuth();
  const navigate = useNavigate();
  const [params] = useSearchParams();
  const entry = useMutation({
    mutationFn: async () => {
      await applySession(await publicCalls.openSupportAccess(params.get('token') ?? ''));
      await navigate(paths.home, { replace: true });
    },
  });
  useOnOpen(entry.mutate);

  return (
    <AuthLayout title="Acesso de suporte">
      {entry.isError ? (
        <p role="alert" className="font-medium text-danger">
          {takeErrorMessage(entry.error)}
        </p>
      ) : (
        <PageLoader label="Abrindo a conta do cliente..." className="min-h-32" />
      )}
    </AuthLayout>
  );
}
