/*
 * Calculates a store's income statement by taking two periods, the asked one and the one before,
 * through the same steps. `profitFigures` gathers the sales, the amounts filed per category, the
 * card fees and, last, the taxes, which depend on the first two. `totalsOf` turns these facts into
 * a chain of subtotals, from gross revenue down to net profit. `linesOf` then lays the totals out
 * as rows, with the amounts behind them. Filed costs stay negative until they enter a cost total
 * or a cost row, where their sign is flipped.
 */
import {
  type DreGroup,
  type DreLine,
  type DreLineDetail,
  type DreLineKey,
  type DreReport,
  type DreTotals,
  dreTotalsFields,
  formatDayMonthYear,
  formatMonthYear,
  monthOf,
  monthRange,
  percentChange,
  percentOf,
  readSettings,
  roundHalfUp,
  roundToDecimals,
  shiftMonth,
  signedCentsOf,
  sumOf,
  todayInZone,
} from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import { orders } from '../../orders/orders.ts';
import { movements } from '../../products/stock.ts';
import { missingCosts } from '../../reports/missingCosts.ts';
import { momentsOf, withExclusiveEnd } from '../../server/lists.ts';
import { type Span, spanBefore } from '../../server/spanOf.ts';
import type { StoredStore } from '../../stores/stores.ts';
import { ensureCategories } from '../categories.ts';
import { entries } from '../entries.ts';
import { takings } from '../takings.ts';
import { type SalesFigures, salesFigures } from './salesFigures.ts';

/** Sum of a category in a period. Income is positive, expenses are negative. */
interface Filed {
  /**
   * Null for entries that have neither a category nor a usual one for their origin. Retained
   * deposits and lost goods carry the ids 'deposits' and 'losses', which don't come from the
   * store's categories.
   */
  categoryId: string | null;
  name: string;
  /** Part of the income statement to which the category belongs. Null: it isn't part of the result. */
  group: DreGroup | null;
  cents: number;
}

/**
 * Both `totalsOf` and `detailsOf` work from these values, so that the details under a line match
 * its total.
 */
interface Facts {
  sales: SalesFigures;
  filed: readonly Filed[];
  /**
   * Positive, unlike the costs in `filed`, so it enters the variable expenses without a change of
   * sign.
   */
  cardFeesCents: number;
  taxes: DreReport['taxes'];
}

export interface ProfitFigures extends Facts {
  totals: DreTotals;
}

/**
 * Warning for the current month. It seems to begin with a loss, because its bills count in full but its sales only
 * until today.
 */
export const runningMonthNote =
  'O mês ainda não acabou: as contas dele já entram inteiras, e as vendas só até hoje.';

/**
 * The total and the details of the fixed expenses both use this list. A group that is added here
 * therefore appears in both.
 */
const fixedGroups: readonly DreGroup[] = ['personnel', 'occupancy', 'administrative', 'marketing'];

