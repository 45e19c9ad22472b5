/*
 * Shows what follows a sent invitation: its link with a copy button, and the actions to finish or
 * to pass the link on by WhatsApp. Text and actions are separate components because the invitation
 * sheet places them in its body and its footer. Both receive the same invitation and share no
 * state.
 */
import { type NewTeamInvite, roleLabels, whatsappLink } from '@torvi/contracts';
import { Button, IlloSuccess, toast } from '@torvi/ui';
import { useState } from 'react';
import { copyToClipboard } from '#core/browser/copyToClipboard.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import Check from '~icons/ph/check-bold';
import Copy from '~icons/ph/copy';
import WhatsappLogo from '~icons/ph/whatsapp-logo';
import { inviteMessage } from '../shared/inviteMessage.ts';

/** Shows the link of a new invitation. The server returns this link only once. */
export function InviteCreated({ invite }: { invite: NewTeamInvite }) {
  const { email, role, inviteUrl } = invite;
  // Stays true once the link has been copied, so the button keeps its check mark until the
  // component is unmounted.
  const [wasCopied, setCopied] = useState(false);

  async function copy() {
    // If copying fails, the button stays as it is and no success is reported. The link is also
    // printed in full above the button, where it can be selected by hand.
    if (!(await copyToClipboard(inviteUrl))) return;
    setCopied(true);
    toast.success('Link copiado!');
  }

  return (
    <div className="grid grid-cols-1 justify-items-center gap-4 text-center">
      <IlloSuccess className="w-40" />
      <p className="text-balance text-ink-2 wrap-anywhere">
        Enviamos o convite para <strong className="text-ink">{email}</strong> como{' '}
        <strong className="text-ink">{roleLabels[role]}</strong>. Se preferir, mande o link direto
        pelo WhatsApp:
      </p>
      <p className="w-full rounded-lg bg-surface-2 px-3.5 py-3 text-left font-mono text-caption break-all">
        {inviteUrl}
      </p>
      <Button variant="soft" size="sm" leftIcon={wasCopied ? <Check /> : <Copy />} onClick={copy}>
        {wasCopied ? 'Copiado!' : 'Copiar link'}
      </Button>
      <p className="text-caption text-ink-3">O link vale por 7 dias e só pode ser usado uma vez.</p>
    </div>
  );
}

interface InviteCreatedActionsProps {
  invite: NewTeamInvite;
  /**
   * Called by the button "Concluir". The invitation sheet closes itself in response.
   */
  onDone: () => void;
}

export function InviteCreatedActions({ invite, onDone }: InviteCreatedActionsProps) {
  const { company } = useMe();
  // The message carries the link itself, so the recipient can join from the chat without waiting
  // for the e-mail.
  const message = inviteMessage(company.name, invite.role, invite.inviteUrl);
  return (
    <>
      <Button variant="outline" onClick={onDone}>
        Concluir
      </Button>
      <Button asChild className="grow">
        <a href={whatsappLink(null, message)} target="_blank" rel="noopener noreferrer">
          <WhatsappLogo />
          Enviar pelo WhatsApp
        </a>
      </Button>
    </>
  );
}
