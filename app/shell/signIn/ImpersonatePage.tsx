import { PageLoader } from '@torvi/ui';
import { useNavigate, useSearchParams } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { AuthLayout } from './AuthLayout.tsx';
import { publicCalls } from './publicCalls.ts';
import { useOnOpen } from './useOnOpen.ts';
import { useSubmission } from './useSubmission.ts';

/** Opens a customer's store for a support agent. */
export function ImpersonatePage() {
  const { applySession } = useAuth();
  const navigate = useNavigate();
  const [params] = useSearchParams();
  const { run, error } = useSubmission();

  useOnOpen(() =>
    run(async () => {
      await applySession(await publicCalls.openSupportAccess(params.get('token') ?? ''));
      await navigate(paths.home, { replace: true });
    }),
  );

  return (
    <AuthLayout title="Acesso de suporte">
      {error ? (
        <p role="alert" className="font-medium text-danger">
          {error}
        </p>
      ) : (
        <PageLoader label="Abrindo a conta do cliente..." className="min-h-32" />
      )}
    </AuthLayout>
  );
}
