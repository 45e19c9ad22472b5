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

/** Money that comes or goes again and again, such as the rent. Its bills are made ahead of time. */
export interface Recurrence {
  id: string;
  type: EntryType;
  description: string;
  amountCents: number;
  frequency: RecurrenceFrequency;
  frequencyLabel: string;
  /** Null: the day of `startDate`. The 31st falls on the last day of shorter months. */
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
  /** False while it is paused. */
  isActive: boolean;
  ended: boolean;
  nextDueDate: DayKey | null;
  /** Bills from today on that are there already. */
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

/** Fields that are not sent keep what is stored. */
export const recurrenceChangeSchema = v.partial(
  v.object({
    ...fields,
    /** The open bills from today on follow the change. */
    applyToPending: v.boolean(),
  }),
);
export type RecurrenceChange = v.InferInput<typeof recurrenceChangeSchema>;

export const recurrenceDeleteQuerySchema = v.object({ keepPending: v.optional(queryBoolean) });

/** What a write did to the bills. */
export interface RecurrenceResult {
  generated: number;
  updatedPending: number;
  removedPending: number;
}
