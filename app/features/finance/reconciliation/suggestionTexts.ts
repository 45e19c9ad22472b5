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

/** Returns how well a suggestion matches the line, in whole percent. */
export const fitPercent = ({ score }: MatchSuggestion) => Math.min(100, roundHalfUp(score));

/** Describes whether a suggested entry is paid, and why it was suggested. */
export const suggestionStatusText = ({ paid, reason }: MatchSuggestion) =>
  joined(' · ', [paid ? 'já pago' : 'em aberto', reason]);

/** Returns the suggestions that are likely enough to tell the user about them. */
export const likelySuggestions = ({ suggestions }: StatementLine) =>
  suggestions.filter(({ isUndone }) => !isUndone);

export const suggestionDay = ({ date }: MatchSuggestion) => formatDayMonth(date);

export const matchRequestOf = ({ kind, ref }: MatchSuggestion): StatementMatchInput =>
  kind === 'entry' ? { entryId: ref } : { movementRef: ref };

export const lineDay = ({ postedAt }: StatementLine) => formatDayMonthYear(postedAt.slice(0, 10));

/** Describes a line by amount and date: "− R$ 35,90 em 05/03/2025". */
export const lineSummary = (line: StatementLine, money: MoneyFormatter) =>
  `${money(line.amountCents, { signed: true })} em ${lineDay(line)}`;

/** Names a line for the labels of its buttons: "TARIFA PACOTE de R$ 35,90". */
export const lineName = ({ description, amountCents }: StatementLine, money: MoneyFormatter) =>
  `${description || 'linha'} de ${money(Math.abs(amountCents))}`;

/**
 * Hint for a deposit that covers several sales. Sales made in Torvi are already in the books, so an entry for the
 * deposit would count the money twice. Money from earlier sales needs an entry.
 */
export const ofSeveralSales =
  'A maquininha depositou várias vendas juntas, ou uma parcela? Ignore a linha: as vendas feitas no Torvi já estão no saldo. Se são de antes, use “Lançar”.';
