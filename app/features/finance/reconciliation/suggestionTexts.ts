import {
  formatDayMonth,
  formatDayMonthYear,
  joined,
  type MatchSuggestion,
  roundHalfUp,
  type StatementLine,
  type StatementMatchInput,
} from '@torvi/contracts';
import type { MoneyFormatter } from '#core/money/useMoney.ts';

/** How well a candidate fits, in whole percent. */
export const fitPercent = ({ score }: MatchSuggestion) => Math.min(100, roundHalfUp(score));

/** How a candidate stands, and why it is one. */
export const suggestionStatusText = ({ paid, reason }: MatchSuggestion) =>
  joined(' · ', [paid ? 'já pago' : 'em aberto', reason]);

export const suggestionDay = ({ date }: MatchSuggestion) => formatDayMonth(date);

/** What the server is told to match a line with. */
export const matchRequestOf = ({ kind, ref }: MatchSuggestion): StatementMatchInput =>
  kind === 'entry' ? { entryId: ref } : { movementRef: ref };

export const lineDay = ({ postedAt }: StatementLine) => formatDayMonthYear(postedAt.slice(0, 10));

/** "− R$ 35,90 em 05/03/2025" */
export const lineSummary = (line: StatementLine, money: MoneyFormatter) =>
  `${money(line.amountCents, { signed: true })} em ${lineDay(line)}`;

/** Tells a line from the next one: "TARIFA PACOTE de R$ 35,90" */
export const lineName = ({ description, amountCents }: StatementLine, money: MoneyFormatter) =>
  `${description || 'linha'} de ${money(Math.abs(amountCents))}`;

/** Such a line fits no single sale. As an entry, the money would count twice. */
export const ofSeveralSales =
  'A maquininha depositou várias vendas juntas, ou uma parcela? Ignore a linha: as vendas já estão no saldo.';
