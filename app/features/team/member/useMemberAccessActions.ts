import type { TeamMember } from '@torvi/contracts';
import { toast, useConfirm, usePrefersReducedMotion } from '@torvi/ui';
import { useChangeMember, useRemoveMember } from '../api/members.ts';

const offlineSalesHint =
  'Se vendeu sem internet, abra antes o Torvi no aparelho dela, para as vendas chegarem.';

export type MemberAccessActions = ReturnType<typeof useMemberAccessActions>;

export function useMemberAccessActions({ id, name, status }: TeamMember) {
  const confirm = useConfirm();
  const change = useChangeMember(id);
  const remove = useRemoveMember(id);
  const isStill = usePrefersReducedMotion();
  const isActive = status === 'active';

  async function switchAccess() {
    const isConfirmed =
      !isActive ||
      (await confirm({
        title: `Desativar ${name}?`,
        description: `A pessoa perde o acesso à loja na hora. As vendas dela continuam no histórico e você pode reativar depois. ${offlineSalesHint}`,
        confirmLabel: 'Desativar acesso',
        tone: 'danger',
      }));
    if (!isConfirmed) return;
    change.mutate(() => ({ status: isActive ? 'disabled' : 'active' }), {
      onSuccess() {
        scrollTo({ top: 0, behavior: isStill ? 'instant' : 'smooth' });
        toast.success(isActive ? 'Acesso desativado.' : 'Acesso reativado!');
      },
    });
  }

  async function askToRemove() {
    const isConfirmed = await confirm({
      title: `Remover ${name} da equipe?`,
      description: `A pessoa perde o acesso à loja. As vendas e o histórico dela continuam salvos. Para voltar, será preciso um novo convite. ${offlineSalesHint}`,
      confirmLabel: 'Remover',
      tone: 'danger',
    });
    if (!isConfirmed) return;
    remove.mutate(undefined, {
      onSuccess: () => toast.success(`${name} foi removido(a) da equipe.`),
    });
  }

  return {
    isActive,
    isSwitching: change.isPending,
    isRemoving: remove.isPending,
    isRemoved: remove.isSuccess,
    switchAccess,
    askToRemove,
  };
}
