import { type CashSession, formatTime, localDayKey, todayInZone } from '@torvi/contracts';
import { Card, CardHeader, ListSkeleton } from '@torvi/ui';
import { useState } from 'react';
import { Link } from 'react-router';
import { useMoney } from '#core/money/useMoney.ts';
import { paths } from '#core/navigation/paths.ts';
import { ReadList } from '#core/page/ReadList.tsx';
import CaretRight from '~icons/ph/caret-right-bold';
import { useClosedCashSessions } from '../api/cash.ts';
import { shortDay } from '../shared/entryTexts.ts';
import { PageButtons } from '../shared/PageButtons.tsx';
import { CashDifferenceBadge } from './parts/CashDifferenceBadge.tsx';

/** Lists earlier cash sessions with the counted cash and the difference. */
export function ClosedSessions({ tz }: { tz: string }) {
  const [page, setPage] = useState(1);
  const list = useClosedCashSessions(page);
  return (
    <Card>
      <CardHeader
        title="Caixas anteriores"
        subtitle="Fechamentos com a conferência do dinheiro"
        className="pb-3.5"
      />
      <div className="border-t border-line">
        <ReadList
          flush
          list={list}
          what="os caixas anteriores"
          skeleton={<ListSkeleton rows={4} avatar={false} />}
          empty={
            <p className="px-4 py-4 text-label text-ink-3 sm:px-5">Nenhum caixa fechado ainda.</p>
          }
        >
          {(sessions) => (
            <div className="divide-y divide-line">
              {sessions.map((session) => (
                <ClosedSessionRow key={session.id} session={session} tz={tz} />
              ))}
            </div>
          )}
        </ReadList>
        {list.data && (
          <PageButtons list={list.data} onChange={setPage} previous="Anteriores" next="Próximos" />
        )}
      </div>
    </Card>
  );
}

function ClosedSessionRow({ session, tz }: { session: CashSession; tz: string }) {
  const money = useMoney();
  const { openedAt, closedAt, openedByName, closedByName, countedCashCents } = session;
  const dayOf = (instant: string) => shortDay(localDayKey(instant, tz), todayInZone(tz));
  const opened = dayOf(openedAt);
  const closed = closedAt && dayOf(closedAt);
  const who = closedByName ?? openedByName ?? 'Equipe';
  const count = countedCashCents === null ? 'sem contagem' : `contou ${money(countedCashCents)}`;
  return (
    <Link
      to={paths.cashSession(session.id)}
      className="flex min-h-15.5 items-center gap-3 px-4 py-2.5 -outline-offset-2 transition-colors duration-fast hover:bg-surface-2 active:bg-surface-3 sm:px-5"
    >
      <span className="flex min-w-0 grow flex-col items-start gap-x-3 gap-y-1 sm:flex-row sm:items-center sm:justify-between">
        <span className="min-w-0">
          <span className="block font-medium tabular-nums">
            {opened} · {formatTime(openedAt, tz)}
            {closedAt &&
              (closed === opened ? ' às ' : ` até ${closed} · `) + formatTime(closedAt, tz)}
          </span>
          <span className="block text-caption text-ink-3">
            {who} · <span className="whitespace-nowrap">{count}</span>
          </span>
        </span>
        <CashDifferenceBadge cents={session.differenceCents} />
      </span>
      <CaretRight aria-hidden="true" className="size-4 shrink-0 text-ink-3" />
    </Link>
  );
}
