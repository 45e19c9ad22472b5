/*
 * Lets the owner schedule the deletion of the store, or cancel it once it is scheduled. The date
 * in the `me` data decides which of the two cards is shown, so the card changes when `me` is
 * loaded again and not through state kept here. Scheduling happens in a separate sheet, cancelling
 * after a confirmation dialog.
 */
import { countLabel, formatDate } from '@torvi/contracts';
import { Button, Notice, toast, useConfirm } from '@torvi/ui';
import { useState } from 'react';
import { daysUntil } from '#core/browser/daysUntil.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import ArrowUUpLeft from '~icons/ph/arrow-u-up-left';
import CalendarX from '~icons/ph/calendar-x-fill';
import Trash from '~icons/ph/trash';
import TrashFill from '~icons/ph/trash-fill';
import { useCancelStoreDeletion } from '../api/privacy.ts';
import { StoreDeletionSheet } from './StoreDeletionSheet.tsx';

interface StoreDeletionCardProps {
  isOwner: boolean;
  disabled: boolean;
}

export function StoreDeletionCard(props: StoreDeletionCardProps) {
  const { deletionScheduledFor } = useMe().company;
  // This tells whether the sheet is mounted, not whether it is open. The sheet keeps its own open
  // state and calls `onClosed` at the end, which resets this flag and removes it.
  const [isAsking, setAsking] = useState(false);
  return (
    <>
      {deletionScheduledFor ? (
        <ScheduledDeletion {...props} date={deletionScheduledFor} />
      ) : (
        <SettingsCard
          icon={<TrashFill />}
          title="Excluir a loja"
          description="Apaga a loja e todos os dados depois de 30 dias."
          className="border-danger/30"
        >
          {props.isOwner ? (
            <Button
              variant="danger-soft"
              leftIcon={<Trash />}
              disabled={props.disabled}
              onClick={() => setAsking(true)}
              className="sm:justify-self-start"
            >
              Excluir loja
            </Button>
          ) : (
            <p className="text-ink-2">Somente o proprietário pode excluir a loja.</p>
          )}
        </SettingsCard>
      )}
      {/* The sheet isn't inside the card above: that card is replaced as soon as the deletion is scheduled, but the
          sheet still has to show its closing animation. */}
      {isAsking && <StoreDeletionSheet onClosed={() => setAsking(false)} />}
    </>
  );
}

/**
 * Replaces the offer to delete while a deletion is pending. Everyone sees the date, but only the
 * owner gets the button.
 */
function ScheduledDeletion({ isOwner, disabled, date }: StoreDeletionCardProps & { date: string }) {
  const { timezone } = useMe().company;
  const confirm = useConfirm();
  const cancel = useCancelStoreDeletion();

  // Asks first, then sends the request. The button shows its loading state only during the
  // request, not while the dialog is open.
  async function askToCancel() {
    const isConfirmed = await confirm({
      title: 'Cancelar a exclusão?',
      description:
        'A loja continua funcionando normalmente. Lembre-se de publicar o catálogo de novo.',
      confirmLabel: 'Manter minha loja',
    });
    if (!isConfirmed) return;
    // Uses `mutateAsync`, because this card is unmounted once the deletion is cancelled, and callbacks passed to
    // `mutate` don't run after that.
    const isCanceled = await cancel.mutateAsync().then(
      () => true,
      () => false,
    );
    // A failed request has been turned into `false` above, so it ends here without a success
    // message and without an unhandled rejection. The hook loads `me` again in either case.
    if (isCanceled) toast.success('Exclusão cancelada. Que bom que você ficou!');
  }

  // The date is formatted in the store's time zone, so users in different places read the same
  // calendar day.
  return (
    <SettingsCard icon={<CalendarX />} title="Exclusão agendada" className="border-danger/60">
      <Notice
        tone="danger"
        title={`A loja será excluída em ${formatDate(date, timezone)} (${countLabel(daysUntil(date), 'dia', 'dias')})`}
      >
        O catálogo já saiu do ar. Até essa data, você pode desistir e tudo volta ao normal.
      </Notice>
      {isOwner ? (
        <Button
          leftIcon={<ArrowUUpLeft />}
          disabled={disabled}
          loading={cancel.isPending}
          onClick={askToCancel}
          className="sm:justify-self-start"
        >
          Cancelar exclusão
        </Button>
      ) : (
        <p className="text-ink-2">Somente o proprietário pode cancelar a exclusão.</p>
      )}
    </SettingsCard>
  );
}