/** Returns the income statement of a month or another period, compared with the month or period before. */
export function incomeStatement(
  db: Db,
  store: StoredStore,
  asked: { month: string } | Span,
): DreReport {
  const isMonth = 'month' in asked;
  const period = isMonth ? monthRange(asked.month) : asked;
  // A month is compared with the whole calendar month before it, even if their lengths differ:
  // March with February, for example.
  const before = isMonth ? monthRange(shiftMonth(asked.month, -1)) : spanBefore(asked);
  const { totals, ...facts } = profitFigures(db, store, period);
  const earlier = profitFigures(db, store, before);
  // Without a completed sale or a filed amount in the earlier period there is nothing to compare
  // with. `previous` is then null, and `change` hands undefined to `percentChange`.
  const hadAny = earlier.sales.ordersCount > 0 || earlier.filed.length > 0;
  const previous = hadAny ? { ...before, totals: earlier.totals } : null;
  const change = (field: 'grossProfitCents' | 'operatingResultCents' | 'netProfitCents') =>
    percentChange(totals[field], previous?.totals[field]);

  const today = todayInZone(store.timezone);
  const currentMonth = monthRange(monthOf(today));
  // Some bills count on the first day of their month, others on the day they are due. So only a period with the whole
  // month has all of its bills.
  const includesCurrentMonth = period.from <= currentMonth.from && period.to >= currentMonth.to;
  // True only if the period starts with the current month, reaches at least until today and has
  // its taxes booked as entries. Estimated taxes are a percentage of the revenue so far, so they
  // can stay among the costs that vary with sales.
  const hasFixedTaxes =
    period.from === currentMonth.from && period.to >= today && facts.taxes.source === 'entries';
  const { count, amountCents: revenueCents } = missingCosts(db, store, period);
  // These amounts are in none of the totals, so the report lists them separately.
  const outside = facts.filed.filter(({ group }) => group === null);
  return {
    label: isMonth
      ? formatMonthYear(asked.month)
      : `${formatDayMonthYear(period.from)} a ${formatDayMonthYear(period.to)}`,
    ...period,
    lines: linesOf(facts, totals),
    totals,
    previous,
    variation: {
      grossProfit: change('grossProfitCents'),
      operatingResult: change('operatingResultCents'),
      netProfit: change('netProfitCents'),
    },
    taxes: facts.taxes,
    info: {
      itemsWithoutCost: { count, revenueCents },
      outsideResultByCategory: outside.map(({ categoryId, name, cents }) => ({
        categoryId,
        name,
        amountCents: cents,
      })),
      investmentsCents: Math.abs(filedUnder(facts, ['investments'])),
    },
    ...breakEvenOf(totals, hasFixedTaxes),
    runningMonthNote: includesCurrentMonth ? runningMonthNote : null,
    notes: [
      'Cada venda conta no dia em que foi concluída, e cada lançamento, no mês a que pertence.',
      ...(isMonth
        ? []
        : ['Uma conta com mês de competência, como o aluguel, entra inteira no dia 1º desse mês.']),
      'O custo das mercadorias é o das peças vendidas, não o das compradas.',
      'Contas sem categoria entram em outras receitas e despesas.',
    ],
  };
}

export function profitFigures(db: Db, store: StoredStore, period: Span): ProfitFigures {
  const sales = salesFigures(db, store, period);
  // Deposits and losses join the list as group 'other', so they reach the net profit and the
  // details of that line without any special case. They come after the entries, which are sorted
  // by size only among themselves.
  const filed = [
    ...filedIn(db, store.id, period),
    ...depositsIn(db, store, period),
    ...lossesIn(db, store, period),
  ];
  const cardFeesCents = feesIn(db, store.id, period);
  const facts = { sales, filed, cardFeesCents, taxes: taxesOf(store, sales, filed) };
  return { ...facts, totals: totalsOf(facts) };
}

function filedIn(db: Db, companyId: string, period: Span): Filed[] {
  const kept = ensureCategories(db, companyId);
  const categories = new Map(kept.map((each) => [each.id, each]));
  // Purchases and refunds without a category get their usual one, so that they don't count as expenses: goods become a
  // cost when they are sold, and refunds already reduce the revenue.
  const usual = new Map([
    ['purchase', kept.find(({ builtIn }) => builtIn === 'suppliers')],
    ['order', kept.find(({ builtIn }) => builtIn === 'refunds')],
  ]);
  const amounts = new Map<string | null, number>();
  // Entries that belong to a transfer are left out, as are canceled ones. `competence` selects by
  // the time to which an entry belongs, not by when it was paid.
  const found = {
    companyId,
    status: { not: 'canceled' },
    transferId: null,
    competence: withExclusiveEnd(period),
  } as const;
  for (const { type, origin, amountCents, ...group } of entries.groups(db, found, {
    by: ['categoryId', 'type', 'origin'],
    sum: ['amountCents'],
  })) {
    // The entry's own category wins, then the usual one for its origin. Only what is left after
    // both goes under null.
    const categoryId = group.categoryId ?? usual.get(origin)?.id ?? null;
    const cents = signedCentsOf({ type, amountCents });
    // The database groups by type and origin too, so one category can come back in several rows.
    // Example: income of 500 and an expense of 2000 in the same category leave -1500.
    amounts.set(categoryId, (amounts.get(categoryId) ?? 0) + cents);
  }
  return [...amounts]
    .map(([categoryId, cents]) => {
      const category = categories.get(categoryId ?? '');
      const name = category?.name ?? 'Sem categoria';
      // A known category keeps its group even if that is null, which leaves it out of the result.
      // Only amounts without a known category fall back to 'other'. A plain `??` on the group
      // would mix up these two cases.
      return { categoryId, name, cents, group: category ? category.dreGroup : ('other' as const) };
    })
    .sort((a, b) => Math.abs(b.cents) - Math.abs(a.cents));
}

