/*
 * Confirms and carries out the deletion of one recurrence. The sheet takes the name and the number
 * of open bills from the recurrence, and the user chooses whether those bills stay. Submitting
 * sends the id with that choice, and the server's count of removed bills decides the toast text.
 */
import { countLabel, type Recurrence } from '@torvi/contracts';
import { Checkbox, FormSheet, remountOnOpen, toast } from '@torvi/ui';
import { useState } from 'react';
import { useRecurrenceMutations } from '../api/recurrences.ts';

interface RecurrenceDeleteSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  recurrence: Recurrence;
}

export const RecurrenceDeleteSheet = remountOnOpen(
  ({ open, onOpenChange, recurrence }: RecurrenceDeleteSheetProps) => {
    const { id, type, description, openCount } = recurrence;
    // Starts unticked, so open bills leave with the recurrence unless the user asks otherwise.
    // With `openCount` 0 the checkbox isn't shown and false is sent.
    const [keepPending, setKeepPending] = useState(false);
    const { remove } = useRecurrenceMutations();

    function send() {
      remove.mutate(
        { id, keepPending },
        {
          // Uses the count from the response rather than `openCount`, which was read when the list
          // was loaded and may differ by now.
          onSuccess: ({ removedPending }) => {
            const gone = countLabel(
              removedPending,
              'conta em aberto saiu',
              'contas em aberto saíram',
            );
            toast.success(`${type === 'income' ? 'Receita' : 'Despesa'} fixa excluída`, {
              description:
                removedPending > 0 ? `${gone} junto.` : 'As contas já lançadas continuam na lista.',
            });
            // Closes only after success, so a failed request leaves the sheet open with the choice
            // intact.
            onOpenChange(false);
          },
        },
      );
    }

    return (
      <FormSheet
        size="sm"
        open={open}
        onOpenChange={onOpenChange}
        title={`Excluir "${description}"?`}
        cancelLabel="Cancelar"
        submitLabel="Excluir"
        submitVariant="danger"
        isSending={remove.isPending}
        onSubmit={send}
      >
        <p className="text-ink-2">
          Nada novo será lançado. As contas pagas e as vencidas continuam na lista.
        </p>
        {openCount > 0 && (
          <Checkbox
            checked={keepPending}
            onCheckedChange={setKeepPending}
            label="Manter as contas em aberto já lançadas"
            description={`${countLabel(openCount, 'conta', 'contas')} a partir de hoje. Sem marcar, saem junto.`}
          />
        )}
      </FormSheet>
    );
  },
);
