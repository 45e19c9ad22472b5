/*
 * Shows the statement of one account for a chosen period: a summary card, the totals and the
 * movements grouped by day. The record id and the period determine which statement is requested,
 * and `RecordPage` passes the loaded statement down to the components below. Those take their
 * figures from that one object, so totals and movements belong to the same period. The header
 * actions open sheets for routing payment methods and editing the account.
 */
import { type AccountStatement, formatDayMonthYear } from '@torvi/contracts';
import { Card, cx, EmptyState, ListSkeleton, SegmentedControl, Skeleton } from '@torvi/ui';
import type { ReactNode } from 'react';
import { fitAmount } from '#core/money/fitAmount.ts';
import { useMoney } from '#core/money/useMoney.ts';
import { paths } from '#core/navigation/paths.ts';
import { useRecordId } from '#core/navigation/useRecordId.ts';
import { useSearchParamState } from '#core/navigation/useSearchParamState.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { RecordPage } from '#core/page/RecordPage.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useToday } from '#core/session/useToday.ts';
import CreditCard from '~icons/ph/credit-card';
import PencilSimple from '~icons/ph/pencil-simple';
import Wallet from '~icons/ph/wallet';
import { useAccountList, useAccountStatement } from '../../api/accounts.ts';
import { DayGroup } from '../../shared/DayGroup.tsx';
import { useAccountSheets } from '../useAccountSheets.tsx';
import { AccountSummaryCard } from './AccountSummaryCard.tsx';
import { MovementRow } from './MovementRow.tsx';
import { statementDays } from './statementDays.ts';
import { type StatementPeriod, statementPeriods, statementRange } from './statementRange.ts';

/** Lists an account's movements by day, with the balance after each day. */
export function AccountStatementPage() {
  const id = useRecordId();
  const today = useToday();
  // The accepted values come from `statementPeriods`, which also supplies the options of the
  // control below, so a new period has to be added in just one place. Without a choice, the period
  // is `30d`.
  const [period, setPeriod] = useSearchParamState<StatementPeriod>(
    'periodo',
    '30d',
    statementPeriods.map(({ value }) => value),
  );
  // Changing the period changes the range and so requests another statement. In the meantime the
  // statement may be placeholder data, and the card with totals and movements is then marked busy
  // and dimmed. The dimming waits 300 ms, so a quick response causes no flicker.
  const statement = useAccountStatement(id, statementRange(period, today));
  // Gives the page a title before the statement arrives. Archived accounts are requested as well,
  // since their statements can be opened too. The result is undefined while the list is loading or
  // if it has no such account.
  const listed = useAccountList({ includeArchived: true }).data?.accounts.find(
    (account) => account.id === id,
  );

  return (
    <RecordPage
      record={statement}
      title="Conta"
      titleWhileLoading={listed?.name}
      back={paths.accounts}
      width="lg"
      skeleton={<StatementSkeleton />}
      missing={{
        title: 'Conta não encontrada',
        description: 'Ela pode ter sido excluída ou o link está incorreto.',
      }}
      failed="Não foi possível carregar o extrato"
    >
      {(read) => (
        <StatementFrame statement={read}>
          <SegmentedControl
            aria-label="Período do extrato"
            className="max-sm:[&>button]:px-1.5 sm:justify-self-start"
            options={statementPeriods}
            value={period}
            onChange={setPeriod}
          />
          <Card
            aria-busy={statement.isPlaceholderData}
            className={cx(
              'transition-opacity duration-base',
              statement.isPlaceholderData && 'opacity-60 delay-300',
            )}
          >
            <StatementTotals statement={read} />
            <StatementMovementList statement={read} />
          </Card>
        </StatementFrame>
      )}
    </RecordPage>
  );
}

interface StatementFrameProps {
  statement: AccountStatement;
  children: ReactNode;
}

/**
 * Adds the header and the summary card around the period control and the statement. The header
 * buttons and `sheets.drawn` use the result of one hook call, so the sheets have to be rendered
 * here together with the buttons that open them.
 */
