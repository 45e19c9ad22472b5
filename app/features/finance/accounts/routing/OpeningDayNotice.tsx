import { type FinanceAccount, formatDayMonthYear } from '@torvi/contracts';
import { Notice } from '@torvi/ui';

interface OpeningDayNoticeProps {
  /** The accounts that are about to receive more. */
  accounts: readonly Pick<FinanceAccount, 'id' | 'name' | 'openingDate'>[];
}

/** Earlier sales go along to another account, but not into a balance that begins later. */
export const OpeningDayNotice = ({ accounts }: OpeningDayNoticeProps) =>
  accounts.map(
    ({ id, name, openingDate }) =>
      openingDate && (
        <Notice key={id} tone="warning" role="status">
          O que entrou antes de {formatDayMonthYear(openingDate)} não conta no saldo de {name}.
        </Notice>
      ),
  );
