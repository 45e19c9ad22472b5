import { type FinanceAccount, formatDayMonthYear } from '@torvi/contracts';
import { Notice } from '@torvi/ui';

interface OpeningDayNoticeProps {
  /** Accounts that will receive further payment methods. */
  accounts: readonly Pick<FinanceAccount, 'id' | 'name' | 'openingDate'>[];
}

/**
 * Warns that sales before an account's opening date don't count in its balance, although they move to that account too.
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
