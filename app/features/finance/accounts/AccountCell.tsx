/*
 * Draws one account as a grid cell: names and menu on top, then the balance, a 30-day line and the
 * payment methods that land in it. The balance comes with the account, while the line needs a
 * statement that each active cell requests for itself. A slow or failed statement therefore
 * affects just the line, and the rest of the cell stays usable.
 */
import type { FinanceAccount } from '@torvi/contracts';
import { Badge, cx, Sparkline } from '@torvi/ui';
import { useMemo } from 'react';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { NotLoaded } from '#core/page/NotLoaded.tsx';
import { useToday } from '#core/session/useToday.ts';
import { useAccountStatement } from '../api/accounts.ts';
import { AccountIcon } from '../shared/AccountIcon.tsx';
import { Amount } from '../shared/Amount.tsx';
import { AccountMenu } from './AccountMenu.tsx';
import { AccountNames } from './AccountNames.tsx';
import { balanceSeries } from './balanceSeries.ts';
import { routedMethodLabels } from './routedMethodLabels.ts';

/**
 * With six labels, the cell shows four badges and "+2".
 */
const shownLabels = 4;

interface AccountCellProps {
  account: FinanceAccount;
  /** Undefined: the member has no permission to change accounts. */
  actions: { onEdit: () => void; onRoute: () => void } | undefined;
}

/** Shows an account with its balance. The whole cell is a link to the account's statement. */
export function AccountCell({ account, actions }: AccountCellProps) {
  const { id, name, type, color, balanceCents, isActive } = account;
  // The link's after layer covers the whole relative list item, which makes the cell clickable.
  // The menu sits in a relative box after it in the markup, so it stays on top and can be clicked
  // without following the link.
  return (
    <li
      className={cx(
        'relative flex min-w-0 flex-col gap-3 p-4 transition-colors duration-fast hover:bg-surface-2 sm:p-5',
        !isActive && 'opacity-70',
      )}
    >
      <div className="flex items-start gap-3">
        <AccountIcon type={type} color={color} size="lg" />
        <AccountNames account={account}>
          <Link
            to={paths.account(id)}
            className="after:absolute after:inset-0 after:-outline-offset-2"
          >
            {name}
          </Link>
        </AccountNames>
        {actions && (
          <div className="relative -mt-1 -mr-1.5">
            <AccountMenu account={account} {...actions} />
          </div>
        )}
      </div>
      <Amount
        ticker={false}
        cents={balanceCents}
        className={cx(
          'font-figures text-figure-stat font-semibold',
          balanceCents < 0 && 'text-danger',
        )}
      />
      <BalanceLine account={account} />
      <LandingLabels account={account} />
    </li>
  );
}

function BalanceLine({ account }: { account: FinanceAccount }) {
  const { id, name, isActive, balanceCents } = account;
  const today = useToday();
  // An archived account passes undefined in place of its id, so no statement is asked for under
  // its id.
  const {
    data: statement,
    isLoading,
    isLoadingError,
  } = useAccountStatement(isActive ? id : undefined);
  // Keeps the same array until the statement or the day changes, so other renders don't compute
  // the series again.
  const series = useMemo(() => statement && balanceSeries(statement, today), [statement, today]);
  // As high as the text for an account without movements, so the cell keeps its height when that
  // text replaces it.
  if (isLoading) return <div className="h-15.5" />;
  if (isLoadingError) return <NotLoaded />;
  // Covers both a missing statement and the null that balanceSeries returns when it can't form a
  // line.
  if (!series) {
    return <p className="h-15.5 text-caption text-ink-3">Sem movimento nos últimos 30 dias</p>;
  }
  return (
    <div>
      <Sparkline
        data={series}
        height={40}
        tone={balanceCents < 0 ? 'danger' : 'primary'}
        aria-label={`Saldo de ${name} nos últimos 30 dias`}
      />
      <p className="mt-1 text-caption text-ink-3">Saldo nos últimos 30 dias</p>
    </div>
  );
}

function LandingLabels({ account }: { account: FinanceAccount }) {
  const labels = routedMethodLabels(account);
  if (labels.length === 0) {
    // Cash without an account of its own is named first, even on an archived account. For an
    // archived account without it, text is false and nothing is drawn.
    const text = account.receivesUnmappedCash
      ? 'Recebe as vendas em dinheiro'
      : account.isActive && 'Nenhuma forma de pagamento cai aqui';
    return text && <p className="mt-auto text-caption text-ink-3">{text}</p>;
  }
  return (
    <div className="mt-auto flex flex-wrap items-center gap-1.5">
      {labels.slice(0, shownLabels).map((label) => (
        <Badge key={label}>{label}</Badge>
      ))}
      {labels.length > shownLabels && (
        <span className="text-caption text-ink-3">+{labels.length - shownLabels}</span>
      )}
    </div>
  );
}
