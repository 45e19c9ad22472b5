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
  /** Without its sign. */
  openingBalanceCents: number;
  isNegative: boolean;
  openingDate: DayKey;
  /** Somebody has written the opening balance, if only to say what the form suggested. */
  isOpeningTyped: boolean;
  /** Null: nobody has chosen, so the form's suggestion holds. */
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

/** What is sent for a new account. */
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

/** What differs from what the form began with. */
export function accountChanges(
  values: AccountFormValues,
  began: AccountFormValues,
): FinanceAccountChange {
  const request = accountRequest(values);
  const { openingBalanceCents, openingDate, ...changes } = changesOf(
    request,
    accountRequest(began),
  );
  // An account without a date counts everything: the day that the form suggests would wipe its balance.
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
