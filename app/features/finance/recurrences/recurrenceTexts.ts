import {
  countLabel,
  formatDayMonth,
  joined,
  type Recurrence,
  type RecurrenceResult,
} from '@torvi/contracts';

/** Describes when a recurrence is due: "Mensal, dia 5", "Toda semana desde 10/03". */
export function recurrenceScheduleText({
  frequency,
  frequencyLabel,
  dayOfMonth,
  startDate,
}: Recurrence): string {
  if (frequency === 'weekly') return `Toda semana desde ${formatDayMonth(startDate)}`;
  return `${frequencyLabel}, dia ${dayOfMonth ?? Number(startDate.slice(8))}`;
}

/** Describes how many entries a change has created, updated or removed. Undefined: none. */
export function billsText(result: RecurrenceResult): string | undefined {
  const { generated, updatedPending, removedPending } = result;
  const texts = joined(', ', [
    generated > 0 && countLabel(generated, 'conta lançada', 'contas lançadas'),
    updatedPending > 0 &&
      countLabel(updatedPending, 'conta em aberto atualizada', 'contas em aberto atualizadas'),
    removedPending > 0 &&
      countLabel(removedPending, 'conta em aberto removida', 'contas em aberto removidas'),
  ]);
  return texts || undefined;
}