/** Returns the money that the store kept of canceled orders. It is income, but neither a sale nor an entry. */
function depositsIn(db: Db, { id: companyId, timezone }: StoredStore, period: Span): Filed[] {
  // Counts by the moment of cancellation, not of the order, with the days of the period taken in
  // the store's time zone.
  const canceled = { status: 'canceled', canceledAt: momentsOf(period, timezone) } as const;
  const [kept] = orders.groups(db, { companyId, ...canceled }, { by: [], sum: ['depositCents'] });
  const cents = kept?.depositCents ?? 0;
  const name = 'Valor retido de vendas canceladas';
  return cents > 0 ? [{ categoryId: 'deposits', name, group: 'other', cents }] : [];
}

/** Returns the cost of goods that were lost, stolen or spoilt. */
function lossesIn(db: Db, { id: companyId, timezone }: StoredStore, period: Span): Filed[] {
  const lost = { companyId, createdAt: momentsOf(period, timezone) };
  const cents = movements.groups(db, lost, { by: [], sum: ['lostCents'] })[0]?.lostCents ?? 0;
  const name = 'Perdas e faltas de mercadoria';
  // Only an exact zero is dropped. A negative sum would remain and count as income, since the sign
  // is turned around.
  return cents === 0 ? [] : [{ categoryId: 'losses', name, group: 'other', cents: -cents }];
}

/**
 * Fees count by the `paidOn` day of the taking, which can lie in another period than the sale.
 */
function feesIn(db: Db, companyId: string, period: Span): number {
  const paidOn = withExclusiveEnd(period);
  const [fees] = takings.groups(db, { companyId, paidOn }, { by: [], sum: ['feeCents'] });
  return fees?.feeCents ?? 0;
}

/**
 * Chooses one source for the taxes, so that they are never deducted twice. Booked tax entries win
 * over the estimate; their amount here is 0, because `totalsOf` already gets them from `filed`.
 * Otherwise the store's tax percentage is applied to the sales revenue: 6% of 100000 cents gives
 * 6000.
 */
function taxesOf(
  store: StoredStore,
  { revenueCents }: SalesFigures,
  filed: readonly Filed[],
): DreReport['taxes'] {
  // The presence of a deductions category is enough, even if its entries cancel each other out to
  // zero.
  const entered = filed.filter(({ group }) => group === 'deductions');
  if (entered.length > 0) return { source: 'entries', percent: null, amountCents: 0 };
  const { taxPercent } = readSettings(store.settings).pricing;
  if (taxPercent === 0) return { source: 'none', percent: null, amountCents: 0 };
  const amountCents = percentOf(revenueCents, taxPercent);
  return { source: 'estimate', percent: taxPercent, amountCents };
}

/**
 * Keeps the signs: expenses give a negative sum, and amounts without a group add nothing.
 */
const filedUnder = ({ filed }: Facts, groups: readonly DreGroup[]) =>
  sumOf(filed, ({ group, cents }) => (group !== null && groups.includes(group) ? cents : 0));

/**
 * Example in cents: sales 100000, estimated taxes 6000, cost of goods 40000, card fees 3000,
 * variable expenses -2000, fixed expenses -20000, financial -1000, other 500. Net revenue is
 * 94000, gross profit 54000, contribution margin 49000, operating result 29000 and net profit
 * 28500, a net margin of 28.5%.
 */
