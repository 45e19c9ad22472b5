/*
 * Shows one open invitation with a menu to share its link, send it again or cancel it. A link is
 * known only if it was created since the app was loaded; otherwise sharing first asks for consent
 * and then sends the invitation again to get a new one. All three ways of sending go through
 * `sendAgain`, which reports its own errors, so the callers only have to stop. Sending disables
 * the menu until the answer arrives.
 */
import { countLabel, roleLabels, type TeamInvite, whatsappLink } from '@torvi/contracts';
import { IconTile, RowMenu, toast, useConfirm } from '@torvi/ui';
import { takeErrorMessage } from '#core/api/errors.ts';
import { copyToClipboard } from '#core/browser/copyToClipboard.ts';
import { daysUntil } from '#core/browser/daysUntil.ts';
import { openAsyncUrl, openLink } from '#core/browser/openLink.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import ArrowsClockwise from '~icons/ph/arrows-clockwise';
import Copy from '~icons/ph/copy';
import EnvelopeSimple from '~icons/ph/envelope-simple';
import Trash from '~icons/ph/trash';
import WhatsappLogo from '~icons/ph/whatsapp-logo';
import { inviteLinkIfKnown, useCancelInvite, useSendInvite } from '../api/invites.ts';
import { inviteMessage } from '../shared/inviteMessage.ts';

export function InviteRow({ invite }: { invite: TeamInvite }) {
  const { email, role, expiresAt } = invite;
  const { company } = useMe();
  const confirm = useConfirm();
  const { isSending, sendAgain } = useSendAgain(invite);
  const cancel = useCancelInvite();
  const chatWith = (link: string) => whatsappLink(null, inviteMessage(company.name, role, link));

  // Asks first, because a new link makes the one that the person may already have useless.
  const agreesToNewLink = () =>
    confirm({
      title: 'Gerar um novo link?',
      description:
        'Por segurança, só mostramos o link na hora em que o convite é criado. Vamos gerar um novo (o anterior deixa de valer) e reenviar o e-mail.',
      confirmLabel: 'Gerar novo link',
    });

  async function sendOnWhatsapp() {
    const known = inviteLinkIfKnown(invite);
    // Opens a known link without waiting for anything, while the browser still connects it with
    // the click. After an `await`, browsers may block a new window, which is why the other branch
    // uses `openAsyncUrl`.
    if (known) openLink(chatWith(known));
    else if (await agreesToNewLink()) {
      // Errors are ignored here because `sendAgain` has already shown them.
      await openAsyncUrl(async () => chatWith((await sendAgain()).inviteUrl)).catch(() => {});
    }
  }

  async function copyLink() {
    const known = inviteLinkIfKnown(invite);
    if (!known && !(await agreesToNewLink())) return;
    // Sends a new invitation only if no link is known. A failure becomes null, which leaves `link`
    // undefined, and nothing is copied.
    const link = known ?? (await sendAgain().catch(() => null))?.inviteUrl;
    if (link) await copyOrShow(link);
  }

  async function resend() {
    const sent = await sendAgain().catch(() => null);
    // Names the address from the server's answer, and only after the invitation has really been
    // sent.
    if (sent) toast.success(`Convite reenviado para ${sent.email}.`);
  }

  async function askToCancel() {
    const isConfirmed = await confirm({
      title: 'Cancelar este convite?',
      description: `O link enviado para ${email} deixa de funcionar.`,
      confirmLabel: 'Cancelar convite',
      cancelLabel: 'Voltar',
      tone: 'danger',
    });
    // Nothing has been sent up to here, so backing out leaves the invitation valid.
    if (!isConfirmed) return;
    cancel.mutate(invite.id, { onSuccess: () => toast.success('Convite cancelado.') });
  }

  const days = daysUntil(expiresAt);
  // The last day gets its own text instead of a count of zero days.
  const expiry = days === 0 ? 'expira hoje' : `expira em ${countLabel(days, 'dia', 'dias')}`;
  return (
    <div className="flex min-h-18 items-center gap-3 py-2.5 pr-2 pl-4">
      <IconTile tone="neutral" className="size-11">
        <EnvelopeSimple />
      </IconTile>
      <div className="min-w-0 grow">
        <p className="cut font-medium">{email}</p>
        <p className="text-caption text-ink-3">
          {roleLabels[role]} · {expiry}
        </p>
      </div>
      <RowMenu
        label={`Ações do convite para ${email}`}
        disabled={isSending}
        items={[
          { label: 'Enviar pelo WhatsApp', icon: <WhatsappLogo />, onSelect: sendOnWhatsapp },
          { label: 'Copiar link', icon: <Copy />, onSelect: copyLink },
          { label: 'Reenviar convite', icon: <ArrowsClockwise />, onSelect: resend },
          'separator',
          { label: 'Cancelar convite', icon: <Trash />, tone: 'danger', onSelect: askToCancel },
        ]}
      />
    </div>
  );
}

/**
 * Copies the link. If the browser refuses because the click was too long ago, shows the link in a toast with a copy
 * button.
 */
async function copyOrShow(link: string) {
  // Copying may come after a dialog and a request, and some browsers allow it only shortly after a
  // click.
  if (await copyToClipboard(link)) {
    toast.success('Link copiado!');
    return;
  }
  // The toast has no time limit, since it may be the only place where the link can be seen. Its
  // button provides a fresh click for another attempt, and if that fails too, the link is shown
  // again.
  toast('Link do convite', {
    description: link,
    duration: Number.POSITIVE_INFINITY,
    action: { label: 'Copiar', onClick: () => void copyOrShow(link) },
  });
}

/**
 * Returns a function that sends the invitation again with a new link. On failure, that function shows a toast and
 * throws.
 */
function useSendAgain({ email, role, permissions, maxDiscountPercent }: TeamInvite) {
  // On success this hook also remembers the new link and replaces the invitation with the same
  // address in the cached list. The row then holds the new id, so the next copy finds the link
  // without sending again.
  const send = useSendInvite();
  return {
    isSending: send.isPending,
    async sendAgain() {
      // Permissions are passed only for a custom role, as in the invitation form. A preset role is
      // identified by its name alone.
      const own = role === 'custom' ? { permissions } : {};
      try {
        return await send.mutateAsync({ email, role, ...own, maxDiscountPercent });
      } catch (failure) {
        const description = 'Se o convite sumiu da lista, convide a pessoa de novo.';
        toast.error(takeErrorMessage(failure), { description });
        // Thrown again after the toast, so that callers don't go on without a link or report
        // success. Each caller has to catch it.
        throw failure;
      }
    },
  };
}
