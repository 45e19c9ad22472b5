import { useConfirm } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { confirmLeavingFor } from '#core/navigation/appHistory.ts';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';

const lockOut = {
  title: 'Sair sem conexão?',
  description: 'Até a conexão voltar, ninguém consegue entrar de novo nem vender neste aparelho.',
  confirmLabel: 'Sair mesmo assim',
  cancelLabel: 'Ficar',
  tone: 'danger',
} as const;

/**
 * Returns a function that signs the user out, after asking about unsaved work. Resolves to false if the user stays
 * signed in.
 */
export function useSignOut() {
  const { logout } = useAuth();
  const navigate = useNavigate();
  const confirm = useConfirm();
  return async () => {
    const hasLeft =
      (await confirmLeavingFor(paths.login)) && (await logout(() => confirm(lockOut)));
    if (hasLeft) await navigate(paths.login, { replace: true });
    return hasLeft;
  };
}
