/*
 * Renders the balances part of the report as a card: the total on top, then one link per active
 * account, then a highlighted link for money that has no account. All figures come ready from the
 * report, and nothing is added up here. Both kinds of row use the same link component, which
 * differs only in its alert style.
 */
import { formatDayMonth, type XrayReport } from '@torvi/contracts';
import { Card, CardHeader, cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { AccountIcon } from '../shared/AccountIcon.tsx';
import { Amount } from '../shared/Amount.tsx';

/** Shows the current balance of each account, and money without an account. */
export function BalancesCard({ balances }: Pick<XrayReport, 'balances'>) {
  // `totalBalanceCents` is shown as received, so hiding inactive accounts from the list does not
  // change it, and the visible rows need not add up to it. The unassigned row depends on the
  // amount or the count: entries of +5000 and -5000 cents give an amount of 0 but a count of 2,
  // and the row must still appear because they need an account.
  const { accounts, totalBalanceCents, unassigned, asOf } = balances;
  return (
    <Card>
      <CardHeader
        title="Saldo das contas"
        subtitle={`Hoje, ${formatDayMonth(asOf)}`}
        action={
          <TextLink to={paths.accounts} arrow className="text-label">
            Contas
          </TextLink>
        }
      />
      <p className="px-4 pt-2 pb-3.5 sm:px-5">
        <span className="block text-caption text-ink-3">Saldo total</span>
        <Amount
          cents={totalBalanceCents}
          ticker={false}
          className={cx(
            'font-figures text-figure-kpi font-semibold',
            totalBalanceCents < 0 && 'text-danger',
          )}
        />
      </p>
      <ul className="divide-y divide-line border-t border-line">
        {accounts
          .filter(({ isActive }) => isActive)
          .map(({ id, name, type, color, isDefault, institution, typeLabel, balanceCents }) => (
            <li key={id}>
              <AccountLink
                to={paths.account(id)}
                icon={<AccountIcon size="sm" type={type} color={color} />}
                name={name}
                hint={isDefault ? 'Conta padrão' : institution || typeLabel}
                cents={balanceCents}
              />
            </li>
          ))}
        {(unassigned.amountCents !== 0 || unassigned.count > 0) && (
          <li>
            <AccountLink
              to={withQuery(paths.accounts, { rotear: 1 })}
              icon={<AccountIcon size="sm" type="unassigned" />}
              name="Não atribuído"
              hint="Escolha a conta de cada forma de pagamento"
              cents={unassigned.amountCents}
              isAlert
            />
          </li>
        )}
      </ul>
    </Card>
  );
}

interface AccountLinkProps {
  to: string;
  icon: ReactNode;
  name: string;
  /**
   * Second line of the row. For an account it is the default mark, else the institution, else the
   * type label; an empty institution also falls through to the type label.
   */
  hint: string;
  /**
   * May be negative. An amount below zero is shown in the danger color, while zero keeps the
   * normal one.
   */
  cents: number;
  /** Highlights the link, because the user has to do something there. */
  isAlert?: boolean | undefined;
}

/**
 * The whole row is the link, so it must not contain other buttons or links. An alert row has a
 * fixed warning background in place of the hover color, and its hint drops the `cut` class that
 * the other rows have.
 */
function AccountLink({ to, icon, name, hint, cents, isAlert = false }: AccountLinkProps) {
  return (
    <Link
      to={to}
      className={cx(
        'flex min-h-14 items-center gap-3 px-4 py-2 -outline-offset-2 transition-colors duration-fast sm:px-5',
        isAlert ? 'bg-warning-soft text-warning' : 'hover:bg-surface-2',
      )}
    >
      {icon}
      <span className="min-w-0 grow">
        <span className="line-clamp-2 font-medium wrap-anywhere">{name}</span>
        <span className={cx('text-caption', isAlert ? 'block' : 'cut block text-ink-3')}>
          {hint}
        </span>
      </span>
      <Amount
        cents={cents}
        ticker={false}
        className={cx(
          'shrink-0 font-figures text-figure-md font-semibold',
          cents < 0 && 'text-danger',
        )}
      />
    </Link>
  );
}
