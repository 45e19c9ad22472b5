import {
  type DayKey,
  type EntryType,
  type FieldMessages,
  faultsIn,
  type Recurrence,
  type RecurrenceChange,
  type RecurrenceFrequency,
  type RecurrenceInput,
  recurrenceSchema,
} from '@torvi/contracts';
import { changesOf } from '#core/form/changesOf.ts';

export interface RecurrenceFormValues {
  type: EntryType;
  description: string;
  amountCents: number;
  frequency: RecurrenceFrequency;
  /** Due day of the month. Null: the user hasn't typed one, so the day of `startDate` applies. */
  day: string | null;
  startDate: DayKey;
  endDate: DayKey;
  /** Empty: the account is chosen automatically. */
  accountId: string;
  categoryId: string;
  supplierId: string;
  supplierName: string;
  counterparty: string;
  notes: string;
  isActive: boolean;
  applyToPending: boolean;
}

const dayOf = (date: DayKey) => String(Number(date.slice(8)));

export const dueDay = ({ day, startDate }: RecurrenceFormValues) => day ?? dayOf(startDate);

export function initialRecurrenceValues(
  saved: Recurrence | null,
  today: DayKey,
): RecurrenceFormValues {
  const startDate = saved?.startDate ?? today;
  return {
    type: saved?.type ?? 'expense',
    description: saved?.description ?? '',
    amountCents: saved?.amountCents ?? 0,
    frequency: saved?.frequency ?? 'monthly',
    day: saved ? String(saved.dayOfMonth ?? dayOf(startDate)) : null,
    startDate,
    endDate: saved?.endDate ?? '',
    accountId: saved?.accountId ?? '',
    categoryId: saved?.categoryId ?? '',
    supplierId: saved?.supplierId ?? '',
    supplierName: saved?.supplierName ?? '',
    counterparty: saved?.counterparty ?? '',
    notes: saved?.notes ?? '',
    isActive: saved?.isActive ?? true,
    applyToPending: true,
  };
}

export function recurrenceRequest(
  values: RecurrenceFormValues,
  saved: Recurrence | null,
): RecurrenceInput {
  const { type, amountCents, frequency, startDate, isActive } = values;
  return {
    type,
    description: values.description.trim(),
    amountCents,
    frequency,
    dayOfMonth: dayOfMonth(values, saved),
    startDate,
    endDate: values.endDate || null,
    accountId: values.accountId || null,
    categoryId: values.categoryId || null,
    // Income has no supplier, even if one was chosen before the type changed.
    supplierId: (type === 'expense' && values.supplierId) || null,
    counterparty: values.counterparty.trim() || null,
    notes: values.notes.trim() || null,
    isActive,
  };
}

/** Returns the fields that the user has changed, and whether the change also applies to pending entries. */
export const recurrenceChanges = (
  values: RecurrenceFormValues,
  began: RecurrenceFormValues,
  saved: Recurrence,
): RecurrenceChange => ({
  ...changesOf(recurrenceRequest(values, saved), recurrenceRequest(began, saved)),
  applyToPending: values.applyToPending,
});

/** Returns the due day of the month. Null: the due dates follow the start date, as weekly recurrences always do. */
function dayOfMonth(values: RecurrenceFormValues, saved: Recurrence | null): number | null {
  const { frequency, startDate } = values;
  if (frequency === 'weekly') return null;
  const day = dueDay(values);
  const followsStart = saved?.dayOfMonth === null && startDate === saved.startDate;
  if (followsStart && day === dayOf(startDate)) return null;
  return Math.min(31, Math.max(1, Math.round(Number(day)) || 1));
}

/** Returns error messages by field name. Checks the values as they would be sent. */
export const checkRecurrenceForm = (
  values: RecurrenceFormValues,
  saved: Recurrence | null,
): FieldMessages => faultsIn(recurrenceSchema, recurrenceRequest(values, saved));
