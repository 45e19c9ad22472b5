/*
 * Shows an account's icon, names and current balance, with its opening balance and the sources of
 * its money beside them on wide screens. A negative balance gets the danger colour, and the
 * opening date is left out if the account has none.
 */
import { type FinanceAccount, formatDayMonthYear } from '@torvi/contracts';
import { Card, cx } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import { AccountIcon } from '../../shared/AccountIcon.tsx';
import { Amount } from '../../shared/Amount.tsx';
import { AccountNames } from '../AccountNames.tsx';
import { routedMethodLabels } from '../routedMethodLabels.ts';

export function AccountSummaryCard({ account }: { account: FinanceAccount }) {
  const money = useMoney();
  const { type, color, name, balanceCents, openingBalanceCents, openingDate } = account;
  // Joining an empty list gives '', which is falsy, so `||` moves on to the fallback texts. Labels
  // "Pix" and "Boleto" give "Pix, Boleto"; without labels, the text depends on
  // `receivesUnmappedCash`. An account that has labels doesn't mention unassigned cash here.
  const landing =
    routedMethodLabels(account).join(', ') ||
    (account.receivesUnmappedCash ? 'dinheiro sem conta definida' : 'nenhuma forma de pagamento');
  return (
    <Card className="grid grid-cols-1 gap-4 p-4 sm:p-5 md:grid-cols-2">
      <div>
        <div className="flex items-center gap-3">
          <AccountIcon type={type} color={color} size="lg" />
          <AccountNames account={account}>{name}</AccountNames>
        </div>
        <p className="mt-4 text-label text-ink-2">Saldo hoje</p>
        <Amount
          cents={balanceCents}
          from={balanceCents}
          className={cx(
            'font-figures text-figure-xl font-semibold',
            balanceCents < 0 && 'text-danger',
          )}
        />
      </div>
      <div className="grid content-end gap-1 text-label text-ink-2 md:text-right">
        <p>
          Saldo inicial: {money(openingBalanceCents)}
          {openingDate && ` em ${formatDayMonthYear(openingDate)}`}
        </p>
        <p>Recebe: {landing}</p>
      </div>
    </Card>
  );
}
