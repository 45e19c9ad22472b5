/*
 * Shows a switch that allows or blocks support access to the store. The stored value comes from
 * the `me` data, and the mutation loads that data again before it settles.
 */
import { SwitchRow, toast } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import Headset from '~icons/ph/headset-fill';
import { useSetSupportAccess } from '../api/privacy.ts';
import { BulletList } from './BulletList.tsx';

export function SupportAccessCard({ disabled }: { disabled: boolean }) {
  const { allowSupportAccess } = useMe().company;
  const change = useSetSupportAccess();
  // While the request is pending, the switch shows the requested value from `change.variables`.
  // Example: the stored value is false and the user turns the switch on. It shows true at once,
  // and by the end of the mutation `me` has been loaded again. If the change wasn't saved, the
  // switch goes back to false.
  const allow = (isAllowed: boolean) =>
    change.mutate(isAllowed, {
      onSuccess: () =>
        toast.success(isAllowed ? 'Acesso do suporte permitido.' : 'Acesso do suporte bloqueado.'),
    });

  return (
    <SettingsCard icon={<Headset />} title="Acesso do suporte" flush>
      <SwitchRow
        title="Permitir que o suporte acesse minha loja"
        description="Quando você pede ajuda, nossa equipe pode entrar na sua conta por tempo limitado para resolver o problema."
        checked={change.isPending ? change.variables : allowSupportAccess}
        onCheckedChange={allow}
        disabled={disabled || change.isPending}
      />
      <div className="px-4 py-3.5 sm:px-5">
        <BulletList
          items={[
            'Todo acesso aparece num aviso vermelho no topo do app e fica no Registro de atividades.',
            'O suporte não consegue trocar sua senha, baixar seus dados nem excluir a loja.',
            'Você pode desligar a qualquer momento.',
          ]}
        />
      </div>
    </SettingsCard>
  );
}
