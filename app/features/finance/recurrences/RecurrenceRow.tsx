/*
 * Shows one recurrence as a list row, with its schedule, amount and next due date, plus a menu for
 * those who may change it. The presence of `onEdit` stands for that permission: it turns the main
 * area into a button and adds the menu. The menu edits through the parent, pauses or resumes with
 * its own mutation, and leaves deletion to a confirmation sheet.
 */
import { countLabel, formatDayMonthYear, joined, type Recurrence } from '@torvi/contracts';
import { Badge, cx, IconTile, RowMenu, toast, useIsDesktop } from '@torvi/ui';
import { useState } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import ArrowDownLeft from '~icons/ph/arrow-down-left-bold';
import ArrowUpRight from '~icons/ph/arrow-up-right-bold';
import CalendarDots from '~icons/ph/calendar-dots';
import { useRecurrenceMutations } from '../api/recurrences.ts';
import { RecurrenceDeleteSheet } from './RecurrenceDeleteSheet.tsx';
import { recurrenceScheduleText } from './recurrenceTexts.ts';

interface RecurrenceRowProps {
  recurrence: Recurrence;
  /** Undefined: the member has no permission to change recurrences. */
  onEdit: ((recurrence: Recurrence) => void) | undefined;
}

export function RecurrenceRow({ recurrence, onEdit }: RecurrenceRowProps) {
  const money = useMoney();
  const isDesktop = useIsDesktop();
  const { description, type, isActive, ended, frequency, openCount, nextDueDate } = recurrence;
  // A row that isn't running is dimmed, hides its next due date and gets a badge. The badge looks
  // at `isActive` first, so a recurrence that is both paused and past its end reads "Pausada".
  const isRunning = isActive && !ended;
  // The order here is the order on screen. A supplier's name takes precedence over the typed
  // counterparty, which shows only when the supplier name is null or undefined.
  const facts = [
    recurrenceScheduleText(recurrence),
    recurrence.categoryName,
    recurrence.accountName,
    recurrence.supplierName ?? recurrence.counterparty,
  ];
  // Without permission the row is a plain div and gets neither `type` nor `onClick`, so keyboard
  // users don't stop at something that does nothing. The menu stands beside this element, not in
  // it, because a button may not contain another button.
  const Main = onEdit ? 'button' : 'div';
  // The monthly equivalent is shown only for other frequencies, since for a monthly one it would
  // stand beside an amount that is already per month. The count and sum of open bills appear on
  // desktop only.
  return (
    <li className="flex items-start gap-3 border-t border-line px-4 py-3 first:border-t-0 sm:px-5">
      {isDesktop && (
        <IconTile
          tone={type === 'income' ? 'success' : 'danger'}
          className={cx('size-9 rounded-lg [&_svg]:size-4', !isRunning && 'opacity-60')}
        >
          {type === 'income' ? <ArrowDownLeft /> : <ArrowUpRight />}
        </IconTile>
      )}
      <Main
        {...(onEdit && { type: 'button' as const, onClick: () => onEdit(recurrence) })}
        className={cx(
          'grid min-w-0 grow gap-x-3 text-left sm:grid-cols-[minmax(0,1fr)_auto]',
          !isRunning && 'text-ink-2',
        )}
      >
        <span className="min-w-0">
          <span className="flex flex-wrap items-center gap-x-2">
            <span className="line-clamp-3 font-semibold wrap-anywhere">{description}</span>
            {!isRunning && <Badge size="sm">{isActive ? 'Encerrada' : 'Pausada'}</Badge>}
          </span>
          <span className="line-clamp-2 text-caption wrap-anywhere text-ink-2">
            {joined(' · ', facts)}
          </span>
          {isRunning && nextDueDate && (
            <span className="flex items-center gap-1.5 text-caption text-ink-2">
              <CalendarDots aria-hidden="true" className="size-4 shrink-0" />
              Próxima: {formatDayMonthYear(nextDueDate)}
              {isDesktop &&
                openCount > 0 &&
                ` · ${openCount} em aberto (${money(recurrence.openAmountCents)})`}
            </span>
          )}
        </span>
        {/* On phones, the amount stands below the description, which may be long. */}
        <span className="flex flex-wrap items-baseline gap-x-2 tabular-nums max-sm:mt-1 sm:block sm:text-right">
          <span className="font-figures text-figure-md font-semibold whitespace-nowrap">
            {money(recurrence.amountCents)}
          </span>
          {frequency !== 'monthly' && (
            <span className="text-caption whitespace-nowrap text-ink-2 sm:block">
              {money(recurrence.monthlyEquivalentCents)}/mês
            </span>
          )}
        </span>
      </Main>
      {onEdit && <RecurrenceMenu recurrence={recurrence} onEdit={onEdit} />}
    </li>
  );
}

/**
 * `Required` removes optional markers, but `onEdit` is declared with an explicit undefined, which
 * stays in the type. Hence the `onEdit?.` below, although the row renders the menu only when it
 * has the callback.
 */
function RecurrenceMenu({ recurrence, onEdit }: Required<RecurrenceRowProps>) {
  const { id, description, isActive } = recurrence;
  const { update } = useRecurrenceMutations();
  // Belongs to the menu, so each row opens its own delete sheet. Choosing "Excluir" only opens it;
  // nothing is deleted before the user confirms.
  const [isDeleting, setDeleting] = useState(false);

  // Sends the flipped flag alone, so other fields keep what the server has. The menu item is
  // disabled while the request runs, as a second choice would send the same flag again.
  function switchActive() {
    update.mutate(
      { id, input: { isActive: !isActive } },
      {
        onSuccess: ({ removedPending, generated }) => {
          // `isActive` is the value from when the item was chosen, so true means that the
          // recurrence has just been paused, even if the list has been refreshed since. Pausing
          // reports removed bills, resuming reports created ones.
          if (isActive) {
            const gone = countLabel(
              removedPending,
              'conta em aberto saiu',
              'contas em aberto saíram',
            );
            toast.success('Pausada', {
              description:
                removedPending > 0
                  ? `${gone} (a partir de hoje).`
                  : 'Nada novo será lançado até você reativar.',
            });
          } else {
            const made = countLabel(generated, 'conta lançada', 'contas lançadas');
            // With nothing created, the toast gets no options and shows its title alone.
            toast.success('Reativada', generated > 0 ? { description: `${made}.` } : undefined);
          }
        },
      },
    );
  }

  return (
    <>
      <RowMenu
        label={`Ações de ${description}`}
        items={[
          { label: 'Editar', onSelect: () => onEdit?.(recurrence) },
          {
            label: isActive ? 'Pausar' : 'Reativar',
            disabled: update.isPending,
            onSelect: switchActive,
          },
          'separator',
          { label: 'Excluir', tone: 'danger', onSelect: () => setDeleting(true) },
        ]}
      />
      <RecurrenceDeleteSheet open={isDeleting} onOpenChange={setDeleting} recurrence={recurrence} />
    </>
  );
}
