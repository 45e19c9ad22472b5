import { type FinanceAccount, formatDayMonthYear } from '@torvi/contracts';
import { Notice } from '@torvi/ui';

interface OpeningDayNoticeProps {
  /** Accounts to which the user is assigning further payment methods. */
  accounts: readonly Pick<FinanceAccount, 'id' | 'name' | 'openingDate'>[];
}

/**
 * Warns about accounts with an opening date. Earlier sales are assigned to the account as well, but they don't count in
 * its balance.
 */
export const OpeningDayNotice = ({ accounts }: OpeningDayNoticeProps) =>
  accounts.map(
    ({ id, name, openingDate }) =>
      openingDate && (
        <Notice key={id} tone="warning" role="status">
          O que entrou antes de {formatDayMonthYear(openingDate)} não conta no saldo de {name}.
        </Notice>
      ),
  );
