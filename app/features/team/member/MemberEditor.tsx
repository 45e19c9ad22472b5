import { countLabel, firstName, type TeamMember } from '@torvi/contracts';
import { Badge, Button, Notice, OptionCards, toast } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';
import { Navigate } from 'react-router';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { useForm } from '#core/form/useForm.ts';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import { SettingsScaffold } from '#core/settings/SettingsScaffold.tsx';
import ShieldCheck from '~icons/ph/shield-check-fill';
import { useChangeMember } from '../api/members.ts';
import { PermissionPicker } from '../shared/PermissionPicker.tsx';
import { roleOptions } from '../shared/roleOptions.ts';
import { roleFields } from '../shared/withRole.ts';
import { LimitsCard } from './LimitsCard.tsx';
import { MemberCard } from './MemberCard.tsx';
import { accessOf, changeBetween } from './memberAccess.ts';
import { StoreAccessCard } from './StoreAccessCard.tsx';
import { useMemberAccessActions } from './useMemberAccessActions.ts';

export function MemberEditor({ member }: { member: TeamMember }) {
  const { membership } = useMe();
  const back = useBackTarget(paths.team);
  const { form, isDirty, isSaving, save } = useAccessForm(member);
  const storeAccess = useMemberAccessActions(member);
  const { role, permissions } = form.values;
  const isOwner = member.role === 'owner';
  const canEdit = !isOwner && !member.isYou;

  // Redirects while rendering, because `navigate()` would ask about unsaved changes.
  if (storeAccess.isRemoved) return <Navigate to={paths.team} replace />;

  return (
    <SettingsScaffold
      title={member.name}
      back={back}
      canEdit={canEdit}
      isDirty={isDirty}
      isSaving={isSaving}
      onSave={save}
      onDiscard={() => form.restart(form.saved)}
      saveDisabled={role === 'custom' && permissions.length === 0}
      readOnlyText={
        isOwner
          ? 'O proprietário tem acesso total à loja e não pode ser alterado nem removido.'
          : 'Você não pode alterar o seu próprio acesso. Peça a outro administrador ou ao proprietário.'
      }
      extra={canEdit && <StoreAccessCard access={storeAccess} disabled={isSaving} />}
    >
      <MemberCard member={member} />
      {member.status === 'disabled' && (
        <Notice
          tone="warning"
          title="Acesso desativado"
          action={
            canEdit && (
              <Button
                variant="outline"
                size="sm"
                loading={storeAccess.isSwitching}
                onClick={storeAccess.switchAccess}
              >
                Reativar acesso
              </Button>
            )
          }
        >
          Esta pessoa não consegue entrar na loja.
        </Notice>
      )}
      {!isOwner && (
        <SettingsCard
          icon={<ShieldCheck />}
          title="Papel"
          description="Um ponto de partida com as permissões mais comuns. Você pode ajustar abaixo."
        >
          <OptionCards
            aria-label="Papel"
            value={role === 'owner' ? null : role}
            onChange={(chosen) => form.set(roleFields(chosen))}
            options={roleOptions(membership, member)}
            className="max-sm:grid-cols-1"
          />
        </SettingsCard>
      )}
      <LimitsCard form={form} />
      <section aria-labelledby="permissions" className="mt-2 grid grid-cols-1 gap-4">
        <header className="flex items-start justify-between gap-3">
          <div>
            <h2 id="permissions" className="font-semibold text-title">
              Permissões
            </h2>
            <p className="text-caption text-ink-3">
              {isOwner
                ? 'O proprietário pode tudo.'
                : 'Mudar qualquer uma torna o papel “Personalizado”.'}
            </p>
          </div>
          <Badge>{countLabel(permissions.length, 'ativa', 'ativas')}</Badge>
        </header>
        <PermissionPicker
          value={permissions}
          givable={[...membership.permissions, ...member.permissions]}
          onChange={(chosen) => form.set({ role: 'custom', permissions: chosen })}
          disabled={!canEdit}
        />
      </section>
    </SettingsScaffold>
  );
}

function useAccessForm(member: TeamMember) {
  const change = useChangeMember(member.id);
  const form = useForm(() => accessOf(member));

  // When the member's access changes, here or on another device, the form restarts with the new values. Otherwise,
  // outdated permissions could be saved.
  const follow = useEffectEvent((current: TeamMember) => {
    const saved = accessOf(current);
    if (!deepEqual(saved, form.saved)) form.restart(saved);
  });
  useEffect(() => follow(member), [member]);

  function save() {
    const { saved, values } = form;
    const name = firstName(member.name);
    const keepsPermissions =
      values.role !== saved.role && deepEqual(values.permissions, saved.permissions);
    change.mutate((stored) => changeBetween(saved, values, stored), {
      onSuccess() {
        if (keepsPermissions) {
          toast.warning(`${name} continua com todas as permissões que tinha.`, {
            description: 'Em Permissões, desligue o que essa pessoa não deve mais fazer.',
            duration: 10_000,
          });
        } else {
          toast.success(`Acesso de ${name} atualizado!`, {
            description: 'Vale a partir da próxima ação da pessoa no app.',
          });
        }
      },
    });
  }

  return {
    form,
    isDirty: !deepEqual(form.values, form.saved),
    isSaving: change.isPending,
    save,
  };
}
