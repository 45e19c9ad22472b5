import { useConfirm } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { useConfirmForAllTabs } from './useConfirmForAllTabs.ts';

const question = {
  title: 'Sair em todas as abas?',
  confirmLabel: 'Sair sem salvar',
  cancelLabel: 'Continuar editando',
};

const lockOut = {
  title: 'Sair sem conexão?',
  description: 'Até a conexão voltar, ninguém consegue entrar de novo nem vender neste aparelho.',
  confirmLabel: 'Sair mesmo assim',
  cancelLabel: 'Ficar',
  tone: 'danger',
} as const;

/**
 * Signs the user out in all tabs, after asking about unsaved work. The returned function resolves to false if the user
 * stays signed in.
 */
export function useSignOut() {
  const { logout } = useAuth();
  const navigate = useNavigate();
  const confirm = useConfirm();
  const confirmForAllTabs = useConfirmForAllTabs();
  return async () => {
    const hasLeft =
      (await confirmForAllTabs(paths.login, question)) && (await logout(() => confirm(lockOut)));
    if (hasLeft) await navigate(paths.login, { replace: true });
    return hasLeft;
  };
}
