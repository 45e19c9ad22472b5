/*
 * Collects the e-mail address, role, permissions and discount limit of a new team member and sends
 * the invitation. Role and permissions depend on each other: choosing a role sets the fields that
 * belong to it, and changing a single permission turns the role into a custom one. The signed-in
 * user's own membership limits what can be offered. When the server accepts the invitation, its
 * answer is stored and the sheet shows the link instead of the form.
 */
import {
  type AssignableRole,
  isValidEmail,
  type Membership,
  type NewTeamInvite,
  type PermissionKey,
  rolePresets,
} from '@torvi/contracts';
import { DecimalInput, FormSheet, OptionCards } from '@torvi/ui';
import { useState } from 'react';
import { EmailField } from '#core/form/EmailField.tsx';
import { FormFault } from '#core/form/FormFault.tsx';
import { FormField } from '#core/form/FormField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useSendInvite } from '../api/invites.ts';
import { roleOptions } from '../shared/roleOptions.ts';
import { roleFields } from '../shared/withRole.ts';
import { InviteCreated, InviteCreatedActions } from './InviteCreated.tsx';
import { PermissionsOfRole } from './PermissionsOfRole.tsx';

interface InviteSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

/**
 * The permissions are filled in for preset roles too, so that they can be displayed, but they are
 * sent only for a custom role. A discount of null means that the store's limit applies.
 */
interface InviteForm {
  email: string;
  role: AssignableRole;
  permissions: PermissionKey[];
  maxDiscountPercent: number | null;
}

/**
 * Returns the initial values: the role "seller", or a custom role if the inviter lacks some of a seller's permissions.
 */
function emptyForm({ permissions: given }: Membership): InviteForm {
  // Leaves out what the inviter doesn't have. If the preset had 5 permissions and the inviter held
  // 4 of them, the form would start as a custom role with those 4. Comparing the lengths is
  // enough, since filtering can only remove entries.
  const permissions = rolePresets.seller.filter((key) => given.includes(key));
  const isSeller = permissions.length === rolePresets.seller.length;
  return {
    email: '',
    role: isSeller ? 'seller' : 'custom',
    permissions,
    maxDiscountPercent: null,
  };
}

/**
 * Returns an error for an invalid e-mail address. An empty field has no error, since the user hasn't typed anything
 * yet.
 */
const faultsOf = ({ email }: InviteForm) =>
  email !== '' && !isValidEmail(email) ? { email: 'Confira o e-mail.' } : {};

export function InviteSheet({ open, onOpenChange }: InviteSheetProps) {
  const { company, membership } = useMe();
  // Used only for the hint and the placeholder. With a limit of 10, an empty field shows "10" but
  // still sends null.
  const storeLimit = company.settings.sales.maxDiscountPercent;
  const form = useForm(() => emptyForm(membership), faultsOf);
  const { email, role, permissions } = form.values;
  // Undefined until the server has accepted the invitation. Setting it makes the sheet show the
  // result.
  const [sent, setSent] = useState<NewTeamInvite>();
  const [showsPermissions, setShowsPermissions] = useState(false);
  const invite = useSendInvite();
  // Stricter than `faultsOf`: an empty address shows no error but still can't be sent. A custom
  // role needs at least one permission.
  const canSend = isValidEmail(email) && (role !== 'custom' || permissions.length > 0);

  function choose(chosen: AssignableRole) {
    // A custom role means nothing until its permissions are chosen, so the list opens by itself.
    // The other roles leave it open or closed, as the user had it.
    if (chosen === 'custom') setShowsPermissions(true);
    form.set(roleFields(chosen));
  }

  // Takes the permissions out of the other values, so that they can be added back for a custom
  // role only. For a preset role the request carries just the role's name.
  function send({ permissions: own, ...typed }: InviteForm) {
    const invitation = { ...typed, email: typed.email.trim().toLowerCase() };
    invite.mutate(
      { ...invitation, ...(invitation.role === 'custom' && { permissions: own }) },
      {
        onSuccess: setSent,
        // `sent` stays undefined after a failure, so the form remains visible and can be sent
        // again.
        onError: (failure) => form.refuse(failure, ''),
      },
    );
  }

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title="Convidar para a equipe"
      description="A pessoa recebe um link para criar a senha e entrar na loja."
      cancelLabel="Cancelar"
      submitLabel="Enviar convite"
      canSubmit={canSend}
      isSending={invite.isPending}
      onSubmit={form.submit(send)}
      result={
        sent && {
          title: 'Convite criado!',
          footer: <InviteCreatedActions invite={sent} onDone={() => onOpenChange(false)} />,
          children: <InviteCreated invite={sent} />,
        }
      }
    >
      <FormFault form={form} />
      <EmailField
        form={form}
        name="email"
        label="E-mail"
        required
        placeholder="nome@exemplo.com"
        autoFocus
      />
      <div className="grid grid-cols-1 gap-1.5">
        <p aria-hidden="true" className="font-medium text-label">
          Papel
        </p>
        <OptionCards
          aria-label="Papel"
          value={role}
          onChange={choose}
          options={roleOptions(membership)}
          className="max-sm:grid-cols-1"
        />
        <PermissionsOfRole
          isOpen={showsPermissions}
          onToggle={() => setShowsPermissions(!showsPermissions)}
          isCustom={role === 'custom'}
          value={permissions}
          givable={membership.permissions}
          onChange={(chosen) => form.set({ role: 'custom', permissions: chosen })}
        />
      </div>
      <FormField
        form={form}
        name="maxDiscountPercent"
        label="Desconto máximo nas vendas"
        hint={`Em branco = limite da loja (${storeLimit}%).`}
      >
        {(control) => (
          <DecimalInput
            {...control}
            {...form.value('maxDiscountPercent')}
            decimals={0}
            allowEmpty
            placeholder={String(storeLimit)}
          />
        )}
      </FormField>
    </FormSheet>
  );
}
