import { countLabel, joined } from '@torvi/contracts';
import { type ConfirmRequest, useConfirm } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { isWaiting, useOutboxStore } from '#features/pos/outbox/useOutboxStore.ts';
import { useConfirmForAllTabs } from './useConfirmForAllTabs.ts';

const question = {
  title: 'Sair em todas as abas?',
  confirmLabel: 'Sair sem salvar',
  cancelLabel: 'Continuar editando',
};

/** Returns the question for signing out offline. It names the sales that only this device has. */
function offlineQuestion(): ConfirmRequest {
  const waiting = useOutboxStore.getState().items.filter(isWaiting).length;
  const sales = countLabel(
    waiting,
    'venda ainda não foi enviada, e só vai',
    'vendas ainda não foram enviadas, e só vão',
  );
  return {
    title: 'Sair sem conexão?',
    description: joined(' ', [
      waiting > 0 && `${sales} quando alguém da loja entrar de novo neste aparelho.`,
      'Até a conexão voltar, ninguém consegue entrar de novo nem vender neste aparelho.',
    ]),
    confirmLabel: 'Sair mesmo assim',
    cancelLabel: 'Ficar',
    tone: 'danger',
  };
}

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
      (await confirmForAllTabs(paths.login, question)) &&
      (await logout(() => confirm(offlineQuestion())));
    if (hasLeft) await navigate(paths.login, { replace: true });
    return hasLeft;
  };
}
