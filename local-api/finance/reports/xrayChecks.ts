/*
 * Looks for records that are missing or don't add up, and returns one row for each check with its
 * count, often an amount, and the screen where the user can put it right. Some figures arrive
 * already calculated from the caller, and the others are read here for the month. The rows always
 * come in the same order, and one that finds nothing stays in the list. Days and times follow the
 * store's time zone, since a month cut in UTC would move the records of its first and last hours.
 */
import {
  addDays,
  type CountedMoney,
  earlierDay,
  exchangeReasons,
  type FinanceAccount,
  groupedBy,
  inPieces,
  lineTotalCents,
  localDayKey,
  type MonthKey,
  monthOf,
  monthRange,
  sumOf,
  todayInZone,
  type XrayCheck,
} from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import { products } from '../../products/products.ts';
import { movements } from '../../products/stock.ts';
import { costCentsOf, shelfKey, stockedItem } from '../../products/stockedItems.ts';
import { missingCosts } from '../../reports/missingCosts.ts';
import { momentsOf, withExclusiveEnd } from '../../server/lists.ts';
import type { StoredStore } from '../../stores/stores.ts';
import { receivedIn } from '../balances.ts';
import { cashSessions, currentCashSession } from '../cash/cashSessions.ts';
import { drawerOf } from '../cash/cashTotals.ts';
import { entries } from '../entries.ts';
import type { ProfitFigures } from './incomeStatement.ts';

/**
 * These figures come from the caller, which uses the same ones in other parts of the report.
 * Calculating them again here could make a check contradict the result next to it.
 */
interface Month {
  month: MonthKey;
  earned: ProfitFigures;
  /** Completed sales without a payment. */
  unpaid: CountedMoney;
  accounts: readonly FinanceAccount[];
}

/**
 * The type leaves out "ok", so a single check can't declare itself fine. That is decided in one
 * place, by its count.
 */
type Check = Omit<XrayCheck, 'severity'> & { severity: 'warning' | 'info' };

/**
 * Returns the checks for missing or wrong records, which make the figures of a month wrong. A check that finds nothing
 * has the severity "ok".
 */
export function xrayChecks(db: Db, store: StoredStore, month: Month): XrayCheck[] {
  // Only the severity is replaced. The label, the amount and the target stay, so the app can list
  // the check as passed.
  return checksOf(db, store, month).map((check) =>
    check.count > 0 ? check : { ...check, severity: 'ok' },
  );
}

