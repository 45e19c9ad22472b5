import {
  type DayKey,
  type EntryType,
  type EntryUpdateRequest,
  type FieldMessages,
  type FinanceEntry,
  type FinanceEntryInput,
  faultsIn,
  financeEntrySchema,
  isDayKey,
  isMonth,
  localDayKey,
  type MonthKey,
  maxRepeatMonths,
  monthOf,
  type PaymentMethodType,
} from '@torvi/contracts';
import { changesOf } from '#core/form/changesOf.ts';

export interface EntryFormValues {
  type: EntryType;
  description: string;
  amountCents: number;
  /** '' is none, as with the other texts. */
  categoryId: string;
  dueDate: DayKey;
  competenceMonth: MonthKey;
  /** Null while nobody has picked one: the form suggests it. */
  accountId: string | null;
  paid: boolean;
  paidDate: DayKey;
  paymentMethod: PaymentMethodType | null;
  supplierId: string;
  supplierName: string;
  counterparty: string;
  documentNumber: string;
  notes: string;
  repeat: boolean;
  repeatMonths: number;
}

interface FormDay {
  today: DayKey;
  zone: string;
}

/** The form of a new entry, or that of a saved one. */
export function initialEntryValues(
  entry: FinanceEntry | null,
  type: EntryType,
  { today, zone }: FormDay,
): EntryFormValues {
  return {
    type: entry?.type ?? type,
    description: entry?.description ?? '',
    amountCents: entry?.amountCents ?? 0,
    categoryId: entry?.categoryId ?? '',
    dueDate: entry?.dueDate ?? today,
    competenceMonth: entry?.competenceDate ? monthOf(entry.competenceDate) : '',
    accountId: entry?.accountId ?? null,
    paid: entry?.status === 'paid',
    paidDate: entry?.paidAt ? localDayKey(entry.paidAt, zone) : today,
    paymentMethod: entry?.paymentMethod ?? null,
    supplierId: entry?.supplierId ?? '',
    supplierName: entry?.supplierName ?? '',
    counterparty: entry?.counterparty ?? '',
    documentNumber: entry?.documentNumber ?? '',
    notes: entry?.notes ?? '',
    repeat: false,
    repeatMonths: 3,
  };
}

/** What is sent for a new entry. Whoever receives money has no supplier. */
export function entryRequest(
  values: EntryFormValues,
  entry: FinanceEntry | null = null,
): FinanceEntryInput {
  const { type, amountCents, dueDate, paid, paymentMethod, competenceMonth } = values;
  const text = (name: 'counterparty' | 'documentNumber' | 'notes') => values[name].trim() || null;
  return {
    type,
    description: values.description.trim(),
    amountCents,
    categoryId: values.categoryId || null,
    dueDate,
    paid,
    paidAt: paid ? values.paidDate : null,
    paymentMethod,
    counterparty: text('counterparty'),
    customerId: entry?.customerId ?? null,
    notes: text('notes'),
    repeatMonths: values.repeat && !entry ? values.repeatMonths : 1,
    accountId: values.accountId || null,
    competenceDate: competenceDay(competenceMonth, entry?.competenceDate),
    supplierId: (type === 'expense' && values.supplierId) || null,
    documentNumber: text('documentNumber'),
  };
}

/** What the user has changed, and nothing else: somebody may be at work on the rest. */
export function entryChanges(
  values: EntryFormValues,
  entry: FinanceEntry,
  { zone }: FormDay,
): EntryUpdateRequest {
  const { repeatMonths: _, paid, paidAt, ...fields } = entryRequest(values, entry);
  const wasPaid = entry.status === 'paid';
  const wasPaidOn = wasPaid && entry.paidAt ? localDayKey(entry.paidAt, zone) : null;
  return {
    ...changesOf(fields, entry),
    ...((paid !== wasPaid || paidAt !== wasPaidOn) && { paid, paidAt }),
  };
}

/** The fields of the form under the names that the server gives them. */
const formNames = new Map([
  ['paidAt', 'paidDate'],
  ['competenceDate', 'competenceMonth'],
]);
export const toEntryFormFields = (messages: FieldMessages): FieldMessages =>
  Object.fromEntries(
    Object.entries(messages).map(([name, message]) => [formNames.get(name) ?? name, message]),
  );

export function checkEntryForm(values: EntryFormValues, today: DayKey): FieldMessages {
  const { dueDate, competenceMonth, paid, paidDate, repeat, repeatMonths } = values;
  const isSeries =
    Number.isInteger(repeatMonths) && repeatMonths >= 2 && repeatMonths <= maxRepeatMonths;
  return {
    ...toEntryFormFields(faultsIn(financeEntrySchema, entryRequest(values))),
    ...(!isDayKey(dueDate) && { dueDate: 'Informe a data de vencimento' }),
    // Some browsers let it be typed as any text.
    ...(competenceMonth && !isMonth(competenceMonth) && { competenceMonth: 'Escolha o mês' }),
    ...(paid && !isDayKey(paidDate) && { paidDate: 'Informe a data do pagamento' }),
    ...(paid && paidDate > today && { paidDate: 'A data do pagamento não pode ser no futuro' }),
    ...(repeat && !isSeries && { repeatMonths: `Escolha de 2 a ${maxRepeatMonths} meses` }),
  };
}

/** Its own day is kept where the month is still the same. */
function competenceDay(month: MonthKey, before: DayKey | null | undefined): DayKey | null {
  if (!month) return null;
  return before && monthOf(before) === month ? before : `${month}-01`;
}
