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
  /** Empty: no category. */
  categoryId: string;
  dueDate: DayKey;
  competenceMonth: MonthKey;
  /** Null: the user hasn't chosen an account, so the form shows a suggestion. */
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

/** Builds the request for a new entry. Income has no supplier, even if one was chosen before the type changed. */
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

/** Returns only the fields that the user has changed, so that changes by other members aren't overwritten. */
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

/** Tells what a colleague has changed in the payment or amount of an entry. Undefined: nothing. */
export function moneyNews(
  before: FinanceEntry,
  { type, status, amountCents }: FinanceEntry,
  money: (cents: number) => string,
): string | undefined {
  const isIncome = type === 'income';
  const amount = money(amountCents);
  if (status === 'paid' && before.status !== 'paid') {
    return `${isIncome ? 'Já foi recebido' : 'Já foi pago'}: ${amount}`;
  }
  if (status === 'pending' && before.status === 'paid') {
    return isIncome ? 'O recebimento foi desfeito.' : 'O pagamento foi desfeito.';
  }
  return amountCents === before.amountCents ? undefined : `O valor mudou para ${amount}.`;
}

/** Names of form fields by their name on the server, where the two differ. */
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
    // Some browsers have no month picker and accept any text here.
    ...(competenceMonth && !isMonth(competenceMonth) && { competenceMonth: 'Escolha o mês' }),
    ...(paid && !isDayKey(paidDate) && { paidDate: 'Informe a data do pagamento' }),
    ...(paid && paidDate > today && { paidDate: 'A data do pagamento não pode ser no futuro' }),
    ...(repeat && !isSeries && { repeatMonths: `Escolha de 2 a ${maxRepeatMonths} meses` }),
  };
}

/** Returns the first day of the month, or the saved day if the month hasn't changed. Null: no month was chosen. */
function competenceDay(month: MonthKey, before: DayKey | null | undefined): DayKey | null {
  if (!month) return null;
  return before && monthOf(before) === month ? before : `${month}-01`;
}