function checksOf(db: Db, store: StoredStore, { month, earned, unpaid, accounts }: Month): Check[] {
  const period = monthRange(month);
  const { totals, taxes } = earned;
  const withoutCost = missingCosts(db, store, period);
  // A month without revenue isn't asked for fixed expenses or taxes.
  const hasSales = totals.grossRevenueCents > 0;
  // Only cash accounts are tested, because a drawer can't hold less than nothing while a bank
  // account can be overdrawn. The amount below turns the sign, so it is shown as positive.
  const overdrawn = accounts.filter(
    ({ type, balanceCents }) => type === 'cash' && balanceCents < 0,
  );
  // The link to the entries filters by the month they belong to, which is also how the checks on
  // entries count them.
  const ofMonth = { dateField: 'competence', ...period } as const;
  // Where a check spreads its result and then gives a count, the count must come second to win.
  // Pieces without a cost can be fractions, such as 0.4 of one sold by measure, and rounding up
  // keeps them from looking like none.
  return [
    {
      key: 'without_cost',
      label: 'Vendas de peças sem custo',
      description: 'O lucro conta estas peças como se não tivessem custado nada.',
      severity: 'warning',
      ...withoutCost,
      count: Math.ceil(withoutCost.count),
      target: { screen: 'products' },
    },
    {
      key: 'unpaid_sales',
      label: 'Vendas concluídas sem pagamento',
      description: 'Contam como vendas, mas o dinheiro delas não está em nenhuma conta.',
      severity: 'warning',
      ...unpaid,
      target: { screen: 'orders', params: period },
    },
    {
      key: 'without_account',
      label: 'Recebimentos sem conta',
      description:
        'Escolha em que conta cai cada forma de pagamento, para os saldos ficarem certos.',
      severity: 'warning',
      ...withoutAccount(db, store, month),
      target: { screen: 'payment_settings' },
    },
    {
      key: 'overdrawn_cash',
      label: 'Caixa com saldo negativo',
      description:
        'Falta lançar alguma entrada, ou uma conta paga pelo banco foi lançada como paga em dinheiro.',
      severity: 'warning',
      count: overdrawn.length,
      amountCents: sumOf(overdrawn, ({ balanceCents }) => -balanceCents),
      target: { screen: 'accounts' },
    },
    {
      key: 'forgotten_drawer',
      label: 'Caixa aberto desde outro dia',
      description:
        'Feche e conte o caixa todo dia, para achar as diferenças enquanto são pequenas.',
      severity: 'warning',
      count: isDrawerForgotten(db, store, month) ? 1 : 0,
      target: { screen: 'cash_sessions' },
    },
    {
      key: 'drawer_differences',
      label: 'Caixas fechados com diferença',
      description: 'O dinheiro contado não foi o esperado: sobrou ou faltou na gaveta.',
      severity: 'warning',
      ...drawerDifferences(db, store, month),
      target: { screen: 'cash_sessions' },
    },
    {
      key: 'unsold_pieces',
      label: 'Peças que saíram sem venda',
      description: 'Brindes e o que a loja usou. O custo delas não está no resultado.',
      severity: 'info',
      ...unsoldPieces(db, store, month),
      target: { screen: 'stock' },
    },
    {
      key: 'without_category',
      label: 'Lançamentos sem categoria',
      description: 'Entram todos em outras receitas e despesas.',
      severity: 'info',
      ...withoutCategory(db, store, month),
      target: { screen: 'entries', params: { categoryId: 'none', ...ofMonth } },
    },
    {
      key: 'without_fixed_expenses',
      label: 'Mês sem despesas fixas',
      description: 'Sem aluguel, salários e contas da loja, o resultado parece melhor do que é.',
      severity: 'info',
      count: hasSales && totals.fixedExpensesCents === 0 ? 1 : 0,
      target: { screen: 'entries', params: { type: 'expense', ...ofMonth } },
    },
    {
      key: 'without_taxes',
      label: 'Mês sem impostos',
      description: 'Lance os impostos do mês, mesmo que ainda não estejam pagos.',
      severity: 'info',
      count: hasSales && taxes.source === 'none' ? 1 : 0,
      target: {
        screen: 'entries',
        params: { type: 'expense', dreGroup: 'deductions', ...ofMonth },
      },
    },
  ];
}

/**
 * Returns pieces that were given away or used in the store, at cost. Exchanges are left out. Losses are left out too,
 * because the result already includes them.
 */
function unsoldPieces(db: Db, { id, timezone }: StoredStore, month: MonthKey): CountedMoney {
  // The days of the month become moments in the store's time zone, as movements are stored with a
  // time and not with a day.
  const createdAt = momentsOf(monthRange(month), timezone);
  // Losses have another movement type and never get here. An exit without a reason isn't taken for
  // an exchange, so it counts.
  const exits = movements
    .find(db, { companyId: id, type: 'exit', createdAt })
    .filter(({ reason }) => !isExchange(reason));
  // Cost belongs to a product and its variant, so the movements of each pair are added up before
  // they are priced. A group has at least one movement, which is why the first one can name the
  // product.
  const shelves = groupedBy(exits, (exit) => shelfKey(exit.productId, exit.variantId));
  const gone = [...shelves.values()].flatMap((moves) => {
    const product = products.get(db, moves[0]?.productId);
    // Movements of a product that is no longer found are left out, as they have neither a unit nor
    // a cost.
    if (!product) return [];
    const variant = product.variants.find((each) => each.id === moves[0]?.variantId) ?? null;
    // The cost is the one recorded now, not the one on the day of the exit. Without a cost the
    // pieces still count, with an amount of zero.
    const costCents = costCentsOf(stockedItem(product, variant)) ?? 0;
    // Exits are stored as negative quantities. Two gifts of −2 in all become 2, and at 4000 each
    // they make 8000. Subtracting from 0 also avoids a −0.
    const quantity = 0 - sumOf(moves, (move) => move.quantity);
    return [
      {
        pieces: inPieces(quantity, product.unit),
        costCents: lineTotalCents(quantity, costCents),
      },
    ];
  });
  // Rounded once, after adding: two halves are one piece, where rounding each would give two.
  return {
    count: Math.ceil(sumOf(gone, ({ pieces }) => pieces)),
    amountCents: sumOf(gone, ({ costCents }) => costCents),
  };
}

