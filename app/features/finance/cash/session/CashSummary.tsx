import {
  type CashSession,
  cashMovementTypeLabels,
  formatDateTime,
  formatMoney,
  withNonBreakingSpaces,
} from '@torvi/contracts';
import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useMe } from '#core/session/AuthProvider.tsx';
import { cashBeforeOpeningText, closingDifferenceText } from '../parts/differenceText.ts';
import { inProgressText, soldCents } from '../parts/SalesByMethodList.tsx';

/** Summary for printing: always black on white, and with all amounts even if privacy mode hides them on screen. */
export function CashSummary({ session }: { session: CashSession }) {
  const { company } = useMe();
  const { status, totals, movements, notes, countedCashCents, differenceCents } = session;
  const at = (instant: string) => formatDateTime(instant, company.timezone);
  const expectedCents = session.expectedCashCents ?? totals.expectedCashCents;
  const money = (cents: number) => withNonBreakingSpaces(formatMoney(cents));
  const inProgress = inProgressText(totals, money);
  const explanations = [
    cashBeforeOpeningText(session, money),
    closingDifferenceText(session, money),
  ];
  return (
    <article
      data-theme="light"
      className="mx-auto max-w-96 bg-[#fff] p-5 font-mono text-[13px]/5 wrap-anywhere text-[#000] shadow-card print:max-w-none print:p-0 print:shadow-none"
    >
      <header className="text-center">
        <h1 className="font-bold">{company.name}</h1>
        <p>{status === 'closed' ? 'FECHAMENTO DE CAIXA' : 'RESUMO DE CAIXA (ABERTO)'}</p>
      </header>
      <Block>
        <PrintLeaderRow label="Abertura" value={at(session.openedAt)} />
        {session.openedByName && <PrintLeaderRow label="Aberto por" value={session.openedByName} />}
        {session.closedAt && <PrintLeaderRow label="Fechamento" value={at(session.closedAt)} />}
        {session.closedByName && (
          <PrintLeaderRow label="Fechado por" value={session.closedByName} />
        )}
      </Block>
      <Block title={`VENDAS (${totals.salesCount})`}>
        {totals.byMethod.map(({ label, amountCents }) => (
          <PrintLeaderRow key={label} label={label} value={formatMoney(amountCents)} />
        ))}
        <PrintLeaderRow strong label="Total" value={formatMoney(soldCents(totals))} />
        {inProgress && <p>{inProgress}</p>}
      </Block>
      <Block title="DINHEIRO NA GAVETA">
        <PrintLeaderRow label="Troco inicial" value={formatMoney(totals.openingAmountCents)} />
        <PrintLeaderRow label="+ Vendas em dinheiro" value={formatMoney(totals.cashSalesCents)} />
        {totals.fiadoReceivedCashCents !== 0 && (
          <PrintLeaderRow
            label="+ Fiado em dinheiro"
            value={formatMoney(totals.fiadoReceivedCashCents)}
          />
        )}
        <PrintLeaderRow label="+ Suprimentos" value={formatMoney(totals.depositsCents)} />
        <PrintLeaderRow label="− Sangrias" value={formatMoney(totals.withdrawalsCents)} />
        <PrintLeaderRow strong label="= Esperado" value={formatMoney(expectedCents)} />
        {countedCashCents !== null && (
          <PrintLeaderRow strong label="Contado" value={formatMoney(countedCashCents)} />
        )}
        {differenceCents !== null && <DifferenceRow cents={differenceCents} />}
        {explanations.map((text) => text && <p key={text}>{text}</p>)}
      </Block>
      {movements.length > 0 && (
        <Block title="MOVIMENTAÇÕES">
          {movements.map(({ id, type, reason, amountCents }) => (
            <PrintLeaderRow
              key={id}
              label={`${cashMovementTypeLabels[type]}${reason ? ` (${reason})` : ''}`}
              value={`${type === 'withdrawal' ? '−' : '+'}${formatMoney(amountCents)}`}
            />
          ))}
        </Block>
      )}
      {notes && (
        <Block>
          <p className="whitespace-pre-line">Obs.: {notes}</p>
        </Block>
      )}
      <Block>
        <p className="mt-14 border-t border-current pt-1 text-center">Assinatura do responsável</p>
      </Block>
    </article>
  );
}

function DifferenceRow({ cents }: { cents: number }) {
  if (cents === 0) return <PrintLeaderRow strong label="Diferença" value="confere" />;
  const label = cents > 0 ? 'Sobra' : 'Falta';
  return <PrintLeaderRow strong label={label} value={formatMoney(Math.abs(cents))} />;
}

const Block = ({ title, children }: { title?: string; children: ReactNode }) => (
  <section className="mt-3 border-t border-dashed border-current pt-3">
    {title && <h2 className="font-bold">{title}</h2>}
    {children}
  </section>
);

interface PrintLeaderRowProps {
  label: string;
  value: string;
  strong?: boolean;
}

/** Shows a label and its value with a dotted line between them. */
const PrintLeaderRow = ({ label, value, strong }: PrintLeaderRowProps) => (
  <p className={cx('flex break-inside-avoid items-baseline gap-1.5', strong && 'font-bold')}>
    <span>{label}</span>
    <span aria-hidden="true" className="min-w-3 grow border-b border-dotted border-current" />
    <span className="text-right whitespace-nowrap">{value}</span>
  </p>
);
