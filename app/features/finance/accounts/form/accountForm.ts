import {
  type DayKey,
  type FinanceAccount,
  type FinanceAccountChange,
  type FinanceAccountInput,
  type FinanceAccountType,
  faultsIn,
  financeAccountCreateSchema,
} from '@torvi/contracts';
import { changesOf } from '#core/form/changesOf.ts';

export const accountColors = [
  '#0A875D',
  '#2563EB',
  '#7C3AED',
  '#DB2777',
  '#EA580C',
  '#A86200',
  '#0891B2',
  '#CF2E36',
  '#475569',
  '#0D9488',
] as const;

export interface AccountFormValues {
  name: string;
  type: FinanceAccountType;
  institution: string;
  color: string;
  /** Amount without its sign, which is in `isNegative`. */
  openingBalanceCents: number;
  isNegative: boolean;
  openingDate: DayKey;
  /** True: the user has edited the opening balance or its date, even if the values are the same as before. */
  isOpeningTyped: boolean;
  /** Null: the user hasn't chosen, so the form's suggestion applies. */
  isDefault: boolean | null;
}

export const valuesOf = (
  account: FinanceAccount | undefined,
  today: DayKey,
): AccountFormValues => ({
  name: account?.name ?? '',
  type: account?.type ?? 'bank',
  institution: account?.institution ?? '',
  color: account?.color ?? accountColors[1],
  openingBalanceCents: Math.abs(account?.openingBalanceCents ?? 0),
  isNegative: (account?.openingBalanceCents ?? 0) < 0,
  openingDate: account?.openingDate ?? today,
  isOpeningTyped: false,
  isDefault: account?.isDefault ?? null,
});

export function accountRequest(
  values: AccountFormValues,
): FinanceAccountInput & { isDefault?: true } {
  const { name, type, institution, color, openingBalanceCents, openingDate } = values;
  return {
    name: name.trim(),
    type,
    institution: institution.trim() || null,
    color,
    openingBalanceCents: values.isNegative ? -openingBalanceCents : openingBalanceCents,
    openingDate,
    ...(values.isDefault && { isDefault: true }),
  };
}

export function accountChanges(
  values: AccountFormValues,
  began: AccountFormValues,
): FinanceAccountChange {
  const request = accountRequest(values);
  const { openingBalanceCents, openingDate, ...changes } = changesOf(
    request,
    accountRequest(began),
  );
  // Opening balance and date are sent only if the user has edited one of them. Without an opening date, all movements
  // count in the balance. Sending the suggested date, which is today, would exclude earlier movements.
  const hasNewOpening =
    values.isOpeningTyped || openingBalanceCents !== undefined || openingDate !== undefined;
  return {
    ...changes,
    ...(hasNewOpening && {
      openingBalanceCents: request.openingBalanceCents,
      openingDate: request.openingDate,
    }),
  };
}

export const accountFaults = (values: AccountFormValues) =>
  faultsIn(financeAccountCreateSchema, accountRequest(values));