/**
 * Tells whether pieces left the stock for an exchange. Only the start of the reason is compared, because users may have
 * added a customer's name to the suggested text.
 */
const isExchange = (reason: string | null): boolean =>
  exchangeReasons.some((known) => reason?.toLowerCase().startsWith(known.toLowerCase()));

function withoutAccount(db: Db, { id, timezone }: StoredStore, month: MonthKey): CountedMoney {
  const { from, to } = monthRange(month);
  // Ends with today or with the month, whichever is earlier, and the added day makes that day
  // count. A card payment that arrives later isn't missing an account yet.
  const before = addDays(earlierDay(to, todayInZone(timezone)), 1);
  // Money from a payment method that isn't linked to an account has null here. On 18 March the
  // test finds 10,000 by Pix and 9501 by card, 19,501 in all.
  const lost = receivedIn(db, id, { from, before }).filter(({ accountId }) => accountId === null);
  return {
    count: sumOf(lost, ({ count }) => count),
    amountCents: sumOf(lost, ({ cents }) => cents),
  };
}

function drawerDifferences(db: Db, { id, timezone }: StoredStore, month: MonthKey): CountedMoney {
  // A session belongs to the month in which it was closed. One opened on 31 March and closed on 1
  // April is found in April, and one still open in neither.
  const differences = cashSessions
    .find(db, { companyId: id, isOpen: false, closedAt: momentsOf(monthRange(month), timezone) })
    .map(
      (session) => (session.countedCashCents ?? 0) - drawerOf(db, session).totals.expectedCashCents,
    )
    .filter((cents) => cents !== 0);
  // Without the absolute values a surplus would hide a shortfall: −300 and +50 have to give 350,
  // not 250.
  return { count: differences.length, amountCents: sumOf(differences, Math.abs) };
}

function withoutCategory(db: Db, { id: companyId }: StoredStore, month: MonthKey): CountedMoney {
  // Without fields to group by, all matches fall into one group. Entries not yet paid count too,
  // while canceled ones and transfers don't.
  const [found] = entries.groups(
    db,
    {
      companyId,
      categoryId: null,
      transferId: null,
      status: { not: 'canceled' },
      competence: withExclusiveEnd(monthRange(month)),
    },
    { by: [], sum: ['amountCents'] },
  );
  // If nothing matches there may be no group at all, hence the zeros. Income and expenses are
  // added up together, so they don't cancel each other out.
  return { count: found?.count ?? 0, amountCents: found?.amountCents ?? 0 };
}

function isDrawerForgotten(db: Db, { id, timezone }: StoredStore, month: MonthKey): boolean {
  const session = currentCashSession(db, id);
  // Without an open session there is no day, and the check finds nothing.
  const day = session && localDayKey(session.openedAt, timezone);
  // A drawer opened today isn't forgotten. One left open since March is reported in March and in
  // later months, but not in February, when it wasn't open yet.
  return day !== undefined && day < todayInZone(timezone) && monthOf(day) <= month;
}