function totalsOf(facts: Facts): DreTotals {
  const { sales, taxes, cardFeesCents } = facts;
  const grossRevenueCents = sales.revenueCents + filedUnder(facts, ['gross_revenue']);
  // Filed deductions are negative, so subtracting them adds to the positive tax amount. The
  // variable expenses below work the same way.
  const deductionsCents = taxes.amountCents - filedUnder(facts, ['deductions']);
  const netRevenueCents = grossRevenueCents - deductionsCents;
  const cogsCents = sales.costCents;
  const grossProfitCents = netRevenueCents - cogsCents;
  const variableExpensesCents = cardFeesCents - filedUnder(facts, ['variable_expenses']);
  const contributionMarginCents = grossProfitCents - variableExpensesCents;
  // Subtracting from 0 gives a plain 0 when nothing is filed, whereas a unary minus would give -0.
  const fixedExpensesCents = 0 - filedUnder(facts, fixedGroups);
  const operatingResultCents = contributionMarginCents - fixedExpensesCents;
  const financialResultCents = filedUnder(facts, ['financial']);
  const otherResultCents = filedUnder(facts, ['other']);
  const netProfitCents = operatingResultCents + financialResultCents + otherResultCents;
  const marginOf = (cents: number) => percentOfRevenue(cents, grossRevenueCents);
  return {
    grossRevenueCents,
    deductionsCents,
    netRevenueCents,
    cogsCents,
    grossProfitCents,
    variableExpensesCents,
    contributionMarginCents,
    fixedExpensesCents,
    operatingResultCents,
    financialResultCents,
    otherResultCents,
    netProfitCents,
    grossMarginPercent: marginOf(grossProfitCents),
    netMarginPercent: marginOf(netProfitCents),
  };
}

/**
 * Null without positive revenue, since a share of zero or negative revenue has no useful meaning.
 */
export const percentOfRevenue = (cents: number, revenueCents: number, decimals = 1) =>
  revenueCents > 0 ? roundToDecimals((cents / revenueCents) * 100, decimals) : null;

type Line = [key: DreLineKey, label: string, level: DreLine['level'], sign: DreLine['sign']];

/**
 * The order is that of the report: each subtotal follows the lines that lead to it. Lines marked
 * 'negative' still carry their costs as positive amounts.
 */
const lines: readonly Line[] = [
  ['gross_revenue', 'Receita bruta', 'line', 'positive'],
  ['deductions', 'Impostos sobre vendas', 'line', 'negative'],
  ['net_revenue', 'Receita líquida', 'subtotal', 'either'],
  ['cogs', 'Custo das mercadorias vendidas', 'line', 'negative'],
  ['gross_profit', 'Lucro bruto', 'subtotal', 'either'],
  ['variable_expenses', 'Despesas variáveis', 'line', 'negative'],
  ['contribution_margin', 'Margem de contribuição', 'subtotal', 'either'],
  ['fixed_expenses', 'Despesas fixas', 'line', 'negative'],
  ['operating_result', 'Resultado operacional', 'subtotal', 'either'],
  ['financial', 'Resultado financeiro', 'line', 'either'],
  ['other', 'Outras receitas e despesas', 'line', 'either'],
  ['net_profit', 'Lucro líquido', 'total', 'either'],
];

function linesOf(facts: Facts, totals: DreTotals): DreLine[] {
  const percent = (cents: number) => percentOfRevenue(cents, totals.grossRevenueCents);
  return lines.map(([key, label, level, sign]) => {
    const amountCents = totals[dreTotalsFields[key]];
    // The percentage of a detail also refers to the gross revenue, not to the line above it.
    const children = detailsOf(key, facts).map((detail) => ({
      ...detail,
      percent: percent(detail.amountCents),
    }));
    return {
      key,
      label,
      level,
      sign,
      amountCents,
      percent: percent(amountCents),
      note: noteOf(key, facts),
      ...(children.length > 0 && { children }),
    };
  });
}

