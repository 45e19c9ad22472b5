import {
  type DayKey,
  type FinanceAccount,
  type FinanceAccountInput,
  type FinanceAccountType,
  faultsIn,
  financeAccountCreateSchema,
} from '@torvi/contracts';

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
  isDefault: boolean;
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
  isDefault: account?.isDefault ?? false,
});

/** What the form asks of the server. */
export function accountRequest(
  values: AccountFormValues,
  /** What it began with, when the account is there already. */
  saved?: AccountFormValues,
): FinanceAccountInput & { isDefault?: true } {
  const { name, type, institution, color, openingBalanceCents, openingDate } = values;
  const opening = {
    openingBalanceCents: values.isNegative ? -openingBalanceCents : openingBalanceCents,
    openingDate,
  };
  // An account without a date counts everything: the day that the form suggests would wipe its balance.
  const hasNewOpening =
    !saved ||
    saved.openingBalanceCents !== openingBalanceCents ||
    saved.isNegative !== values.isNegative ||
    saved.openingDate !== openingDate;
  return {
    name: name.trim(),
    type,
    institution: institution.trim() || null,
    color,
    ...(hasNewOpening && opening),
    ...(values.isDefault && !saved?.isDefault && { isDefault: true }),
  };
}

export const accountFaults = (values: AccountFormValues) =>
  faultsIn(financeAccountCreateSchema, accountRequest(values));