function StatementFrame({ statement: { account }, children }: StatementFrameProps) {
  // Without this permission, neither the routing nor the edit button appears. An archived account
  // keeps the edit button but loses the one for routing, so no further payment methods are
  // assigned to it from here.
  const canManage = usePermission('finance.manage');
  const sheets = useAccountSheets();
  return (
    <PageScaffold
      title={account.name}
      subtitle={account.typeLabel}
      back={paths.accounts}
      className="grid grid-cols-1 gap-4"
      actions={
        <>
          <PrivacyAction />
          {canManage && account.isActive && (
            <HeaderAction
              icon={<CreditCard />}
              label="Formas de pagamento"
              onClick={() => sheets.route(account)}
            />
          )}
          {canManage && (
            <HeaderAction
              showLabel
              icon={<PencilSimple />}
              label="Editar conta"
              onClick={() => sheets.edit(account)}
            />
          )}
        </>
      }
    >
      <AccountSummaryCard account={account} />
      {children}
      {sheets.drawn}
    </PageScaffold>
  );
}

/**
 * Shows the balance at the start, the money in, the money out and the balance at the end. A
 * balance can be null, which is shown as a dash rather than as zero. If the opening balance is
 * null and the account has an opening date, a note below explains from which day the balance
 * counts.
 */
function StatementTotals({ statement }: { statement: AccountStatement }) {
  const money = useMoney();
  const { account, from, to, openingBalanceCents, inCents, outCents, closingBalanceCents } =
    statement;
  // Only balances below zero get the danger colour; zero and null get none.
  const balanceTone = (cents: number | null) => (cents !== null && cents < 0 ? 'text-danger' : '');
  const today = useToday();
  // `outCents` is negated for display: 12000 appears as an amount of -12000 cents. The last label
  // uses today's date if the statement has no end date.
  const figures = [
    {
      label: `Saldo em ${formatDayMonthYear(from)}`,
      cents: openingBalanceCents,
      tone: balanceTone(openingBalanceCents),
    },
    { label: 'Entradas', cents: inCents, tone: 'text-success' },
    { label: 'Saídas', cents: -outCents, tone: '' },
    {
      label: `Saldo em ${formatDayMonthYear(to || today)}`,
      cents: closingBalanceCents,
      tone: balanceTone(closingBalanceCents),
    },
  ];
  return (
    <>
      <dl className="grid grid-cols-2 *:-mt-px *:-ml-px *:border-t *:border-l *:border-line lg:grid-cols-4">
        {figures.map(({ label, cents, tone }) => (
          <div key={label} className="min-w-0 px-3.5 py-3 lg:px-5">
            <dt className="text-caption text-ink-2">{label}</dt>
            <dd
              className={`@container font-figures text-figure-md font-semibold tabular-nums sm:text-figure-lg ${tone}`}
            >
              {cents === null ? '–' : <span style={fitAmount(money(cents))}>{money(cents)}</span>}
            </dd>
          </div>
        ))}
      </dl>
      {account.openingDate && openingBalanceCents === null && (
        <p className="border-t border-line px-3.5 py-3 text-caption text-ink-2 lg:px-5">
          {`O saldo desta conta começa em ${formatDayMonthYear(account.openingDate)}. Antes disso, mostramos só o que entrou e saiu.`}
        </p>
      )}
    </>
  );
}

function StatementMovementList({ statement }: { statement: AccountStatement }) {
  // This hook has to stay above the early return, because React needs the same hooks to run on
  // each render, whether or not there are movements.
  const money = useMoney();
  if (statement.movements.length === 0) {
    return (
      <EmptyState
        compact
        className="border-t border-line"
        icon={<Wallet />}
        title="Nenhum movimento neste período"
        description="Vendas, recebimentos, contas pagas e transferências desta conta aparecem aqui."
      />
    );
  }
  // The day serves as the React key, so `statementDays` must return a day no more than once. A day
  // with a null balance gets no balance text beside its heading.
  return statementDays(statement).map(({ day, balanceCents, movements }) => (
    <DayGroup key={day} day={day} aside={balanceCents !== null && `Saldo ${money(balanceCents)}`}>
      {movements.map((movement, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: what customers paid on a day has no id
        <MovementRow key={index} movement={movement} />
      ))}
    </DayGroup>
  ));
}

/**
 * Imitates the loaded layout, with blocks for the summary card, the period control and the list,
 * so that the content moves little when it arrives. The status role and label tell screen readers
 * that the statement is loading.
 */
const StatementSkeleton = () => (
  <div role="status" aria-label="Carregando extrato" className="grid gap-4">
    <Skeleton className="h-40 rounded-2xl" />
    <Skeleton className="h-9 w-72 rounded-lg" />
    <Card>
      <ListSkeleton rows={6} />
    </Card>
  </div>
);