type Detail = Omit<DreLineDetail, 'percent'>;

/**
 * Returns the amounts that make up a line of the income statement. In lines that contain only costs, such as fixed
 * expenses, costs are positive.
 */
function detailsOf(key: DreLineKey, facts: Facts): Detail[] {
  // Hides the outer function of the same name: this one returns one detail per category instead of
  // a sum. With direction -1, a filed -20000 is shown as 20000.
  const filedUnder = (groups: readonly DreGroup[], direction: 1 | -1): Detail[] =>
    facts.filed
      .filter(({ group, cents }) => group !== null && groups.includes(group) && cents !== 0)
      .map(({ categoryId, name, cents }) => ({
        key: categoryId ?? 'none',
        label: name,
        amountCents: direction * cents,
      }));
  switch (key) {
    case 'gross_revenue': {
      const sold = { key: 'sales', label: 'Vendas', amountCents: facts.sales.revenueCents };
      const others = filedUnder(['gross_revenue'], 1);
      // Sales alone would only repeat the amount of the line, so they are listed only next to
      // other gross revenue.
      return others.length > 0 ? [sold, ...others] : [];
    }
    case 'deductions':
      return filedUnder(['deductions'], -1);
    case 'variable_expenses': {
      const { cardFeesCents } = facts;
      const fees = { key: 'fees', label: 'Taxas das maquininhas', amountCents: cardFeesCents };
      return [...(cardFeesCents > 0 ? [fees] : []), ...filedUnder(['variable_expenses'], -1)];
    }
    case 'fixed_expenses':
      return filedUnder(fixedGroups, -1);
    // These two line keys are also names of category groups, so the key itself selects the
    // entries. Their details keep their sign, because both lines can hold income and expenses.
    case 'financial':
    case 'other':
      return filedUnder([key], 1);
    // Subtotals, the net profit and the cost of goods have no details.
    default:
      return [];
  }
}

function noteOf(key: DreLineKey, { taxes, sales }: Facts): string | null {
  if (key === 'deductions' && taxes.source === 'estimate') return 'Estimado pela Formação de preço';
  if (key === 'gross_revenue' && sales.returnedCents > 0) return 'Devoluções já descontadas';
  return null;
}

/**
 * Returns the revenue that is needed to pay all fixed expenses. `hasFixedTaxes`: taxes count as a fixed expense, since
 * the tax bill of the current month is too large compared with the sales so far.
 */
function breakEvenOf(
  totals: DreTotals,
  hasFixedTaxes: boolean,
): Pick<DreReport, 'breakEvenRevenueCents' | 'breakEvenNote'> {
  // Example: with gross revenue 100000, contribution margin 49000 and fixed expenses 20000, each
  // cent sold leaves 0.49, so 20000 / 0.49 gives 40816. If deductions of 6000 count as fixed, the
  // margin becomes 55000 and the fixed part 26000, which gives 47273.
  const { grossRevenueCents } = totals;
  const fixedTaxesCents = hasFixedTaxes ? totals.deductionsCents : 0;
  // The contribution margin already has the taxes taken off, so they are added back here before
  // they count as fixed. Otherwise they would weigh twice.
  const marginCents = totals.contributionMarginCents + fixedTaxesCents;
  const fixedCents = totals.fixedExpensesCents + fixedTaxesCents;
  // Without revenue the share can't be calculated, and without a positive margin more sales would
  // never cover the fixed expenses.
  if (grossRevenueCents <= 0 || marginCents <= 0) {
    const breakEvenNote =
      'Só dá para calcular quando há vendas e sobra dinheiro depois dos custos delas.';
    return { breakEvenRevenueCents: null, breakEvenNote };
  }
  const share = marginCents / grossRevenueCents;
  return {
    breakEvenRevenueCents: Math.max(0, roundHalfUp(fixedCents / share)),
    breakEvenNote: 'Quanto a loja precisa vender no período para pagar todas as despesas fixas.',
  };
}
