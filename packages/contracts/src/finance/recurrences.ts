import * as v from 'valibot';
import type { DayKey } from '../dates/days.ts';
import {
  amountField,
  choice,
  dayKeyField,
  flag,
  integerFrom,
  maxNameLength,
  maxNotesLength,
  optionalIdField,
  optionalText,
  queryBoolean,
  requiredText,
  withDefault,
} from '../schema/pieces.ts';
import { maxEntryTextLength } from './entries.ts';
import { type EntryType, entryTypes } from './entryTypes.ts';

export const recurrenceFrequencyLabels = {
  weekly: 'Semanal',
  monthly: 'Mensal',
  bimonthly: 'Bimestral',
  quarterly: 'Trimestral',
  semiannual: 'Semestral',
  yearly: 'Anual',
} as const;
export type RecurrenceFrequency = keyof typeof recurrenceFrequencyLabels;
export const recurrenceFrequencies = Object.keys(
  recurrenceFrequencyLabels,
) as readonly RecurrenceFrequency[];

/** Expense or income that repeats, such as rent. Its bills are created automatically some weeks before they are due. */
export interface Recurrence {
  id: string;
  type: EntryType;
  description: string;
  amountCents: number;
  frequency: RecurrenceFrequency;
  frequencyLabel: string;
  /** Day on which bills are due, or the last day of shorter months. Null: the same day as in `startDate`. */
  dayOfMonth: number | null;
  startDate: DayKey;
  endDate: DayKey | null;
  accountId: string | null;
  accountName: string | null;
  categoryId: string | null;
  categoryName: string | null;
  supplierId: string | null;
  supplierName: string | null;
  counterparty: string | null;
  notes: string | null;
  /** False: paused. */
  isActive: boolean;
  ended: boolean;
  nextDueDate: DayKey | null;
  /** Number of unpaid bills that are due today or later. */
  openCount: number;
  openAmountCents: number;
  monthlyEquivalentCents: number;
}

const fields = {
  type: withDefault(choice(entryTypes), 'expense'),
  description: requiredText(maxEntryTextLength, 'Descreva a despesa fixa'),
  amountCents: amountField,
  categoryId: optionalIdField,
  accountId: optionalIdField,
  supplierId: optionalIdField,
  counterparty: optionalText(maxNameLength),
  frequency: withDefault(choice(recurrenceFrequencies), 'monthly'),
  dayOfMonth: v.nullish(integerFrom(1, 31), null),
  startDate: dayKeyField,
  endDate: v.nullish(dayKeyField, null),
  isActive: flag(true),
  notes: optionalText(maxNotesLength),
};

interface Ends {
  startDate?: DayKey | undefined;
  endDate?: DayKey | null | undefined;
}

export const endsBeforeStart = ({ startDate, endDate }: Ends) =>
  Boolean(startDate && endDate && endDate < startDate);
export const endBeforeStartMessage = 'A data final não pode ser antes do início.';

export const recurrenceSchema = v.pipe(
  v.object(fields),
  v.forward(
    v.check((sent) => !endsBeforeStart(sent), endBeforeStartMessage),
    ['endDate'],
  ),
);
export type RecurrenceInput = v.InferInput<typeof recurrenceSchema>;

/** Body of a change to a recurrence. Absent fields keep their stored value. */
export const recurrenceChangeSchema = v.partial(
  v.object({
    ...fields,
    /** True: also changes the unpaid bills that are due today or later. */
    applyToPending: v.boolean(),
  }),
);
export type RecurrenceChange = v.InferInput<typeof recurrenceChangeSchema>;

export const recurrenceDeleteQuerySchema = v.object({ keepPending: v.optional(queryBoolean) });

/** Numbers of bills that a request has created, changed and removed. */
export interface RecurrenceResult {
  generated: number;
  updatedPending: number;
  removedPending: number;
}
